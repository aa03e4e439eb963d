import { draftOf } from '@/editor/markup/draft';
import { changeValues, removeComponent, startDocument } from '@/editor/markup/edits';
import type { DocumentComponent } from '@/editor/photo/document/types';
import { withWords } from '@/editor/photo/document/writtenWords';
import { type ArtTextRecord, createArtText } from '@/editor/photo/kinds/artText/record';
import type { PublishItem, WorkingDraft } from '@/templates/draftRecords';

import { getTemplateInfo } from './templateInfo';

const picture = (uri: string, component: Partial<DocumentComponent> = {}) =>
  ({
    id: uri,
    type: 'image',
    data: { uri },
    style: {},
    viewbox: { width: 3, height: 4 },
    ...component,
  }) as DocumentComponent;

const made = (template: PublishItem['template']): PublishItem => ({ type: 'works-photo', uri: 'made.jpg', template });

test('uploads only pictures that are files on the device, and removes all other paths on the device', () => {
  const document = (...components: DocumentComponent[]) => ({
    version: 'v2' as const,
    width: 3,
    height: 4,
    defaultImage: { uri: components[0].data.uri },
    preview: 'file:///preview.jpg',
    components,
  });
  const first = document(
    picture('file:///a.jpg'),
    picture('https://b.test/b.png'),
    picture('login_background'),
    picture('a_newer_packaged_one'),
    picture('file:///text.txt', { type: 'text' }),
  );
  const { templates, images } = getTemplateInfo([
    made(first),
    { uri: 'file:///album.jpg' },
    made(document(picture('content://c'))),
  ]);
  const sent = templates.map(({ imageIdx, template }: any) => [
    imageIdx,
    template.components.map(({ data }: any) => data.uri),
  ]);
  expect(sent).toEqual([
    [0, ['image0', 'https://b.test/b.png', 'login_background', 'a_newer_packaged_one', '']],
    [2, ['image1']],
  ]);
  expect(templates[0].template).toMatchObject({ defaultImage: { uri: 'image0' }, preview: '' });
  expect(images).toEqual([
    { uri: 'file:///a.jpg', width: 3, height: 4 },
    { uri: 'content://c', width: 3, height: 4 },
  ]);
  expect(first.components[0].data.uri).toBe('file:///a.jpg');
});

test('publishes the visible texts, without replaced texts, earlier sizes and the names of QR codes', () => {
  const page = { width: 1080, height: 220, components: [] };
  const first: ArtTextRecord = {
    ...createArtText(),
    data: { text: '落霞与孤鹜齐飞', sentence: { content: '落霞与孤鹜齐飞' } },
    position: { x: 100, y: 40 },
    style: { fontSize: 90, textAlign: 'left' },
  };
  const written = withWords(first, { text: '今天的晚霞真好看，明天也要来看' }, page);
  const text = { ...written, data: { ...written.data, tried: { sizes: [], starts: [] } } };
  const code = picture('', { type: 'qr', name: '阿明的微信' } as object);
  const { templates } = getTemplateInfo([made({ ...page, version: 'v2', components: [text, code] } as WorkingDraft)]);
  expect(JSON.stringify(templates)).toContain('今天的晚霞');
  expect(JSON.stringify(templates)).not.toMatch(/落霞|阿明|tried/);

  // If another user of the template writes a shorter text, it gets the original font size again.
  const [sent] = (templates[0].template as { components: ArtTextRecord[] }).components;
  const sizes = [written, withWords(sent, { text: '茶' }, page)].map(({ style }) => style.fontSize);
  expect(sizes[0]).toBeLessThan(90);
  expect(sizes[1]).toBe(90);
});

test('uploads each picture of a markup template once, without the options of its work', () => {
  const component = (uri: string) => ({ data: { componentImage: { default: uri } } });
  const { templates, images } = getTemplateInfo([
    made({
      template: {
        defaultImage: { uri: 'file:///a.jpg', width: 3, height: 4 },
        components: { one: component('file:///a.jpg'), two: component('file:///b.jpg') },
      },
      elements: [component('https://b.test/b.png')],
      predefinedElements: [component('file:///b.jpg')],
      choices: { title: '雪' },
    } as WorkingDraft),
  ]);
  expect(templates[0].template).toEqual({
    template: {
      defaultImage: { uri: 'image0', width: 3, height: 4 },
      components: { one: component('image0'), two: component('image1') },
    },
    elements: [component('https://b.test/b.png')],
    predefinedElements: [component('image1')],
  });
  expect(images).toEqual([{ uri: 'file:///a.jpg' }, { uri: 'file:///b.jpg' }]);
});

test('removes place, author and deleted content from a published markup template', () => {
  globalThis.User = { username: '小满', avatar: 'https://a.test/me.jpg', qr: 'https://a.test/qr.png' } as never;
  const moment = {
    date: new Date(2024, 2, 8),
    place: { city: '苏州市', district: '姑苏区', address: '平江路', latitude: 31.31, longitude: 120.62 },
    weather: { temperature: 8, weather: '小雨' },
  };
  const names = ['city2', 'location', 'latitude', 'longitude', 'weather', 'username', 'qr'];
  const own = { by: { default: '{username} {temperature}°' }, day: { default: '{date1}' }, word: { default: '春' } };
  const template = {
    components: {
      note: { data: { ...own, ...Object.fromEntries(names.map((name) => [name, { default: '' }])) } },
      verse: { data: { words: { default: '', dataType: 'sentence-content' as const } } },
      photo: { html: '<img src="{image}">' },
    },
    html: '<div><component name="note"/><component name="verse"/><component name="photo"/></div>',
  };
  const sentence = { content: '月落乌啼' };
  const opened = startDocument({ template, picture: { uri: 'file:///deleted.jpg' }, sentence });
  const emptied = changeValues(changeValues(opened, 'note', { city2: '', word: '夏' }), 'verse', { words: '' });
  const draft = draftOf(removeComponent(emptied, 'photo'), moment);
  // The second draft was saved and opened again before it was published.
  const later = draftOf(startDocument({ ...JSON.parse(JSON.stringify(draft)), isDraft: true }), { date: new Date() });
  for (const kept of [draft, later]) {
    const { templates, images } = getTemplateInfo([made(kept)]);
    expect(images).toEqual([]);
    const sent = JSON.stringify(templates);
    expect(sent).not.toMatch(/苏|平江|31\.|120\.|小雨|8°|小满|a\.test|月落|deleted|2024/);
    expect(sent).toContain('"default":"夏"');
    expect(templates[0].template).toMatchObject({ template: { defaultImage: { uri: 'login_background' } } });
  }
});

test('doesn’t upload photos of the device that another user’s template refers to', () => {
  globalThis.User = {} as never;
  const photo = 'content://media/external/images/media/33';
  const entries = [
    { default: photo },
    { default: '', applyFont: photo },
    { default: '', usual: { shown: '', value: photo } },
    { dataType: 'sentence-content' },
    { dataType: 'sentence-source' },
  ];
  const sent = entries.map((componentImage) => {
    const template = {
      components: { frame: { data: { componentImage }, html: '<img src="{componentImage}">' } },
      html: '<div><component name="frame"/></div>',
      sentence: { content: photo, author: photo },
    };
    const opened = startDocument({ template: template as never, picture: { uri: 'login_background' } });
    return getTemplateInfo([made(draftOf(opened, { date: new Date() }))]).images;
  });
  expect(sent).toEqual(entries.map(() => []));
});
