import { strToU8, zipSync } from 'fflate';

import { unpack } from './unpack';

const archive = (...paths: string[]) => zipSync(Object.fromEntries(paths.map((path) => [path, strToU8(path)])));

test('an archive gives its files, folders left out', () => {
  expect(unpack(archive('a/', 'a/一.json', 'b..c')).map(([path]) => path)).toEqual(['a/一.json', 'b..c']);
});

test.each(['../x', 'a/../../x', 'a\\..\\x', '/etc/x', 'C:\\x'])('an entry named %s spoils the archive', (path) => {
  expect(() => unpack(archive('good', path))).toThrow('Not a usable path');
});
