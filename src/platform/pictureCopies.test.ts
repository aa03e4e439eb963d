import { drawableAddress } from './pictureCopies';

it('asks for a copy of pictures that Android could not draw', () => {
  const photo = 'https://pictures/photo.jpg';
  expect(drawableAddress(photo, { width: 4000, height: 3000 })).toBe(photo);
  expect(drawableAddress(photo, { width: 8000, height: 6000 })).toContain('photo.jpg?x-oss-process=image/resize,');
});
