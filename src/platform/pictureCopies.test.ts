import { avatarCopy, copyOf, drawableAddress, screenCopy } from './pictureCopies';

const photo = 'https://pictures/photo.jpg';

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
  expect(drawableAddress(photo, { width: 4000, height: 3000 })).toBe(photo);
  expect(drawableAddress(photo, { width: 8000, height: 6000 })).toContain('photo.jpg?x-oss-process=');
});

it.each([
  ['a phone photo', photo, { width: 3000, height: 4000 }, true],
  ['a picture with hardly more pixels than the screen', photo, { width: 1080, height: 1440 }, false],
  ['a long screenshot, which is read enlarged', photo, { width: 1080, height: 20_000 }, false],
  ['an animation', 'https://pictures/photo.gif', { width: 3000, height: 4000 }, false],
  ['a picture with a query of its own', `${photo}?v=2`, { width: 3000, height: 4000 }, false],
  ['a local file', 'file:///photo.jpg', { width: 3000, height: 4000 }, false],
])('decides whether the screen shows a copy of %s', (_, address, size, isCopied) =>
  expect(screenCopy(address, size, 390) !== address).toBe(isCopied),
);

it('returns a small copy of profile pictures that are on the host', () => {
  expect(avatarCopy(photo)).toContain('photo.jpg?x-oss-process=');
  const others = ['https://pictures/photo.jpg?v=2', 'file:///photo.jpg', 'data:image/jpeg;base64,AA', undefined];
  expect(others.map(avatarCopy)).toEqual(others);
});
