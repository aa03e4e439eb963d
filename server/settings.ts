/**
 * The secrets that this installation shares with its apps, and the test account. They are generated randomly at the
 * first start and stored beside the database.
 */
import { randomBytes, randomInt } from 'node:crypto';
import { existsSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

import type { ServiceSettings } from './contracts';

const digits = (count: number) => Array.from({ length: count }, () => randomInt(10)).join('');

function newSettings(): ServiceSettings {
  return {
    aesKey: digits(32),
    signingConstant: randomBytes(12).toString('hex'),
    testMobile: '13800000001',
    testPassword: digits(8),
  };
}

export function loadSettings(dataFolder: string): ServiceSettings {
  const file = join(dataFolder, 'settings.json');
  if (existsSync(file)) return JSON.parse(readFileSync(file, 'utf8'));
  const settings = newSettings();
  // The settings are written to a temporary file, which is then renamed. If the first start is interrupted, no
  // incomplete settings file remains.
  writeFileSync(`${file}.new`, JSON.stringify(settings, null, 2), { mode: 0o600 });
  renameSync(`${file}.new`, file);
  return settings;
}
