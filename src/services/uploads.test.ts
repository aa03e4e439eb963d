/*
 * Runs upload and uploadMultiple against mocked platform modules, and judges them by the form
 * fields that reach http.postForm, by the number of requests and by the files that are converted,
 * copied or removed. Before each test, the mocks get defaults that describe a small, readable
 * JPEG. Tests then replace single answers to imitate lost connections, unreadable files or server
 * errors. Where attempts are repeated after a delay, fake timers skip the waiting.
 */
import { HttpError } from '@/platform/failures';
import { files } from '@/platform/files';
import { http } from '@/platform/http';
import { pictures } from '@/platform/pictures';

import { Crypto } from './Crypto';
import { API } from './endpoints';
import { upload, type UploadItem, uploadMultiple } from './uploads';

/**
 * Jest moves jest.mock calls above the imports and only lets their factories use outside variables
 * whose names begin with "mock". Calling this function tells the latest listener that the app has
 * gone to the background.
 */
let mockLeave: () => void;
jest.mock('@/platform/appState', () => ({
  appState: {
    current: () => 'active',
    onChange(listener: (state: string) => void) {
      mockLeave = () => listener('background');
      return () => undefined;
    },
  },
}));
jest.mock('@/platform/http', () => ({ http: { postForm: jest.fn() } }));
jest.mock('@/platform/files', () => ({
  files: {
    documentPath: '/documents',
    copy: jest.fn(async () => {}),
    remove: jest.fn(async () => {}),
    size: jest.fn(),
  },
}));
jest.mock('@/platform/pictures', () => ({ pictures: { resize: jest.fn(), readStart: jest.fn() } }));

const photo = { uri: '/album/1.jpg', filename: '1.jpg', width: 300, height: 200 };
const video = { ...photo, uri: '/album/2.mov', filename: '', playableDuration: 3 };
const library = (kind: string) => `assets-library://asset/asset.${kind}?id=1&ext=${kind}`;

/**
 * Makes one byte of each character, so '\xff\xd8\xff' gives 255, 216, 255. Encoding as UTF-8 would
 * turn each of these into two bytes.
 */
const bytes = (content: string) => Uint8Array.from(content, (each) => each.charCodeAt(0));

/**
 * A successful answer of the server, in which the address is encrypted JSON inside the outer JSON.
 */
const stored = (uri: string) => ({
  status: 200,
  headers: {},
  text: JSON.stringify({ result: 'success', response: Crypto.encrypt(JSON.stringify({ uri })) }),
});
const unreadable = Object.assign(new Error('no such file'), { code: 'FILE' });
/**
 * Returns the fields of one request by name, counting requests from 0. A file is represented by
 * its path.
 */
const form = (call: number) =>
  Object.fromEntries(
    jest.mocked(http.postForm).mock.calls[call][1].map((part) => [part.name, 'path' in part ? part.path : part.value]),
  );

beforeEach(() => {
  // Also discards implementations and queued answers, so the defaults have to be set again below.
  jest.resetAllMocks();
  jest.mocked(files.copy).mockResolvedValue();
  jest.mocked(files.remove).mockResolvedValue();
  jest.mocked(files.size).mockResolvedValue(5000);
  jest.mocked(pictures.readStart).mockResolvedValue(bytes('\xff\xd8\xff'));
  jest.mocked(pictures.resize).mockResolvedValue({ uri: '/cache/new.jpg', width: 300, height: 200 });
  globalThis.User = { userid: 7, token: null } as typeof User;
});

test('sends a file with its purpose and its owner, and allows any time as long as there is progress', async () => {
  jest.mocked(http.postForm).mockResolvedValue(stored('https://x/1'));
  await expect(upload({ item: photo, oss: true, scene: 'chat' })).resolves.toMatchObject({ uri: 'https://x/1' });
  // Comparing entries rather than objects also checks the order of the fields. A missing token is
  // sent as an empty string.
  expect(Object.entries(form(0))).toEqual([
    ['file', '/album/1.jpg'],
    ['oss', 'true'],
    ['scene', 'chat'],
    ['_userid', '7'],
    ['_token', ''],
    ['item', ''],
  ]);
  expect(jest.mocked(http.postForm).mock.lastCall![2]).toMatchObject({ timeout: 60000, timeoutWithoutProgress: true });
});

describe('over an unencrypted connection', () => {
  beforeEach(() => {
    jest.replaceProperty(API.users, 'uploadFile', 'http://10.0.0.2/upload');
    globalThis.User = { userid: 7, token: 'secret' } as typeof User;
    jest.mocked(http.postForm).mockResolvedValue(stored('https://x/1'));
  });
  // Puts the original upload address back, or the later tests would also use the unencrypted one.
  afterEach(() => jest.restoreAllMocks());
  // Covers the URL, the fields and the options of all requests, so the token would be found in any
  // of them.
  const sent = () => JSON.stringify(jest.mocked(http.postForm).mock.calls);

  test('sends each file with a ticket of its own, and never with the token', async () => {
    globalThis.post = jest.fn().mockResolvedValueOnce({ ticket: 'first' }).mockResolvedValueOnce({ ticket: 'second' });
    await uploadMultiple({ items: [photo, video] });
    expect([form(0)._token, form(1)._token]).toEqual(['first', 'second']);
    expect(sent()).not.toContain('secret');
  });

  test('sends the token to a server without tickets, but not because the connection was lost', async () => {
    jest.useFakeTimers();
    globalThis.post = jest.fn().mockRejectedValue(new HttpError('Network Error', 'NETWORK'));
    // The expectation is attached before the timers run, so that the rejection doesn't occur while
    // nothing handles it.
    const lost = expect(upload({ item: photo })).rejects.toThrow('Network Error');
    await jest.runAllTimersAsync();
    await lost;
    jest.useRealTimers();
    // No request at all was made, so the token wasn't sent either.
    expect(sent()).toBe('[]');
    // Here the server did answer, with a refusal, which is what permits sending the token.
    jest.mocked(post).mockRejectedValueOnce({ result: 'fail', message: '接口不存在' });
    await upload({ item: photo });
    expect(form(0)._token).toBe('secret');
  });
});

test('a picture that cannot be read is sent once more as a new JPEG, which is deleted afterwards', async () => {
  // The first attempt fails with the code FILE, and the second succeeds with the converted
  // picture.
  jest.mocked(http.postForm).mockRejectedValueOnce(unreadable).mockResolvedValueOnce(stored('https://x/1'));
  await expect(upload({ item: photo })).resolves.toMatchObject({ uri: 'https://x/1' });
  expect(form(1).file).toBe('/cache/new.jpg');
  expect(files.remove).toHaveBeenCalledWith('/cache/new.jpg');
});

test('converts a photo of the iOS library to JPEG, even if its size is unknown', async () => {
  jest.mocked(http.postForm).mockResolvedValue(stored('https://x/1'));
  const uri = 'ph://01234567-89AB-CDEF-0123-456789ABCDEF/L0/001';
  await upload({ item: { uri, filename: 'IMG_1.HEIC', width: 0, height: 0 } });
  expect(pictures.resize).toHaveBeenCalledWith(expect.anything(), expect.objectContaining({ format: 'JPEG' }));
  expect(form(0).file).toBe('/cache/new.jpg');
  expect(files.remove).toHaveBeenCalledWith('/cache/new.jpg');
});

const large = 31 * 1024 * 1024;

// The columns are the kind of file, its first bytes, its size and the expected format, where
// undefined means that the file is sent as it is. The name is 1.jpg in each row, so the outcome
// depends on content and size. AVIF with an alpha channel becomes PNG because JPEG has no
// transparency.
test.each([
  ['HEIC', '\0\0\0\x18ftypheic', 5000, 'JPEG'],
  ['BMP', 'BM', large, 'JPEG'],
  ['AVIF', '\0\0\0\x1cftypavif', 5000, 'JPEG'],
  ['AVIF with an alpha channel', '\0\0\0\x1cftypavif urn:mpeg:mpegB:cicp:systems:auxiliary:alpha', 5000, 'PNG'],
  ['large JPEG', '\xff\xd8\xff', large, 'JPEG'],
  ['large PNG', '\x89PNG\r\n\x1a\n', large, 'PNG'],
  ['PNG', '\x89PNG\r\n\x1a\n', 5000, undefined],
  ['GIF, which may be animated', 'GIF89a', large, undefined],
  ['video of unknown length', '\0\0\0\x18ftypmp42', large, undefined],
])('converts a %s only if the service would not accept the file', async (_, start, size, format) => {
  jest.mocked(http.postForm).mockResolvedValue(stored('https://x/1'));
  jest.mocked(pictures.readStart).mockResolvedValue(bytes(start));
  jest.mocked(files.size).mockResolvedValue(size);
  await upload({ item: photo });
  expect(jest.mocked(pictures.resize).mock.calls.map(([, options]) => options.format)).toEqual(format ? [format] : []);
  expect(form(0).file).toBe(format ? '/cache/new.jpg' : photo.uri);
  // The mock returns new.jpg even if PNG was requested, so this only shows that the name is taken
  // from the converted file.
  expect(jest.mocked(http.postForm).mock.lastCall![1][0]).toMatchObject({ filename: format ? 'new.jpg' : '1.jpg' });
});

test('does not send a video that is too large for the server', async () => {
  // One byte less than the size of 5000 that the mock reports.
  globalThis.User.allowMaxVideoSize = 4999;
  await expect(upload({ item: video })).rejects.toThrow('文件太大了，请换一个');
  expect(http.postForm).not.toHaveBeenCalled();
});

test('does not retry a video that cannot be read', async () => {
  globalThis.User.allowMaxVideoSize = 4999;
  // With an unknown size, the limit can't rule the video out, so one request is made and its
  // failure is reported.
  jest.mocked(files.size).mockRejectedValue(new Error('No such file'));
  jest.mocked(http.postForm).mockRejectedValue(unreadable);
  await expect(upload({ item: video })).rejects.toThrow('读取文件出错了，请重试');
  expect(http.postForm).toHaveBeenCalledTimes(1);
  expect(JSON.parse(form(0).item)).toEqual(video);
});

test('a retry only sends the files that have not arrived', async () => {
  const [first, second] = ['/1.jpg', '/2.jpg'].map((uri) => ({ ...photo, uri }));
  // Both calls get the same map, through which the second one knows what the first has uploaded.
  const arrived = new Map();
  const send = (items: UploadItem[]) => uploadMultiple({ items, scene: 'works', arrived });
  jest.mocked(http.postForm).mockResolvedValueOnce(stored('https://x/1')).mockRejectedValueOnce(new Error());
  await expect(send([first, second])).rejects.toThrow('文件上传出错了，请重试');
  jest.mocked(http.postForm).mockResolvedValueOnce(stored('https://x/2'));
  // The order is reversed to show that addresses follow the items of the current call, not the
  // order of arrival.
  await expect(send([second, first])).resolves.toEqual(['https://x/2', 'https://x/1']);
  expect([0, 1, 2].map((call) => form(call).file)).toEqual(['/1.jpg', '/2.jpg', '/2.jpg']);
  expect(http.postForm).toHaveBeenCalledTimes(3);
});

test('does not mistake a server error for a broken file', async () => {
  // The answer isn't the expected JSON, yet the picture must not be converted and sent again.
  jest.mocked(http.postForm).mockResolvedValue({ status: 502, headers: {}, text: '<html>' });
  await expect(uploadMultiple({ items: [photo] })).rejects.toThrow('文件上传出错了，请重试');
  expect(http.postForm).toHaveBeenCalledTimes(1);
});

test('retries files after lost connections, but gives up if every attempt fails', async () => {
  jest.useFakeTimers();
  const lose = async () => Promise.reject(new HttpError('Network Error', 'NETWORK'));
  let count = 0;
  jest
    .mocked(http.postForm)
    .mockImplementation(async () => (++count % 3 === 0 ? lose() : stored(`https://x/${count}`)));
  const items = Array.from({ length: 9 }, (_, index) => ({ ...photo, uri: `/${index}.jpg` }));
  const arriving = uploadMultiple({ items });
  await jest.runAllTimersAsync();
  expect(await arriving).toEqual([1, 2, 4, 5, 7, 8, 10, 11, 13].map((number) => `https://x/${number}`));

  jest.mocked(http.postForm).mockReset().mockImplementation(lose);
  const failing = expect(uploadMultiple({ items })).rejects.toThrow('文件上传出错了，请重试');
  await jest.runAllTimersAsync();
  await failing;
  // Three failures in a row end the whole upload, so the other eight files aren't tried.
  expect(http.postForm).toHaveBeenCalledTimes(3);
  jest.useRealTimers();
});

test('sends a file again if the app was in the background, where iOS interrupts uploads', async () => {
  jest.useFakeTimers();
  jest
    .mocked(http.postForm)
    .mockImplementationOnce(async () => {
      // The app leaves the foreground while the request is running, and then the connection
      // breaks.
      mockLeave();
      throw new HttpError('Network Error', 'NETWORK');
    })
    .mockResolvedValueOnce(stored('https://x/1'));
  const sent = upload({ item: photo });
  await jest.advanceTimersByTimeAsync(1000);
  await expect(sent).resolves.toMatchObject({ uri: 'https://x/1' });
  jest.useRealTimers();
});

test('sends several files one after the other, each with its position', async () => {
  let open = 0;
  jest.mocked(http.postForm).mockImplementation(async (_url, parts) => {
    // More than one open request would fail here. The await below leaves time for a second one to
    // start before the count goes down.
    expect(++open).toBe(1);
    await Promise.resolve();
    open--;
    // The third field is the scene, to which the number of files and the index are added:
    // works-3-0 is the first of three.
    return stored(`https://x/${(parts[2] as { value: string }).value}`);
  });
  const addresses = await uploadMultiple({ items: [photo, video, photo], scene: 'works' });
  expect(addresses).toEqual(['https://x/works-3-0', 'https://x/works-3-1', 'https://x/works-3-2']);
  await expect(uploadMultiple({ items: [], scene: 'works' })).resolves.toEqual([]);
});

test('copies from the photo library have unique names and are deleted even if the upload fails', async () => {
  jest.mocked(http.postForm).mockRejectedValue({});
  const items = [{ ...video, uri: library('MOV') }];
  // Two uploads of the same item run at once. With a shared name, one could delete the copy that
  // the other is still sending.
  await Promise.all([1, 2].map(() => expect(uploadMultiple({ items })).rejects.toThrow('文件上传出错了，请重试')));
  const copies = jest.mocked(files.copy).mock.calls.map(([, copy]) => copy);
  expect(new Set(copies).size).toBe(2);
  // Each copy is removed exactly once, and nothing else is.
  expect(jest.mocked(files.remove).mock.calls.flat()).toEqual(copies);
});
