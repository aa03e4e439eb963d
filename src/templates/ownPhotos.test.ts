/*
 * Checks which addresses count as photos, and that stored drafts receive copies of them.
 * Downloading and copying are replaced by fakes that fail for certain names, so that one run
 * covers success and both kinds of failure.
 */
import { files } from '@/platform/files';
import { pictures } from '@/platform/pictures';
import { jsonStore } from '@/services/jsonStore';

import type { DraftRecord } from './draftRecords';
import { putAside } from './drafts';
import { copyPhotos, photosIn } from './ownPhotos';

// Jest moves this call above the imports, so the modules under test receive the fake too.
jest.mock('@/platform/pictures', () => ({ pictures: { cache: jest.fn() } }));

const photo = (uri: string) => ({ type: 'image', data: { uri } });

it('finds the photos in templates of both editors, but neither masks nor texts', () => {
  const page = { components: [photo('a'), { type: 'text', data: { uri: 'x' } }], defaultImage: { uri: 'a' } };
  // Duplicates stay in the list: `a` is both a component and the default image.
  expect(photosIn({ ...page, pages: [{ components: [{ ...photo('b'), maskImage: 'x' }] }] })).toEqual(['a', 'a', 'b']);
  const components = { frame: { data: { componentImage: { default: 'c' }, maskImage: { default: 'x' } } } };
  expect(photosIn({ template: { components, defaultImage: { uri: 'd' } }, elements: [null] })).toEqual(['d', 'c']);
});

it('gives drafts copies of downloaded photos, also drafts that were stored before, and leaves the address of others', async () => {
  jest.spyOn(files, 'copy').mockImplementation(async (from) => {
    if (from.includes('full')) throw new Error('The disk is full');
  });
  // The last eight characters keep the file name, so `full.jpg` is downloaded successfully and
  // fails only when it is copied.
  jest.mocked(pictures.cache).mockImplementation(async (address) => {
    if (address.includes('lost')) throw new Error('Network Error');
    return `file:///cache/${address.slice(-8)}`;
  });
  const addresses = ['moon.jpg', 'lost.jpg', 'full.jpg'].map((name) => `https://a.test/${name}`);
  const components = [...addresses, 'https://a.test/sticker.png'].map(photo);
  await putAside({ version: 'v2', width: 1, height: 1, components });
  // The draft is already stored at this point. Two of the three photos fail, yet the call must not
  // reject.
  await copyPhotos(addresses);

  const stored: DraftRecord[] = (await jsonStore.get('draft-box'))!;
  const [copied, ...others] = JSON.parse(stored[0].content).components.map(({ data }: any) => data.uri);
  expect(copied).toContain(`${files.documentPath}/data/pictures/`);
  // The lost photo, the one that couldn't be copied and the sticker, which wasn't in the list,
  // keep their addresses.
  expect(others).toEqual(components.slice(1).map(({ data }) => data.uri));
});
