import { File, Paths } from 'expo-file-system';

import { files } from './files';
import { videoStill } from './videoStill';

const recording = new File(Paths.document, 'slow.mov');
const mockGetUri = jest.fn(async () => recording.uri);
jest.mock('expo-media-library', () => ({ Asset: jest.fn(() => ({ getUri: mockGetUri })) }));
jest.mock('expo-video', () => ({
  createVideoPlayer: (address: string) => ({
    // For a slow-motion video in the photo library, the player emits no event.
    addListener: (name: string, tell: () => void) => name === 'sourceLoad' && address.startsWith('file:') && tell(),
    generateThumbnailsAsync: async () => [{ release: () => undefined }],
    release: () => undefined,
  }),
}));
jest.mock('./drawnPictures', () => ({
  ...jest.requireActual('./drawnPictures'),
  editPicture: async () => ({ uri: 'file:///still.jpg', width: 3, height: 4 }),
}));

const inLibrary = 'assets-library://asset/asset.MOV?id=01234567-89AB-CDEF-0123-456789ABCDEF&ext=MOV';

it('creates a preview picture of a slow-motion video in the photo library, and leaves no copy of the video', async () => {
  recording.write('video');
  expect(await videoStill(inLibrary)).toMatchObject({ uri: 'file:///still.jpg' });
  expect(await files.list(files.cachePath)).toEqual([]);
});

it('tells the user what to do if a video can’t be downloaded from iCloud', async () => {
  mockGetUri.mockRejectedValue(new Error('Missing AVAsset for video'));
  await expect(videoStill(inLibrary)).rejects.toThrow('请检查网络');
});
