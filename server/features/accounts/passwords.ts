/** Passwords and codes are kept as slow, salted hashes. */
import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';

const slowHash = (secret: string, salt: Buffer) =>
  new Promise<Buffer>((resolve, reject) =>
    scrypt(secret, salt, 32, (error, hash) => (error ? reject(error) : resolve(hash))),
  );

export async function hashSecret(secret: string): Promise<string> {
  const salt = randomBytes(16);
  return `${salt.toString('hex')}:${(await slowHash(secret, salt)).toString('hex')}`;
}

export async function isSecret(secret: string, kept: string): Promise<boolean> {
  const [salt, hash] = kept.split(':').map((part) => Buffer.from(part, 'hex'));
  return timingSafeEqual(await slowHash(secret, salt), hash);
}
