import { whyUnkept } from './storageFull';

it.each([
  ['database or disk is full (code 13 SQLITE_FULL)', true],
  ['Database Error', true],
  ['The picture was not written, probably because there is no space left on the device', true],
  ['Failed to write value.Error Domain=NSCocoaErrorDomain Code=640 "未能存储文件"', true],
  ['Failed to write value.Error Domain=NSCocoaErrorDomain Code=513 "未能存储文件"', false],
])('recognises whether "%s" means a full disk: %s', (message, isFull) =>
  expect(whyUnkept(new Error(message))).toBe(isFull ? '存储空间不足，请清理后重试' : undefined),
);
