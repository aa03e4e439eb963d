import { execFileSync } from 'node:child_process';
import { randomBytes } from 'node:crypto';

import { decrypt, decryptLong, encrypt, seal, unseal, type Keys } from './cipher';

const keys: Keys = { aesKey: '01234567890123456789012345678901', signingConstant: '印·quillet' };
const salt = () => new Uint8Array(randomBytes(8));

function openssl(mode: '-e' | '-d', input: Buffer): Buffer {
  const options = ['enc', mode, '-aes-256-cbc', '-md', 'md5', '-salt', '-pass', `pass:${keys.aesKey}`];
  return execFileSync('openssl', options, { input, stdio: ['pipe', 'pipe', 'ignore'] });
}

const texts = ['', 'a block of 16 by', '{"诗":"山月不知心底事🌙"}'];

test.each(texts)('OpenSSL decrypts what the app encrypts: %j', (text) => {
  const { ct, iv, s } = JSON.parse(encrypt(text, keys.aesKey, salt()));
  expect([iv, s]).toEqual([expect.stringMatching(/^[0-9a-f]{32}$/), expect.stringMatching(/^[0-9a-f]{16}$/)]);
  const file = Buffer.concat([Buffer.from('Salted__'), Buffer.from(s, 'hex'), Buffer.from(ct, 'base64')]);
  expect(openssl('-d', file).toString()).toBe(text);
});

test.each(texts)('the app decrypts what OpenSSL encrypts: %j', (text) => {
  const file = openssl('-e', Buffer.from(text));
  const message = { ct: file.subarray(16).toString('base64'), s: file.subarray(8, 16).toString('hex') };
  expect(decrypt(JSON.stringify(message), keys.aesKey)).toBe(text);
});

test('returns an empty string for a wrong passphrase, a missing salt or truncated ciphertext', () => {
  const message = JSON.parse(encrypt('text', keys.aesKey, Uint8Array.of(1, 2, 3, 4, 5, 6, 7, 8)));
  expect(decrypt(JSON.stringify(message), 'wrong')).toBe('');
  expect(decrypt(JSON.stringify({ ...message, s: undefined }), keys.aesKey)).toBe('');
  expect(decrypt(JSON.stringify({ ...message, ct: message.ct.slice(0, 8) }), keys.aesKey)).toBe('');
  expect(() => decrypt('<html>', keys.aesKey)).toThrow(SyntaxError);
});

test("the browser's own cipher decrypts a long text like the JavaScript implementation", async () => {
  const poem = '山月不知心底事，'.repeat(1000);
  const message = encrypt(poem, keys.aesKey, salt());
  const engine = jest.spyOn(globalThis.crypto.subtle, 'decrypt');
  expect(await decryptLong(message, keys.aesKey)).toBe(poem);
  expect(await decryptLong(message, 'wrong')).toBe('');
  expect(engine).toHaveBeenCalledTimes(2);
});

test('opens an envelope only if its signature is valid', () => {
  const envelope = seal('text', keys, 1700000000000, salt());
  expect(Object.keys(envelope)).toEqual(['_sign', '_key', '_data']);
  expect(unseal(envelope, keys)).toBe('text');
  expect(unseal({ ...envelope, _key: envelope._key + 1 }, keys)).toBeNull();
  expect(unseal(envelope, { ...keys, signingConstant: 'other' })).toBeNull();
});
