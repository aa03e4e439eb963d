import { files } from '@/platform/files';
import { pictures } from '@/platform/pictures';

import { photosIn, withCopiesOf } from './ownPhotos';

jest.mock('@/platform/pictures', () => ({ pictures: { cache: jest.fn() } }));

const photo = (uri: string) => ({ type: 'image', data: { uri } });

it('finds the photos in templates of both editors, but neither masks nor texts', () => {
  const page = { components: [photo('a'), { type: 'text', data: { uri: 'x' } }], defaultImage: { uri: 'a' } };
  expect(photosIn({ ...page, pages: [{ components: [{ ...photo('b'), maskImage: 'x' }] }] })).toEqual(['a', 'a', 'b']);
  const components = { frame: { data: { componentImage: { default: 'c' }, maskImage: { default: 'x' } } } };
  expect(photosIn({ template: { components, defaultImage: { uri: 'd' } }, elements: [null] })).toEqual(['d', 'c']);
});

it("copies photos to the drafts' folder, and keeps the address of photos that can't be copied", async () => {
  jest.spyOn(files, 'copy').mockImplementation(async (from) => {
    if (from.includes('full')) throw new Error('The disk is full');
  });
  jest.mocked(pictures.cache).mockImplementation(async (address) => {
    if (address.includes('lost')) throw new Error('Network Error');
    return `file:///cache/${address.slice(-8)}`;
  });
  const addresses = ['moon.jpg', 'lost.jpg', 'full.jpg'].map((name) => `https://a.test/${name}`);
  const { components } = await withCopiesOf(addresses, { components: [...addresses, 'sticker.png'].map(photo) });
  const [copied, ...others] = components.map(({ data }) => data.uri);
  expect(copied).toContain(`${files.documentPath}/data/pictures/`);
  expect(others).toEqual([...addresses.slice(1), 'sticker.png']);
});
