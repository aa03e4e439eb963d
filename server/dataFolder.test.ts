/** Starts the service as a process of its own, and kills it during an upload. */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import {
  chownSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { request } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { text } from 'node:stream/consumers';

import sharp from 'sharp';

import { decrypt } from '@/services/cipher';

import { occupy } from './dataFolder';
import { api } from './endpoints';
import type { RunningService } from './service';
import { askAs, until } from './testCaller';

const folder = mkdtempSync(join(tmpdir(), 'quillet folder-'));
const started: ReturnType<typeof spawn>[] = [];
afterAll(async () => {
  for (const each of started) if (each.kill('SIGKILL')) await once(each, 'exit');
  rmSync(folder, { recursive: true });
});

/** Starts the service, and resolves with its process and output once it is running or has ended. */
async function start() {
  const command = ['--import', 'tsx', 'server/main.ts', '--port', '0', '--data', folder];
  const main = spawn(process.execPath, command, { cwd: join(__dirname, '..') });
  started.push(main);
  let output = '';
  for (const stream of [main.stdout, main.stderr]) stream.on('data', (part) => (output += part));
  await until(() => main.exitCode !== null || output.includes('Ctrl+C'));
  return { main, output, address: /http:\S+/.exec(output)?.[0] ?? '' };
}

const settings = () => JSON.parse(readFileSync(join(folder, 'settings.json'), 'utf8'));

/** Sends the first half of a picture. The returned function sends the rest, and resolves with the stored path. */
async function beginUpload(address: string) {
  const { testMobile, testPassword } = settings();
  const service = { settings: settings(), now: () => Math.floor(Date.now() / 1000) };
  const { user } = await askAs({ service, address } as RunningService)(api.login, {
    mobile: testMobile,
    password: testPassword,
  });
  const picture = await sharp({ create: { width: 900, height: 900, channels: 3, background: '#c22' } })
    .png({ compressionLevel: 0 })
    .toBuffer();
  const head = '--edge\r\nContent-Disposition: form-data; name="file"; filename="a.png"\r\n\r\n';
  const form = Buffer.concat([Buffer.from(head), picture, Buffer.from('\r\n--edge--\r\n')]);
  const headers = {
    Authorization: `Bearer ${user.user_id} ${user.token}`,
    'Content-Type': 'multipart/form-data; boundary=edge',
  };
  const sending = request(address + api.users.uploadFile, { method: 'POST', headers });
  sending.on('error', () => {});
  sending.write(form.subarray(0, form.length / 2));
  await until(() => readdirSync(join(folder, 'incoming')).length === 2);
  return async () => {
    sending.end(form.subarray(form.length / 2));
    const [reply] = await once(sending, 'response');
    const { response } = JSON.parse(await text(reply));
    return new URL(JSON.parse(decrypt(response, settings().aesKey)).uri).pathname;
  };
}

test('a data folder belongs to one process, which deletes nothing there but what it has left behind', async () => {
  const foreign = ['uploads/holiday.jpg', 'incoming/letter.pdf'];
  for (const file of foreign) {
    mkdirSync(join(folder, file, '..'), { recursive: true });
    writeFileSync(join(folder, file), 'mine');
  }
  const first = await start();
  const finish = await beginUpload(first.address);
  const second = await start();
  expect(second.main.exitCode).toBe(1);
  expect(second.output).toContain(folder);
  const stored = await finish();

  await beginUpload(first.address);
  first.main.kill('SIGKILL');
  await once(first.main, 'exit');
  expect((await start()).address).not.toBe('');
  expect(readdirSync(join(folder, 'incoming'))).toEqual(['letter.pdf']);
  expect([...foreign, stored].map((file) => existsSync(join(folder, file)))).toEqual([true, true, true]);
});

const asRoot = process.getuid?.() === 0 ? test : test.skip;

asRoot('root gives the lock to the owner of the folder, but not the file that a link leads to', () => {
  const [own, other] = [join(folder, 'own'), join(folder, 'other')];
  mkdirSync(own);
  chownSync(own, 1234, 1234);
  occupy(own).close();
  const lock = join(own, 'quillet.lock');
  expect(statSync(lock).uid).toBe(1234);

  rmSync(lock);
  writeFileSync(other, '');
  symlinkSync(other, lock);
  occupy(own).close();
  expect(statSync(other).uid).toBe(0);
});

asRoot('a user who can’t open the lock is told what to do', () => {
  const own = mkdtempSync(join(tmpdir(), 'quillet-'));
  writeFileSync(join(own, 'quillet.lock'), '', { mode: 0o600 });
  chownSync(own, 1234, 1234);
  process.seteuid!(1234);
  try {
    expect(() => occupy(own)).toThrow('then delete the file');
  } finally {
    process.seteuid!(0);
    rmSync(own, { recursive: true });
  }
});
