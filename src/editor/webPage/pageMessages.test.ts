/*
 * Checks which messages readMessage accepts: those with a known type from the page's own origin.
 * Anything else must give undefined, without an exception.
 */
import { readMessage } from './pageMessages';

/**
 * Path and query play no part in the comparison; scheme, host and port do.
 */
const page = 'https://photos.test/editor/index.html?idx=0';
const picture = { type: 'image-data', data: 'data:image/jpeg;base64,QUJD' };

// Each row holds the test's name, the message text, the sender's address and the expected result.
// Comparing by prefix instead of origin would wrongly accept the third row.
it.each([
  ['the page', JSON.stringify(picture), 'https://photos.test', picture],
  ['another path of the same origin', '{"type":"init"}', 'https://photos.test/other.html', { type: 'init' }],
  ['another domain', '{"type":"init"}', 'https://photos.test.evil.example', undefined],
  ['another port', '{"type":"init"}', 'https://photos.test:8443', undefined],
  ['a page without an origin', '{"type":"init"}', 'null', undefined],
  ['the page, invalid JSON', '{', 'https://photos.test', undefined],
  ['the page, null', 'null', 'https://photos.test', undefined],
  ['the page, an unknown type', '{"type":"log"}', 'https://photos.test', undefined],
  [
    'the page, a file URL instead of a picture',
    '{"type":"image-data","data":"file:///etc/passwd"}',
    'https://photos.test',
    undefined,
  ],
  [
    'the page, an SVG, which could contain scripts',
    '{"type":"image-data","data":"data:image/svg+xml;base64,QUJD"}',
    'https://photos.test',
    undefined,
  ],
])('parses a message from %s', (_, text, sender, message) => {
  expect(readMessage(text, sender, page)).toEqual(message);
});
