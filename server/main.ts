/**
 * Starts the service: `npm start -- --port 8686 --data data`.
 *
 * - `--phones` also accepts connections from phones in the local network.
 * - `--address 192.168.1.20` chooses the network address for phones if this computer has several.
 * - `--works 1000` adds sample works for performance tests.
 */
import { writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { parseArgs } from 'node:util';

import { giveToOwner, UnusableFolder } from './dataFolder';
import { findNetworkAddress } from './networkAddress';
import { createService } from './service';
import { appSettings } from './site';

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '8686' },
    data: { type: 'string', default: join(__dirname, '../data') },
    phones: { type: 'boolean', default: false },
    address: { type: 'string' },
    works: { type: 'string', default: '0' },
  },
});

function addressForPhones(): string {
  const address = values.address ?? findNetworkAddress();
  if (address) return address;
  console.error(
    'No local network was found. Specify the address of this computer: npm start -- --phones --address 192.168.1.20',
  );
  process.exit(1);
}

const hints: Record<string, string> = {
  EADDRINUSE: `Port ${values.port} is in use. Choose another one: npm start -- --port 8687`,
  EADDRNOTAVAIL: `This computer doesn't have the address ${values.address}.`,
};

async function start() {
  // Makes the files of the service readable only for the operating system's user who started it.
  process.umask(0o077);
  const { address, phoneAddress, service, close } = await createService({
    port: Number(values.port),
    dataFolder: resolve(values.data),
    networkAddress: values.phones ? addressForPhones() : undefined,
    works: Number(values.works),
  });
  // `app.config.js` reads this file, so that phone apps built on this computer connect to this service.
  writeFileSync(
    join(service.dataFolder, 'app-settings.json'),
    JSON.stringify(appSettings(phoneAddress, service), null, 2),
  );
  giveToOwner(service.dataFolder, 'app-settings.json');
  const { testMobile, testPassword } = service.settings;
  console.log(
    `\n  Quillet  ${address}\n\n  体验账号 ${testMobile}  密码 ${testPassword}\n  短信验证码会显示在这里。按 Ctrl+C 结束。\n${
      values.phones ? `  现在构建的手机 App 会连接 ${phoneAddress}\n` : ''
    }`,
  );
  let closing: Promise<void> | undefined;
  const end = () => void (closing ??= close());
  process.once('SIGINT', end);
  // Process managers send SIGTERM to this process, and to `scripts/start.mjs`, which passes it on.
  process.on('SIGTERM', end);
}

start().catch((error) => {
  console.error(error instanceof UnusableFolder ? error.message : (hints[error.code] ?? error));
  process.exit(1);
});
