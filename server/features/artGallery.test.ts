import { api } from '../endpoints';
import type { RunningService } from '../service';
import { askAs, startFresh } from '../testCaller';

let running: RunningService;
beforeAll(async () => void (running = await startFresh()));
afterAll(() => running.close());

it("doesn't list a retired painting, but still opens it by its id", async () => {
  const ask = askAs(running);
  const { photo } = (await ask(api.artPhotos.search, { keywords: '牧童' })).data;
  expect(photo).toEqual([]);
  const { data } = await ask(api.artPhotos.info, { id: 'river-buffalo' });
  expect(data.name).toBe('牧童横笛');
  expect((await fetch(data.img_path[0].img_path)).status).toBe(200);
});
