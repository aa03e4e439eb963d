/** Starts the service: `npm start -- --port 8686 --data data`. `--works 1000` adds works to measure with. */
import { writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { parseArgs } from 'node:util';

import { createService } from './service';
import { appSettings } from './site';

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '8686' },
    data: { type: 'string', default: join(__dirname, '../data') },
    works: { type: 'string', default: '0' },
  },
});

async function start() {
  // What the service writes is for this user of the machine alone.
  process.umask(0o077);
  const { address, service, close } = await createService({
    port: Number(values.port),
    dataFolder: resolve(values.data),
    works: Number(values.works),
  });
  // Phone builds made on this machine find the service by this file (`app.config.js`).
  writeFileSync(join(service.dataFolder, 'app-settings.json'), JSON.stringify(appSettings(address, service), null, 2));
  const { testMobile, testPassword } = service.settings;
  console.log(
    `\n  Quillet  ${address}\n\n  体验账号 ${testMobile}  密码 ${testPassword}\n  短信验证码会显示在这里。按 Ctrl+C 结束。\n`,
  );
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.once(signal, () => void close());
}

start().catch((error) => {
  console.error(
    error.code === 'EADDRINUSE' ? `Port ${values.port} is in use. Choose another one: npm start -- --port 8687` : error,
  );
  process.exit(1);
});
