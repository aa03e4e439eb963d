/*
 * Checks that file names and paths are judged by their decoded form, while accepted names are
 * returned unchanged.
 */
import { plainFileName } from './fileNames';
import { files } from './files';

// A "%" is allowed in file names, both as part of an escape sequence and alone.
test.each(['a1.ttf', '方正 宋体.ttf', '%E5%AD%97.ttf', '%CB%CE.ttf', '50%.ttf', '50%25.ttf', '..a', '%2e%2ea'])(
  'accepts the file name %s',
  (name) => expect(plainFileName(name)).toBe(name),
);

// In `%25252e`, the decoding skips both `25` groups and turns `2e` into a dot, so the last name
// counts as `..`.
test.each([
  ['..', '../a', 'a/b', 'a\\b', '', 'a\0', 7, null, ['a']],
  ['%2e%2E', '..%2F..%2F..%2Ffiles', '..%5Ca', '%00', '..%252F..%252Ffiles', '%25252e%25252e'],
])('rejects file names such as %j', (...names) => expect(names.map(plainFileName)).toEqual(names.map(() => null)));

test("doesn't delete files outside of a folder when '../' is URL-encoded", async () => {
  const climb = (way: string) => files.remove(`${files.cachePath}/tmp/${way}`);
  await expect(climb('..%2F..%2F..%2Ffiles')).rejects.toThrow('Not a usable path');
  // This decodes to `a b../c`, where the dots only end a folder name, so the path is accepted.
  await expect(climb('a%20b..%2Fc')).resolves.toBeUndefined();
});
