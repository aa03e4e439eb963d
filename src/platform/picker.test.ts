import { File, Paths } from 'expo-file-system';
import { launchCameraAsync } from 'expo-image-picker';

import { picker } from './picker';
import { unnamedFiles } from './unnamedFiles';

jest.mock('expo-image-picker', () => ({ launchCameraAsync: jest.fn(), launchImageLibraryAsync: jest.fn() }));

const file = (name: string) => new File(Paths.cache, 'ImagePicker', name);

/** As Android's camera does it: into a file that the package has made. */
function shoot(name: string, content = 'photo') {
  file(name).create({ intermediates: true, overwrite: true });
  file(name).write(content);
}

function openCamera() {
  // The files of tests have a clock of their own.
  file('now').create({ intermediates: true, overwrite: true });
  jest.spyOn(Date, 'now').mockReturnValue(file('now').modificationTime!);
  return picker.camera();
}

/** What a start of the app finds. */
async function rescued(isSaved = true) {
  const save = jest.fn(async (_photo: string) => isSaved);
  await picker.rescue(save);
  return save.mock.calls.flat();
}

it('brings the photo of a camera behind which the app has ended, until it is saved', async () => {
  jest.mocked(launchCameraAsync).mockImplementation(() => new Promise(() => undefined));
  shoot('earlier.jpeg');
  void openCamera();
  shoot('cancelled.jpeg', '');
  expect(await rescued()).toEqual([]);

  void openCamera();
  shoot('taken.jpeg');
  const photo = [expect.stringMatching(/taken\.jpeg$/)];
  expect(await rescued(false)).toEqual(photo);
  // Until then it isn't cleared away.
  expect(await unnamedFiles([file('taken.jpeg').uri])).toEqual([]);
  expect(await rescued()).toEqual(photo);
  expect(await rescued()).toEqual([]);
});

it('finds none where the app got the photo itself', async () => {
  jest.mocked(launchCameraAsync).mockResolvedValue({ canceled: true, assets: null });
  await openCamera();
  shoot('copy.jpeg');
  expect(await rescued()).toEqual([]);
});
