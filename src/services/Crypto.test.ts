import { Crypto } from './Crypto';

jest.mock('./Constants', () => ({
  Constants: { aesKey: '12345678901234567890123456789012', signingConstant: '印' },
}));
jest.mock('expo-crypto', () => ({
  getRandomValues: (bytes: Uint8Array<ArrayBuffer>) => crypto.getRandomValues(bytes),
}));

test('encrypting the same text twice gives different ciphertexts', () => {
  const [one, two] = [Crypto.encrypt('山月'), Crypto.encrypt('山月')];
  expect(one).not.toBe(two);
  expect([one, two].map(Crypto.decrypt)).toEqual(['山月', '山月']);
});

test('decrypts a signed envelope, as a string or parsed, and rejects one that was tampered with', () => {
  const message = Crypto.buildSignedEncryptData({ _token: 't', text: '你好' });
  expect(Crypto.decryptSignedData(message)).toEqual({ _token: 't', text: '你好' });
  expect(Crypto.decryptSignedData(JSON.parse(message))).toEqual({ _token: 't', text: '你好' });

  const envelope = JSON.parse(Crypto.decrypt(message));
  const forged = Crypto.encrypt(JSON.stringify({ ...envelope, _data: Crypto.encrypt('{"_token":"u"}') }));
  expect(Crypto.decryptSignedData(forged)).toBeUndefined();
});

test.each([
  ['MTIz', 123],
  [Crypto.base64Encode({ 诗: 1 }), { 诗: 1 }],
  [Crypto.base64Encode('山月'), '山月'],
  ['/w==', undefined],
  ['*', undefined],
])('decodes the Base64 string %s as %j', (base64, value) => {
  expect(Crypto.base64Decode(base64)).toEqual(value);
});
