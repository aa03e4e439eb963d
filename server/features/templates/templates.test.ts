import { writeFileSync } from 'node:fs';
import { join } from 'node:path';

import sharp from 'sharp';

import { api } from '../../endpoints';
import type { RunningService } from '../../service';
import { askAs, publishAs, signInAs, startFresh } from '../../testCaller';

let running: RunningService;

beforeAll(async () => {
  running = await startFresh();
});
afterAll(() => running.close());

test('only the template developer can change a template, and only to a valid document', async () => {
  const developer = signInAs(running, 2);
  const changed = { version: 'v2', name: '新的', width: 10, height: 10, components: [] };
  const upload = { templateId: 1, template: JSON.stringify(changed, null, 4) };
  const name = async () => (await askAs(running)(api.templates.info, { templateId: 1 })).template.content.name;
  const before = await name();

  await expect(askAs(running)(api.uploadDevTemplate, upload)).rejects.toThrow('请先登录');
  await expect(developer.ask(api.uploadDevTemplate, upload)).rejects.toThrow('没有开发模板的权限');
  running.service.settings.templateDeveloper = 2;
  await expect(signInAs(running, 3).ask(api.uploadDevTemplate, upload)).rejects.toThrow('没有开发模板的权限');
  for (const template of ['{"version":', '{}', 'null']) {
    await expect(developer.ask(api.uploadDevTemplate, { ...upload, template })).rejects.toThrow('模板内容不完整');
  }
  expect(await name()).toBe(before);

  await developer.ask(api.uploadDevTemplate, upload);
  expect(await name()).toBe('新的');
});

test('only the developer gets the template in progress, as last saved', async () => {
  const [developer, other] = [signInAs(running, 2), signInAs(running, 3)];
  running.service.settings.templateDeveloper = 2;
  const save = (text: string) => writeFileSync(join(running.service.dataFolder, 'template.json'), text);
  expect((await developer.ask(api.getDevTemplate)).template).toBeUndefined();

  save('{"name":"草稿","html":"<div>"}');
  await expect(other.ask(api.getDevTemplate)).rejects.toThrow('没有开发模板的权限');
  expect((await developer.ask(api.getDevTemplate)).template).toEqual({ content: { name: '草稿', html: '<div>' } });
  save('{"name":');
  await expect(developer.ask(api.getDevTemplate)).rejects.toThrow('template.json 有误');
});

test('templates can be found by category, search term and id, and have preview pictures', async () => {
  const ask = askAs(running);
  const { templates: sections } = await ask(api.templates.index);
  const [{ category, total, templates: first }] = sections;
  const { templates: found } = await ask(api.templates.search, { tag: category, page: 1 });
  expect(found).toHaveLength(Math.min(total, 20));
  expect(found[0]).toEqual(first[0]);
  const [{ id, name, imageThumb }] = found;
  const picture = await fetch(imageThumb);
  expect((await sharp(Buffer.from(await picture.arrayBuffer())).metadata()).width).toBe(400);

  const named = async (asked: object) =>
    (await ask(api.templates.search, asked)).templates.map((each: { name: string }) => each.name);
  expect(await named({ tag: name })).toContain(name);
  expect(await named({ template_ids: [id, 99_999, 1] })).toEqual([name, '留白']);
  expect(await named({ tag: '没有这样的模板' })).toEqual([]);
  expect(await named({ tag: '中国风' })).toContain('月洞门');
  await expect(ask(api.templates.search, { tag: category, page: 50 })).rejects.toMatchObject({ noMoreData: true });
});

test('each user has their own favourite templates', async () => {
  const [one, other] = [signInAs(running, 4), signInAs(running, 5)];
  const kept = async ({ ask }: typeof one) =>
    (await ask(api.templates.favorites, { page: 1, tag: '收藏' })).templates.map(({ id }: { id: number }) => id);
  for (const templateId of [2, 1, 1]) await one.ask(api.templates.addFavorite, { templateId });
  expect((await kept(one)).sort()).toEqual([1, 2]);
  expect(await kept(other)).toEqual([]);
  expect((await one.ask(api.templates.info, { templateId: 1 })).template.isFavorite).toBe(true);
  await one.ask(api.templates.removeFavorite, { templateId: 1 });
  expect(await kept(one)).toEqual([2]);
  await expect(askAs(running)(api.templates.favorites)).rejects.toThrow('请先登录');
});

test('a work contains the id of its catalogue template, unless it has templates of its own', async () => {
  const author = signInAs(running, 4);
  const templatesOf = async (works: object) => {
    const id = publishAs(running, author, works);
    return (await askAs(running)(api.worksDetail, { works_id: id })).works.templates;
  };
  expect(await templatesOf({ templateId: 1 })).toBe(1);
  expect(await templatesOf({ templateId: 99_999 })).toEqual([]);
  const templates = [{ position: 0, template: '{}' }];
  expect(await templatesOf({ templateId: 1, templateOption: 1, templates })).toEqual([0]);
});

test("masks don't cover the centre of the photo", async () => {
  const { list } = await askAs(running)(api.templates.shapes);
  const smaller = `${list[0].parameter}?x-oss-process=image/resize,h_180,w_180`;
  const picture = sharp(Buffer.from(await (await fetch(smaller)).arrayBuffer()));
  const { data, info } = await picture.ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  const alpha = (x: number, y: number) => data[(y * info.width + x) * 4 + 3];
  expect([info.width, alpha(0, 0), alpha(90, 90)]).toEqual([180, 255, 0]);
});

test('photos for a sentence show what the sentence is about', async () => {
  const { photos, mainTags } = await askAs(running)(api.getPhotoLibrary, {
    sentence: { content: '海上生明月，\n天涯共此时。' },
  });
  expect(mainTags).toEqual(['海边']);
  expect(photos[0]).toMatchObject({ image: expect.stringMatching(/^http.*jpg$/), width: expect.any(Number) });
});
