import { createHash } from 'node:crypto';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import type { FontRecord } from '@/models/records';
import { api } from '../endpoints';
import { createService, type RunningService } from '../service';
import { askAs } from '../testCaller';

jest.mock('../features', () => ({ features: [jest.requireActual('../features/fonts').fonts] }));

const dataFolder = mkdtempSync(join(tmpdir(), 'quillet-fonts-'));
let running: RunningService;
beforeAll(async () => void (running = await createService({ dataFolder, port: 0 })));
afterAll(async () => {
  await running.close();
  rmSync(dataFolder, { recursive: true });
});

it('serves every font with the digest by which the app accepts it, and a preview', async () => {
  const { fonts }: { fonts: FontRecord[] } = await askAs(running)(api.fonts);
  expect(fonts.length).toBeGreaterThan(0);
  for (const { url, md5, preview } of fonts) {
    const file = await (await fetch(url!)).arrayBuffer();
    expect(createHash('md5').update(Buffer.from(file)).digest('hex')).toBe(md5);
    expect((await fetch(preview!)).headers.get('content-type')).toBe('image/png');
  }
});
