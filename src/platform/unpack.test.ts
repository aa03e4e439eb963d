import { strToU8, zipSync } from 'fflate';

import { unpack } from './unpack';

const archive = (...paths: string[]) => zipSync(Object.fromEntries(paths.map((path) => [path, strToU8(path)])));

test('returns the files of an archive, but not its folders', () => {
  expect(unpack(archive('a/', 'a/一.json', 'b..c')).map(([path]) => path)).toEqual(['a/一.json', 'b..c']);
});

test.each(['../x', 'a/../../x', 'a\\..\\x', '/etc/x', 'C:\\x'])('rejects an archive with an entry named %s', (path) => {
  expect(() => unpack(archive('good', path))).toThrow('Not a usable path');
});
