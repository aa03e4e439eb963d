import { File, Paths } from 'expo-file-system';
import { launchCameraAsync } from 'expo-image-picker';

import { picker } from './picker';
import { unnamedFiles } from './unnamedFiles';

jest.mock('expo-image-picker', () => ({ launchCameraAsync: jest.fn(), launchImageLibraryAsync: jest.fn() }));

const file = (name: string) => new File(Paths.cache, 'ImagePicker', name);

/** Creates a photo as Android's camera does: in a file that expo-image-picker has prepared. */
function shoot(name: string, content = 'photo') {
  file(name).create({ intermediates: true, overwrite: true });
  file(name).write(content);
}

function openCamera() {
  // The simulated file system of the tests has a clock of its own.
  file('now').create({ intermediates: true, overwrite: true });
  jest.spyOn(Date, 'now').mockReturnValue(file('now').modificationTime!);
  return picker.camera();
}

/** Returns the photos that `rescue` finds at a start of the app. */
async function rescued(isSaved = true) {
  const save = jest.fn(async (_photo: string) => isSaved);
  await picker.rescue(save);
  return save.mock.calls.flat();
}

it('returns a photo that was taken while Android closed the app, until it is saved', async () => {
  jest.mocked(launchCameraAsync).mockImplementation(() => new Promise(() => undefined));
  shoot('earlier.jpeg');
  void openCamera();
  shoot('cancelled.jpeg', '');
  expect(await rescued()).toEqual([]);

  void openCamera();
  shoot('taken.jpeg');
  const photo = [expect.stringMatching(/taken\.jpeg$/)];
  expect(await rescued(false)).toEqual(photo);
  // Until the photo is saved, it isn't deleted as an unused file.
  expect(await unnamedFiles([file('taken.jpeg').uri])).toEqual([]);
  expect(await rescued()).toEqual(photo);
  expect(await rescued()).toEqual([]);
});

it('returns no photo if the camera passed it to the app itself', async () => {
  jest.mocked(launchCameraAsync).mockResolvedValue({ canceled: true, assets: null });
  await openCamera();
  shoot('copy.jpeg');
  expect(await rescued()).toEqual([]);
});
