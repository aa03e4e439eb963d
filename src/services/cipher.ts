/**
 * The cipher and the signature of every exchange with the servers. The app and the local service
 * both work with this file, so it knows neither settings nor a platform.
 *
 * A text is encrypted as OpenSSL does it with a passphrase: AES-256-CBC with a salt, key and IV from
 * one round of MD5.
 */
import { cbc } from '@noble/ciphers/aes.js';
import { md5 as md5Bytes } from '@noble/hashes/legacy.js';
import { bytesToHex, concatBytes, hexToBytes } from '@noble/hashes/utils.js';
import { fromByteArray, toByteArray } from 'base64-js';

export interface Keys {
  /** The passphrase. */
  aesKey: string;
  /** Mixed into every signature. */
  signingConstant: string;
}

export interface SignedEnvelope {
  _sign: string;
  /** Milliseconds since 1970. */
  _key: number;
  /** Cipher text of what is sent. */
  _data: string;
}

export interface CipherParts {
  ciphertext: Uint8Array;
  iv: Uint8Array;
  salt: Uint8Array;
}

export const saltLength = 8;

export const toUtf8 = (text: string) => new TextEncoder().encode(text);

/** Throws when the bytes are not UTF-8. */
export const fromUtf8 = (bytes: Uint8Array) => new TextDecoder('utf-8', { fatal: true, ignoreBOM: true }).decode(bytes);

/** New engines have it built in, which is much faster for a whole picture. */
const toBase64 = (bytes: Uint8Array & { toBase64?(): string }) => bytes.toBase64?.() ?? fromByteArray(bytes);

const fromBase64 = (text: string): Uint8Array =>
  (Uint8Array as { fromBase64?(text: string): Uint8Array }).fromBase64?.(text) ?? toByteArray(text);

export const md5 = (text: string) => bytesToHex(md5Bytes(toUtf8(text)));

/** Cipher text as it travels: `{"ct":…,"iv":…,"s":…}`. */
export const AesJsonFormat = {
  stringify: ({ ciphertext, iv, salt }: CipherParts) =>
    JSON.stringify({ ct: toBase64(ciphertext), iv: bytesToHex(iv), s: bytesToHex(salt) }),

  /** Null when the text is JSON without a cipher text and its salt. The IV follows from the salt. */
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

/** `salt`: eight fresh random bytes for every call. */
export function encrypt(text: string, passphrase: string, salt: Uint8Array): string {
  const { key, iv } = deriveKey(passphrase, salt);
  return AesJsonFormat.stringify({ ciphertext: cbc(key, iv).encrypt(toUtf8(text)), iv, salt });
}

/** Empty when the passphrase or the cipher text is wrong; throws when the text is no JSON. */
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

/** From here on the way to the engine's own cipher is shorter than the script's work. */
const LONG = 4000;

/**
 * As `decrypt`, for what may be long, such as a page of works: browsers have a cipher of their own, which
 * leaves the script free. Pages from an address without HTTPS lack it, and so do phones.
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

/** Encrypts and signs a text. `time` is now, in milliseconds. */
export function seal(text: string, keys: Keys, time: number, salt: Uint8Array): SignedEnvelope {
  const data = encrypt(text, keys.aesKey, salt);
  return { _sign: sign(data, time, keys), _key: time, _data: data };
}

/** The text of an envelope; null when its signature is not ours. */
export function unseal(envelope: SignedEnvelope, keys: Keys): string | null {
  if (envelope._sign !== sign(envelope._data, envelope._key, keys)) return null;
  return decrypt(envelope._data, keys.aesKey);
}
