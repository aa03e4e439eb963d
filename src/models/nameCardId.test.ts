/*
 * Checks that user ids survive the round trip through at least ten letters, and that other text
 * gives 0.
 */
import { makeNameCardId, readNameCardId } from './nameCardId';

test.each([7, 123, 9876543210, 123456789012])('the card of user %i leads back to that user', (userId) => {
  const id = makeNameCardId(userId);
  expect(id).toMatch(/^[A-Za-z]+$/);
  expect(id).toHaveLength(Math.max(10, String(userId).length));
  expect(readNameCardId(id)).toBe(userId);
});

test.each(['', '42', 'aaaaaaaaaa', 'k!'])('%j is no name card', (text) => expect(readNameCardId(text)).toBe(0));
