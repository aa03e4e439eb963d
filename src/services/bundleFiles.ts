/** Downloads, verifies and unpacks JavaScript bundles, and installs them where the next start of the app finds them. */
import { hashes, verify } from '@noble/ed25519';
import { sha512 } from '@noble/hashes/sha2.js';
import { toByteArray } from 'base64-js';
import { compareVersions } from 'compare-versions';
import { CryptoDigestAlgorithm, digest } from 'expo-crypto';

import { deployment } from '@/platform/deployment';
import { plainFileName } from '@/platform/fileNames';
import { files } from '@/platform/files';

import { Constants } from './Constants';

hashes.sha512 = sha512;

export interface BundleArchive {
  url?: string;
  md5?: string;
  signature?: string;
  /** The bundle's file name within the archive. */
  bundle?: string;
}

/** Thrown if an archive is damaged, isn't signed by the maker of the app or names an unsafe file. */
export class RejectedBundle extends Error {}

/**
 * Returns the path at which the native part of the app looks for its bundle. Builds before 2.4.8 look for the app
 * version, later builds for the build number.
 */
function installedPath(folder: string): string {
  const { app_version, deviceInfo } = Constants;
  const build = compareVersions(app_version, '2.4.8') < 0 ? app_version : deviceInfo.versionCode;
  return `${folder}/${build}.main.bundle`;
}

/**
 * Returns whether the signature of an archive is valid. The maker of the app signs its SHA-256 hash with Ed25519. Key
 * and signature are in Base64.
 */
async function isSigned(archive: string, signature = ''): Promise<boolean> {
  try {
    const bytes = toByteArray(await files.readBase64(archive)) as Uint8Array<ArrayBuffer>;
    const hash = new Uint8Array(await digest(CryptoDigestAlgorithm.SHA256, bytes));
    return verify(toByteArray(signature), hash, toByteArray(deployment.get('bundlePublicKey')));
  } catch {
    return false;
  }
}

export async function installBundle({ url = '', md5, signature, bundle }: BundleArchive): Promise<void> {
  const folder = `${files.privatePath}/cache`;
  const workFolder = `${folder}/tmp`;
  const archive = `${workFolder}/main.bundle.zip`;
  const name = plainFileName(bundle);
  if (!name) throw new RejectedBundle(`Unsafe file name of the bundle: ${bundle}`);

  await files.makeFolder(workFolder);
  await files.remove(archive);
  await files.remove(`${workFolder}/${name}`);
  await files.download(url, archive).done;

  const isWhole = (await files.md5(archive)) === md5?.toLowerCase();
  if (!isWhole || !(await isSigned(archive, signature))) {
    await files.remove(archive);
    throw new RejectedBundle('The archive is damaged or not signed by the maker.');
  }

  await files.unzip(archive, workFolder);
  await files.move(`${workFolder}/${name}`, installedPath(folder));
}
