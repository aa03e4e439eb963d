import { makeNameCardId } from '@/models/nameCardId';

import { api } from '../../endpoints';
import { cardLetters } from '../../nameCards';
import type { RunningService } from '../../service';
import { askAs, startFresh } from '../../testCaller';

let running: RunningService;

beforeAll(async () => {
  running = await startFresh();
});
afterAll(() => running.close());

test('the web page of a name card shows whose it is', async () => {
  const { db } = running.service;
  db.prepare("UPDATE users SET username = '<b>月' WHERE id = 3").run();
  const open = (id: string) => fetch(running.address + api.nameCard + id);
  expect(await (await open(makeNameCardId(3, cardLetters))).text()).toContain('<h1>&lt;b&gt;月</h1>');
  expect((await open('x')).status).toBe(404);
});

test("a public work has a web page and counts its shares; a private one has no page and can't be shared", async () => {
  const { db } = running.service;
  const { id, hashId, shares } = db.prepare('SELECT * FROM works WHERE isPublic = 1').get() as any;
  db.prepare('UPDATE works SET title = @text, description = @text, featured = 1, createdAt = @now WHERE id = @id').run({
    text: '<script>"月"',
    now: Date.now(),
    id,
  });
  const open = () => fetch(`${running.address}/works/detail/${hashId}`);
  const readPicks = async () => (await fetch(`${running.address}/features`)).text();
  const share = () => askAs(running)(api.events.shareLog, { works_id: id, type: 'qq' });

  const page = await (await open()).text();
  expect(page).toContain('<h1>&lt;script&gt;&quot;月&quot;</h1>');
  expect(page).not.toContain('<script>');
  expect(await readPicks()).toContain('&lt;script&gt;&quot;月&quot;');
  expect(await share()).toMatchObject({ shares: shares + 1 });
  db.prepare('UPDATE works SET isPublic = 0 WHERE id = ?').run(id);
  const hidden = await open();
  expect(await readPicks()).not.toContain('&quot;月&quot;');
  expect([hidden.status, await hidden.text()]).toEqual([404, expect.not.stringContaining('月')]);
  await expect(share()).rejects.toThrow('没有找到该内容');
});
