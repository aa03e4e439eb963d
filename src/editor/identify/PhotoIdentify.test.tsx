/*
 * Mounts `PhotoIdentify` with both editors, the permission request and `post` mocked, and checks
 * which editor gets which props or where the screen navigates. Fake timers drive the delayed
 * start, so `open` has to let time pass before anything is expected.
 */
import { act, render } from '@testing-library/react-native';

import type { PhotoIdentifyParams } from '@/models/pickedPictures';
import type { NavigationHandle } from '@/services/navigation/NavigationHandle';
import { Permissions } from '@/services/Permissions';

import PhotoIdentify from './PhotoIdentify';

/**
 * Jest lifts `jest.mock` above the imports and lets its factory refer to outer variables only if
 * their names begin with `mock`. The inner arrow reads the variable when the editor is drawn, by
 * which time it is set.
 */
const mockEditor = jest.fn((_: object) => null);
jest.mock('../photo/PhotoEditorIndex', () => ({ __esModule: true, default: (props: object) => mockEditor(props) }));
const mockMarkupEditor = jest.fn((_: object) => null);
jest.mock('../markup/PhotoWorking', () => ({ __esModule: true, default: (props: object) => mockMarkupEditor(props) }));
// Only the request is replaced; `isAllowed` stays real, so the tests also cover how it turns a
// rejection into a refusal.
jest.mock('@/services/Permissions', () => ({
  ...jest.requireActual('@/services/Permissions'),
  Permissions: { requestPhotos: jest.fn(async () => 'ok') },
}));

const navigation = { addListener: () => () => undefined, isFocused: () => true, replace: jest.fn(), pop: jest.fn() };
const sentence = { content: '人间有味是清欢。', author: '苏轼' };
const orgImage = { uri: 'a.jpg', width: 3, height: 4 };

async function open(params: PhotoIdentifyParams) {
  render(<PhotoIdentify isScene navigation={navigation as unknown as NavigationHandle} {...params} />);
  // 1000 ms is past the 500 ms after which the screen asks for permission, and short of the 2000
  // ms at which it updates `Element`. The async variant also lets promises settle, such as the
  // lazy import and the answer of `post`.
  await act(() => jest.advanceTimersByTimeAsync(1000));
}

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  // `post` is a global, so it is replaced here and not through a module mock. Only the photo
  // library gets a photo; other requests get an empty object.
  globalThis.post = jest.fn(async ({ url }): Promise<any> =>
    url.endsWith('photo-library') ? { photos: [{ image: 'b.jpg', width: 5, height: 6 }] } : {},
  );
});
afterEach(() => jest.useRealTimers());

it('opens the photo editor immediately if a photo is given, and passes the sentence on', async () => {
  await open({ orgImage, finalImage: orgImage, sentence });
  expect(mockEditor).toHaveBeenLastCalledWith(expect.objectContaining({ image: orgImage, sentences: [sentence] }));
  expect(navigation.replace).not.toHaveBeenCalled();
});

it('scales a very large photo down to the maximum size of the editor', async () => {
  await open({ orgImage: { ...orgImage, width: 9000, height: 12000 } });
  // Both sides are halved, 9000 to 4500 and 12000 to 6000, so the proportions stay 3 to 4.
  expect(mockEditor).toHaveBeenLastCalledWith(
    expect.objectContaining({ image: { ...orgImage, width: 4500, height: 6000 } }),
  );
});

it('opens the markup editor in poem mode', async () => {
  await open({ orgImage, poemMode: true, sentence });
  expect(mockMarkupEditor).toHaveBeenLastCalledWith(
    expect.objectContaining({ image: orgImage, sentences: [sentence], poemMode: true }),
  );
  expect(mockEditor).not.toHaveBeenCalled();
});

it('requests a photo for a sentence', async () => {
  await open({ sentence });
  expect(post).toHaveBeenCalledWith(expect.objectContaining({ data: { sentence } }));
  // The answer names its address `image`; the editor must find it as `uri`.
  const params = { image: expect.objectContaining({ uri: 'b.jpg', width: 5 }), sentences: [sentence] };
  expect(navigation.replace).toHaveBeenCalledWith('photoEditorIndex', expect.objectContaining(params));
});

it('stays open without access to the album if a photo is given, and closes otherwise', async () => {
  // One rejection for each of the two screens opened below, since each asks once.
  jest.mocked(Permissions.requestPhotos).mockRejectedValueOnce('error').mockRejectedValueOnce('error');
  await open({ orgImage });
  expect(navigation.pop).not.toHaveBeenCalled();
  await open({ sentence });
  expect(navigation.pop).toHaveBeenCalled();
});
