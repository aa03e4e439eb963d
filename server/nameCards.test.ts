import { makeNameCardId } from '@/models/nameCardId';

import { cardLetters, readNameCardId } from './nameCards';

test.each([7, 123, 9876543210, 123456789012])('the id on the name card of user %i can be decoded', (userId) => {
  const id = makeNameCardId(userId, cardLetters);
  expect(id).toMatch(/^[A-Za-z]+$/);
  expect(id).toHaveLength(Math.max(10, String(userId).length));
  expect(readNameCardId(id)).toBe(userId);
});

test.each(['', '42', 'aaaaaaaaaa', 'k!'])("%j isn't accepted as a name card", (text) =>
  expect(readNameCardId(text)).toBe(0),
);
