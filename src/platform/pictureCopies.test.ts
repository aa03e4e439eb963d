import { copyOf, drawableAddress } from './pictureCopies';

it.each([
  ['a.jpg', { width: 400 }, 'a.jpg?x-oss-process=image%2Fresize%2Cw_400%2Fquality%2Cq_75'],
  ['a.gif', { width: 300 }, 'a.gif?x-oss-process=image%2Fresize%2Cw_300'],
  [
    'a.png?x-oss-process=image/resize,w_900',
    { height: 9, quality: 90 },
    'a.png?x-oss-process=image%2Fresize%2Ch_9%2Fquality%2Cq_90',
  ],
])('returns the address of a smaller copy of %s', (address, copy, named) => expect(copyOf(address, copy)).toBe(named));

it('requests a smaller copy of pictures that are too large for Android', () => {
  const photo = 'https://pictures/photo.jpg';
  expect(drawableAddress(photo, { width: 4000, height: 3000 })).toBe(photo);
  expect(drawableAddress(photo, { width: 8000, height: 6000 })).toContain('photo.jpg?x-oss-process=');
});
