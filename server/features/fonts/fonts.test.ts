import { createHash } from 'node:crypto';

import type { FontRecord } from '@/api/fonts';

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

it.each(['2c3083ac7e478c8ae3e2cbf2ede1dcc3', '473f8210f2daecf2dbebc6eb78930d3d'])(
  'still has the file %s, which earlier works ask for',
  async (digest) => {
    const file = await (await fetch(`${running.address}/fonts/${digest}.ttf`)).arrayBuffer();
    expect(createHash('md5').update(Buffer.from(file)).digest('hex')).toBe(digest);
  },
);
