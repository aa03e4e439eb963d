import { randomBytes } from 'node:crypto';

import { decrypt, decryptLong, encrypt, seal, unseal, type Keys } from './cipher';

const keys: Keys = { aesKey: '01234567890123456789012345678901', signingConstant: '印·quillet' };
const salt = () => new Uint8Array(randomBytes(8));

/** Returned by `openssl enc -aes-256-cbc -md md5 -S 0102030405060708 -pass pass:… -a -A` for each text. */
test.each([
  ['', '9W+uRsRqFNZwm8ZXALvH0w=='],
  ['a block of 16 by', 'aT+5BPv4d5JsCQYhyrxPr2oXYJT9bc26tJLI1fqTwTA='],
  ['{"诗":"山月不知心底事🌙"}', '94bCIWMMuGDGVrf0eXMFKQ9zYSgbxxsP/9EswjXfoAM2Y5QNZEfzM7hNm5rI0E0L'],
])('encrypts and decrypts like OpenSSL: %j', (text, ct) => {
  const message = { ct, iv: '9e5d78338b0248ae03ffc4435391d131', s: '0102030405060708' };
  expect(JSON.parse(encrypt(text, keys.aesKey, Uint8Array.of(1, 2, 3, 4, 5, 6, 7, 8)))).toEqual(message);
  expect(decrypt(JSON.stringify({ ...message, iv: undefined }), keys.aesKey)).toBe(text);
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
