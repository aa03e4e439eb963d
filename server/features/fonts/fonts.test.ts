import { createHash } from 'node:crypto';

import type { FontRecord } from '@/models/records';
import { api } from '../../endpoints';
import type { RunningService } from '../../service';
import { askAs, startFresh } from '../../testCaller';

jest.mock('..', () => ({ features: [jest.requireActual('../fonts').fonts] }));

let running: RunningService;
beforeAll(async () => void (running = await startFresh()));
afterAll(() => running.close());

it('serves every font with the digest by which the app accepts it, and a preview', async () => {
  const { fonts }: { fonts: FontRecord[] } = await askAs(running)(api.fonts);
  expect(fonts.length).toBeGreaterThan(0);
  for (const { url, md5, preview } of fonts) {
    const file = await (await fetch(url!)).arrayBuffer();
    expect(createHash('md5').update(Buffer.from(file)).digest('hex')).toBe(md5);
    expect((await fetch(preview!)).headers.get('content-type')).toBe('image/png');
  }
});
