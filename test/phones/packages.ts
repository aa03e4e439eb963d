/** What a phone's hardware answers to the packages that ask for it. Everything else of them is their own. */
import { randomFillSync, randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { File } from 'expo-file-system';
import { Image } from 'react-native';
import sharp, { type Sharp } from 'sharp';

import { download } from './network';

const nothing = async () => undefined;
const granted = async () => ({ granted: true, canAskAgain: true });
const subscribe = () => ({ remove: () => undefined });

/** The phone's files lie in memory. */
export const readFile = (address: string) => Buffer.from(new File(address).bytesSync());

export function keepFile(address: string, bytes: Buffer) {
  new File(address).write(new Uint8Array(bytes));
  return address;
}

/** The one photo of the album, which the camera takes, too. */
export const photo = { uri: 'file:///mock/document/photo.jpg', width: 1440, height: 1080 };
keepFile(photo.uri, readFileSync(join(__dirname, '../../assets/samples/photos/lotus.jpg')));

const choosePhoto = async () => ({ assets: [photo] });

const inAlbum = {
  ...photo,
  id: 'ph://photo',
  filename: 'photo.jpg',
  mediaType: 'image',
  creationTime: 1_700_000_000_000,
};

class Album {
  static get = async () => new Album();
  static getAll = async () => [new Album()];
  id = 'album';
  getTitle = async () => 'Quillet';
}

class Asset {
  static create = async () => new Asset();
  id = inAlbum.id;
  getUri = async () => photo.uri;
  getInfo = async () => inAlbum;
}

class Query {
  private start = 0;
  within = () => this;
  orderBy = () => this;
  limit = () => this;
  album = () => this;
  offset = (start: number) => Object.assign(this, { start });
  exeForMetadata = async () => [inAlbum].slice(this.start);
}

const fetchPicture = async (address: string) =>
  address.startsWith('http') ? (await download(address)).bytes : readFile(address);

jest.spyOn(Image, 'prefetch').mockImplementation(async () => true);
jest.spyOn(Image, 'getSize').mockImplementation(async (address, tell?: (width: number, height: number) => void) => {
  const { width, height } = await sharp(await fetchPicture(address)).metadata();
  tell?.(width, height);
  return { width, height };
});

function manipulate(source: string | { drawn: Buffer }) {
  let drawn = typeof source === 'string' ? fetchPicture(source) : Promise.resolve(source.drawn);
  const change = (edit: (picture: Sharp) => Sharp) => {
    drawn = drawn.then((bytes) => edit(sharp(bytes)).png({ compressionLevel: 1 }).toBuffer());
    return context;
  };
  const context = {
    resize: (size: { width: number; height: number }) =>
      change((picture) => picture.resize(Math.round(size.width), Math.round(size.height), { fit: 'fill' })),
    crop: ({ originX, originY, width, height }: Record<string, number>) =>
      change((picture) => {
        const [left, top, wide, high] = [originX, originY, width, height].map(Math.round);
        return picture.extract({ left, top, width: wide, height: high });
      }),
    flip: () => change((picture) => picture.flop()),
    rotate: (degrees: number) => change((picture) => picture.rotate(degrees)),
    async renderAsync() {
      const bytes = await drawn;
      const { width, height } = await sharp(bytes).metadata();
      const saveAsync = async ({ format }: { format: 'jpeg' | 'png' }) => {
        const file = await sharp(bytes).toFormat(format).toBuffer();
        return { uri: keepFile(`file:///mock/cache/${randomUUID()}.${format}`, file), width, height };
      };
      return { drawn: bytes, width, height, saveAsync, release: () => undefined };
    },
    release: () => undefined,
  };
  return context;
}

/** All sounds and videos stand still. */
const player = {
  play: () => undefined,
  pause: () => undefined,
  replay: () => undefined,
  seekTo: nothing,
  remove: () => undefined,
  release: () => undefined,
  addListener: subscribe,
};

const coords = { latitude: 31.3, longitude: 120.6, accuracy: 10, altitude: 4 };
const secrets = new Map<string, string>();

const answers: Record<string, object> = {
  'expo-application': { nativeApplicationVersion: '2.5.0' },
  'expo-constants': {
    default: {
      get expoConfig() {
        return { extra: { settings: JSON.parse(readFileSync(process.env.QUILLET_SETTINGS!, 'utf8')) } };
      },
      statusBarHeight: 24,
    },
  },
  'expo-crypto': { getRandomValues: randomFillSync, randomUUID },
  'expo-file-system/legacy': {
    createDownloadResumable: (url: string, target: string) => ({
      async downloadAsync() {
        const { bytes, ...answer } = await download(url);
        keepFile(target, bytes);
        return answer;
      },
    }),
  },
  'expo-image-manipulator': { ImageManipulator: { manipulate } },
  'expo-image-picker': {
    launchCameraAsync: choosePhoto,
    launchImageLibraryAsync: choosePhoto,
    getCameraPermissionsAsync: granted,
    requestCameraPermissionsAsync: granted,
  },
  'expo-location': {
    getCurrentPositionAsync: async () => ({ coords }),
    getForegroundPermissionsAsync: granted,
    requestForegroundPermissionsAsync: granted,
  },
  'expo-network': { getNetworkStateAsync: async () => ({ isConnected: true }), addNetworkStateListener: subscribe },
  'expo-screen-orientation': { lockAsync: nothing, addOrientationChangeListener: subscribe },
  'expo-secure-store': {
    getItemAsync: async (key: string) => secrets.get(key) ?? null,
    setItemAsync: async (key: string, value: string) => void secrets.set(key, value),
    deleteItemAsync: async (key: string) => void secrets.delete(key),
  },
  'react-native-view-shot': {
    async captureRef(view: unknown, { format }: { format: string }) {
      if (!view) throw new Error('There is no view to capture');
      return keepFile(`file:///mock/cache/ReactNative${randomUUID()}.${format}`, readFile(photo.uri));
    },
  },
};

/** These can't even be loaded without a phone. */
const standIns: Record<string, object> = {
  '@react-native-async-storage/async-storage': {
    default: jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
  },
  '@react-native-community/geolocation': {
    default: {
      setRNConfiguration: () => undefined,
      getCurrentPosition: (tell: (position: object) => void) => tell({ coords }),
    },
  },
  'expo-audio': {
    createAudioPlayer: () => player,
    setAudioModeAsync: nothing,
    getRecordingPermissionsAsync: granted,
    requestRecordingPermissionsAsync: granted,
  },
  'expo-contacts': {
    Contact: {
      getAllDetails: async () => [{ familyName: '李', givenName: '白', phones: [{ number: '13800000000' }] }],
    },
    ContactField: {},
    getPermissionsAsync: granted,
    requestPermissionsAsync: granted,
  },
  'expo-media-library': {
    Album,
    Asset,
    Query,
    AssetField: {},
    MediaType: { IMAGE: 'image', VIDEO: 'video' },
    addListener: subscribe,
    getPermissionsAsync: granted,
    requestPermissionsAsync: granted,
  },
  'expo-video': { createVideoPlayer: () => player, useVideoPlayer: () => player, VideoView: 'VideoView' },
  'react-native-webview': { WebView: 'WebView' },
};

for (const [name, own] of Object.entries(answers)) {
  jest.doMock(name, () => ({ __esModule: true, ...jest.requireActual(name), ...own }));
}
for (const [name, whole] of Object.entries(standIns)) jest.doMock(name, () => ({ __esModule: true, ...whole }));
