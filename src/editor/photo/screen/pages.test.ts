import { files } from '@/platform/files';
import { forOthers } from '@/templates/forOthers';

import { changeCanvas, changePhoto } from '../document/documentEdits';
import type { PhotoDocument } from '../document/types';
import { draftOf, firstPages } from './pages';

globalThis.User = { isLogin: false } as typeof User;

const image = { uri: 'file:///picked.jpg', width: 1080, height: 1440 };
const verse = { content: '人间有味是清欢。' };
const textsOf = ({ document }: { document: PhotoDocument }) =>
  document.components.flatMap(({ data }) => data.text ?? []);

it('writes the given sentence on the photo, or else the starting sentence', () => {
  const startingSentence = { content: '日日是好日。' };
  const texts = (params: object) => firstPages({ image, startingSentence, ...params }).map(textsOf);
  expect(texts({ sentences: [verse] })).toEqual([[verse.content]]);
  expect(texts({})).toEqual([[startingSentence.content]]);
  expect(texts({ isBatch: true, images: [image, image] })).toEqual([[], []]);
});

it('removes private files from all documents, and pictures on unknown servers from all except drafts', () => {
  const own = `${files.documentPath}/data/pictures/1.jpg`;
  const addresses = [
    own,
    `${files.documentPath}/data/pictures/../secrets`,
    'file:///secret.jpg',
    'ph://1',
    'https://a.test/1.jpg',
  ];
  const components = addresses.map((uri, at) => ({
    id: String(at),
    type: 'image' as const,
    data: { uri },
    style: { width: 3, height: 4 },
  }));
  const shown = (params: object) => {
    const template = { version: 'v2' as const, width: 1, height: 1, components };
    return firstPages({ template, ...params })[0].document.components.map(({ data }) => data.uri);
  };
  expect(shown({})).toEqual([own, '', '', '', '']);
  expect(shown({ publicationId: 'a' })).toEqual([own, '', '', '', 'https://a.test/1.jpg']);
});

it("shows the user's own avatar in a template, but not in a draft", () => {
  globalThis.User = { isLogin: true, avatar: 'https://a.test/me.jpg' } as typeof User;
  const uri = 'https://a.test/maker.jpg';
  const face = { id: 'a', type: 'image' as const, subType: 'avatar', data: { uri }, style: { width: 3, height: 3 } };
  const template = { version: 'v2', width: 1, height: 1, components: [face] } as PhotoDocument;
  const faceOf = (params: object) => firstPages({ template, ...params })[0].document.components[0].data.uri;
  expect([faceOf({}), faceOf({ publicationId: 'a' })]).toEqual([User.avatar, uri]);
  globalThis.User = { isLogin: false } as typeof User;
});

it('keeps a component without a position in the layout flow of the page', () => {
  const text = { id: 'a', type: 'text' as const, data: { text: '春' }, style: {}, position: null!, viewbox: null! };
  const [{ document }] = firstPages({ template: { version: 'v2', width: 1, height: 1, components: [text] } });
  const [{ position, viewbox }] = document.components;
  expect([position, viewbox]).toEqual([undefined, undefined]);
});

it('gives duplicate ids a new value and removes null components', () => {
  const photo = { id: 'image', type: 'image' as const, data: {}, style: { width: 3, height: 4 } };
  const [{ document }] = firstPages({
    template: { version: 'v2', width: 1, height: 1, components: [photo, null!, { ...photo }] },
  });
  const ids = document.components.map(({ id }) => id);
  expect([ids.length, new Set(ids).size, ids[0]]).toEqual([2, 2, 'image']);
});

it('opens a draft with all its pages, none of which contains the others', () => {
  const documents = firstPages({
    isBatch: true,
    images: [1, 2].map((at) => ({ ...image, uri: `https://a.test/${at}.jpg` })),
  }).map(({ document }) => changeCanvas(document, { width: 810, height: 1440 }));
  const draft = draftOf(documents, 1);
  expect(draft).toMatchObject({
    version: 'v2',
    defaultImage: { uri: 'https://a.test/2.jpg' },
    components: documents[1].components,
  });
  const opened = firstPages({ template: JSON.parse(JSON.stringify(draft)), publicationId: 'a' });
  expect(opened.map(({ document }) => document)).toEqual(documents);
  expect(opened.some(({ document }) => 'pages' in document)).toBe(false);
  expect(draftOf(documents.slice(0, 1), 0)).not.toHaveProperty('pages');
});

it("keeps the first layout of a photo only in this device's own drafts", () => {
  const [{ document }] = firstPages({ image, startingSentence: verse });
  const turned = changePhoto(document, { uri: 'b.jpg', width: 1440, height: 1080 });
  const draft = draftOf([changeCanvas(turned, { width: 810, height: 1080 })], 0);
  const [{ document: opened }] = firstPages({ template: draft });
  for (const name of ['firstLayout', 'photoLayouts'])
    expect([draft, forOthers(draft), opened].map((each) => name in each)).toEqual([true, false, false]);
});

it("puts the photo into the template's photo slot", () => {
  const html = '<div><div style="left:10px"><component name="photo" /></div></div>';
  const components = { photo: { html: '<img src="{image}" width="300" height="200" />' } };
  const [{ document }] = firstPages({
    image,
    template: { name: '框', html, viewbox: { width: 900, height: 900 }, components },
  });
  expect(document.components).toMatchObject([{ isDefault: true, data: { uri: image.uri } }]);
});
