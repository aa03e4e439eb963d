/** Hashes passwords and SMS codes with scrypt and a random salt. */
import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

import { queue } from '@/platform/promises';

/**
 * Computes one hash at a time. scrypt runs in the same thread pool of Node.js as file access, and would otherwise block
 * all requests that read files.
 */
const inHashQueue = queue();

const slowHash = (secret: string, salt: Buffer) =>
  inHashQueue(() => promisify<string, Buffer, number, Buffer>(scrypt)(secret, salt, 32));

export async function hashSecret(secret: string): Promise<string> {
  const salt = randomBytes(16);
  return `${salt.toString('hex')}:${(await slowHash(secret, salt)).toString('hex')}`;
}

export async function isSecret(secret: string, kept: string): Promise<boolean> {
  const [salt, hash] = kept.split(':').map((part) => Buffer.from(part, 'hex'));
  return timingSafeEqual(await slowHash(secret, salt), hash);
}
