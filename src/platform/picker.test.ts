import { File, Paths } from 'expo-file-system';
import { launchCameraAsync } from 'expo-image-picker';

import { picker } from './picker';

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

it('finds the photo of a camera behind which the app has ended, once', async () => {
  jest.mocked(launchCameraAsync).mockImplementation(() => new Promise(() => undefined));
  shoot('earlier.jpeg');
  void openCamera();
  shoot('cancelled.jpeg', '');
  await expect(picker.takeLeftBehind()).resolves.toBeNull();

  void openCamera();
  shoot('taken.jpeg');
  await expect(picker.takeLeftBehind()).resolves.toMatch(/taken\.jpeg$/);
  await expect(picker.takeLeftBehind()).resolves.toBeNull();
});

it('finds none where the app got the photo itself', async () => {
  jest.mocked(launchCameraAsync).mockResolvedValue({ canceled: true, assets: null });
  await openCamera();
  shoot('copy.jpeg');
  await expect(picker.takeLeftBehind()).resolves.toBeNull();
});
