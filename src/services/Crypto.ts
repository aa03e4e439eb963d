/** Encryption and signatures with the keys of this deployment. */
import { fromByteArray, toByteArray } from 'base64-js';
import { getRandomValues } from 'expo-crypto';

import { serviceTime } from '@/platform/clock';

import * as cipher from './cipher';
import { Constants } from './Constants';

const newSalt = () => getRandomValues(new Uint8Array(cipher.saltLength));

const toText = (value: unknown) => (typeof value === 'string' ? value : JSON.stringify(value));

export class Crypto {
  static encrypt(text: string): string {
    return cipher.encrypt(text, Constants.aesKey, newSalt());
  }

  static decrypt(text: string): string {
    return cipher.decrypt(text, Constants.aesKey);
  }

  static decryptLong(text: string): Promise<string> {
    return cipher.decryptLong(text, Constants.aesKey);
  }

  static AesJsonFormat() {
    return cipher.AesJsonFormat;
  }

  /**
   * Returns the encrypted value in a signed envelope, as a JSON string. If `encryptOuter` is true, the envelope is
   * encrypted as well.
   */
  static buildSignedEncryptData(value: unknown, encryptOuter = true): string {
    const envelope = JSON.stringify(cipher.seal(toText(value), Constants, serviceTime(), newSalt()));
    return encryptOuter ? Crypto.encrypt(envelope) : envelope;
  }

  /** Returns the value in an encrypted envelope, or undefined if decryption fails or the signature is wrong. */
  static decryptSignedData(value: string | object): any {
    const envelope = Crypto.decrypt(toText(value));
    if (!envelope) return undefined;
    const text = cipher.unseal(JSON.parse(envelope), Constants);
    if (text === null) console.log('sign error');
    return text ? JSON.parse(text) : undefined;
  }

  static base64Encode(value: string | object): string {
    return fromByteArray(cipher.toUtf8(toText(value)));
  }

  /**
   * Decodes Base64 and parses the content as JSON. Returns the decoded string if it isn't JSON, and undefined if
   * `base64` is invalid.
   */
  static base64Decode(base64: string): any {
    let text: string;
    try {
      text = cipher.fromUtf8(toByteArray(base64));
    } catch {
      return undefined;
    }
    try {
      return JSON.parse(text);
    } catch {
      return text;
    }
  }

  static md5(text: string): string {
    return cipher.md5(text);
  }
}
