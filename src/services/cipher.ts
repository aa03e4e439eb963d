/**
 * Encryption and signatures for all communication with the servers. The app and the local service share this file, so
 * it depends neither on settings nor on a platform.
 *
 * Text is encrypted like by OpenSSL with a passphrase: AES-256-CBC with a salt. Key and IV are derived with one round
 * of MD5.
 */
import { cbc } from '@noble/ciphers/aes.js';
import { md5 as md5Bytes } from '@noble/hashes/legacy.js';
import { bytesToHex, concatBytes, hexToBytes } from '@noble/hashes/utils.js';
import { fromByteArray, toByteArray } from 'base64-js';

export interface Keys {
  /** The passphrase for encryption. */
  aesKey: string;
  /** A constant that is part of the data from which every signature is computed. */
  signingConstant: string;
}

export interface SignedEnvelope {
  _sign: string;
  /** The time of signing, in milliseconds since 1970. */
  _key: number;
  /** The encrypted content. */
  _data: string;
}

export interface CipherParts {
  ciphertext: Uint8Array;
  iv: Uint8Array;
  salt: Uint8Array;
}

export const saltLength = 8;

export const toUtf8 = (text: string) => new TextEncoder().encode(text);

/** Decodes UTF-8. Throws if the bytes aren't valid. */
export const fromUtf8 = (bytes: Uint8Array) => new TextDecoder('utf-8', { fatal: true, ignoreBOM: true }).decode(bytes);

/** Newer JavaScript engines have a built-in method, which is much faster for data as large as a picture. */
const toBase64 = (bytes: Uint8Array & { toBase64?(): string }) => bytes.toBase64?.() ?? fromByteArray(bytes);

const fromBase64 = (text: string): Uint8Array =>
  (Uint8Array as { fromBase64?(text: string): Uint8Array }).fromBase64?.(text) ?? toByteArray(text);

export const md5 = (text: string) => bytesToHex(md5Bytes(toUtf8(text)));

/** Converts encrypted data from and to its JSON form: `{"ct":…,"iv":…,"s":…}`, which is ciphertext, IV and salt. */
export const AesJsonFormat = {
  stringify: ({ ciphertext, iv, salt }: CipherParts) =>
    JSON.stringify({ ct: toBase64(ciphertext), iv: bytesToHex(iv), s: bytesToHex(salt) }),

  /** Parses encrypted data. Returns null if the JSON has no ciphertext or no salt. The IV is derived from the salt. */
  parse(text: string): Omit<CipherParts, 'iv'> | null {
    const { ct, s } = JSON.parse(text) ?? {};
    if (typeof ct !== 'string' || typeof s !== 'string') return null;
    return { ciphertext: fromBase64(ct), salt: hexToBytes(s) };
  },
};

function deriveKey(passphrase: string, salt: Uint8Array) {
  const seed = concatBytes(toUtf8(passphrase), salt);
  const first = md5Bytes(seed);
  const second = md5Bytes(concatBytes(first, seed));
  const iv = md5Bytes(concatBytes(second, seed));
  return { key: concatBytes(first, second), iv };
}

/** Encrypts text. `salt` must be eight new random bytes for every call. */
export function encrypt(text: string, passphrase: string, salt: Uint8Array): string {
  const { key, iv } = deriveKey(passphrase, salt);
  return AesJsonFormat.stringify({ ciphertext: cbc(key, iv).encrypt(toUtf8(text)), iv, salt });
}

/** Decrypts text. Returns an empty string if the passphrase or the ciphertext is wrong. Throws if `text` isn't JSON. */
export function decrypt(text: string, passphrase: string): string {
  const parts = AesJsonFormat.parse(text);
  if (!parts) return '';
  const { key, iv } = deriveKey(passphrase, parts.salt);
  let plain: Uint8Array;
  try {
    plain = cbc(key, iv).decrypt(parts.ciphertext);
  } catch {
    return '';
  }
  return fromUtf8(plain);
}

/** The number of characters from which the browser's own cipher is faster than the JavaScript implementation. */
const LONG = 4000;

/**
 * Decrypts text that may be long, such as a page of works, with the same result as `decrypt`. Browsers have a cipher of
 * their own, which doesn't block the main thread. It is missing on phones and on pages without HTTPS.
 */
export async function decryptLong(text: string, passphrase: string): Promise<string> {
  const engine = globalThis.crypto?.subtle;
  if (!engine || text.length < LONG) return decrypt(text, passphrase);
  const parts = AesJsonFormat.parse(text);
  if (!parts) return '';
  const { key, iv } = deriveKey(passphrase, parts.salt);
  let plain: ArrayBuffer;
  try {
    const imported = await engine.importKey('raw', key, 'AES-CBC', false, ['decrypt']);
    plain = await engine.decrypt({ name: 'AES-CBC', iv }, imported, parts.ciphertext as BufferSource);
  } catch {
    return '';
  }
  return fromUtf8(new Uint8Array(plain));
}

const sign = (data: string, time: number, keys: Keys) => md5(data + time + keys.signingConstant);

/** Encrypts and signs text. `time` is the current time in milliseconds. */
export function seal(text: string, keys: Keys, time: number, salt: Uint8Array): SignedEnvelope {
  const data = encrypt(text, keys.aesKey, salt);
  return { _sign: sign(data, time, keys), _key: time, _data: data };
}

/** Returns the decrypted text of an envelope, or null if the signature isn't valid. */
export function unseal(envelope: SignedEnvelope, keys: Keys): string | null {
  if (envelope._sign !== sign(envelope._data, envelope._key, keys)) return null;
  return decrypt(envelope._data, keys.aesKey);
}
