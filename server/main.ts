/**
 * Starts the service: `npm start -- --port 8686 --data data`. `--phones` lets phones in the same network reach it, and
 * `--works 1000` adds works to measure with.
 */
import { createSocket } from 'node:dgram';
import { once } from 'node:events';
import { writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { parseArgs } from 'node:util';

import { createService } from './service';
import { appSettings } from './site';

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '8686' },
    data: { type: 'string', default: join(__dirname, '../data') },
    phones: { type: 'boolean', default: false },
    works: { type: 'string', default: '0' },
  },
});

/** This machine's address in its network: the one by which it would reach the world. Nothing is sent. */
async function findNetworkAddress(): Promise<string> {
  const socket = createSocket('udp4');
  try {
    socket.connect(53, '1.1.1.1');
    await once(socket, 'connect');
    return socket.address().address;
  } finally {
    socket.close();
  }
}

async function start() {
  // What the service writes is for this user of the machine alone.
  process.umask(0o077);
  const { address, phoneAddress, service, close } = await createService({
    port: Number(values.port),
    dataFolder: resolve(values.data),
    networkAddress: values.phones ? await findNetworkAddress() : undefined,
    works: Number(values.works),
  });
  // Phone builds made on this machine find the service by this file (`app.config.js`).
  writeFileSync(
    join(service.dataFolder, 'app-settings.json'),
    JSON.stringify(appSettings(phoneAddress, service), null, 2),
  );
  const { testMobile, testPassword } = service.settings;
  console.log(
    `\n  Quillet  ${address}\n\n  体验账号 ${testMobile}  密码 ${testPassword}\n  短信验证码会显示在这里。按 Ctrl+C 结束。\n${
      values.phones ? `  现在构建的手机 App 会连接 ${phoneAddress}\n` : ''
    }`,
  );
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.once(signal, () => void close());
}

start().catch((error) => {
  console.error(
    error.code === 'EADDRINUSE' ? `Port ${values.port} is in use. Choose another one: npm start -- --port 8687` : error,
  );
  process.exit(1);
});
