import { plainFileName } from './fileNames';
import { files } from './files';

// Names that hold a "%" by right, and a lone one.
test.each(['a1.ttf', '方正 宋体.ttf', '%E5%AD%97.ttf', '%CB%CE.ttf', '50%.ttf', '50%25.ttf', '..a', '%2e%2ea'])(
  'a file may be named %s',
  (name) => expect(plainFileName(name)).toBe(name),
);

test.each([
  ['..', '../a', 'a/b', 'a\\b', '', 'a\0', 7, null, ['a']],
  ['%2e%2E', '..%2F..%2F..%2Ffiles', '..%5Ca', '%00', '..%252F..%252Ffiles', '%25252e%25252e'],
])('no file is named %j, …', (...names) => expect(names.map(plainFileName)).toEqual(names.map(() => null)));

test("nothing outside a folder is removed by what phones take for '../'", async () => {
  const climb = (way: string) => files.remove(`${files.cachePath}/tmp/${way}`);
  await expect(climb('..%2F..%2F..%2Ffiles')).rejects.toThrow('Not a usable path');
  await expect(climb('a%20b..%2Fc')).resolves.toBeUndefined();
});
