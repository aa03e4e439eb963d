/**
 * Simulates the results of the phone's hardware for the packages that use it. Everything else in these packages is
 * their own code.
 */
import { randomFillSync, randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { File } from 'expo-file-system';

import { openAuthSessionAsync } from './browser';
import { download } from './network';

/** Returns the content of a file. The file system of the simulated phone is in memory. */
export const readFile = (address: string) => Buffer.from(new File(address).bytesSync());

/**
 * Returns the address so that a caller can write a file and pass on its address in one expression,
 * as `captureRef` does.
 */
export function keepFile(address: string, bytes: Buffer) {
  // The constructor copies exactly the bytes of the buffer, which may itself be a slice of a
  // larger pool.
  new File(address).write(new Uint8Array(bytes));
  return address;
}

/** The only photo in the album. The camera returns it, too. */
export const photo = { uri: 'file:///mock/document/photo.jpg', width: 1440, height: 1080 };
// Runs on import, so the address in `photo` can be read as soon as another module has it.
keepFile(photo.uri, readFileSync(join(__dirname, '../../assets/samples/photos/lotus.jpg')));

/** Mocks some exports of a package. The other exports are its own. */
export function answerFor(name: string, answers: object) {
  // Jest doesn't hoist `doMock`, so it only affects modules loaded later, and the app must be
  // imported after this call. The answers are spread last to win over real exports of the same
  // name.
  jest.doMock(name, () => ({ __esModule: true, ...jest.requireActual(name), ...answers }));
}

const granted = async () => ({ granted: true, canAskAgain: true });
/**
 * The listener is ignored, so subscribers never hear of a change.
 */
const subscribe = () => ({ remove: () => undefined });

const choosePhoto = async () => ({ assets: [photo] });

const inAlbum = {
  ...photo,
  id: 'ph://photo',
  filename: 'photo.jpg',
  mediaType: 'image',
  creationTime: 1_700_000_000_000,
};

/**
 * Whatever is asked for, there is one album with a fixed title.
 */
class Album {
  static get = async () => new Album();
  static getAll = async () => [new Album()];
  id = 'album';
  getTitle = async () => 'Quillet';
}

/**
 * Each asset has the id of `inAlbum`, so it matches the record that `Query` returns.
 */
class Asset {
  static create = async () => new Asset();
  id = inAlbum.id;
  getUri = async () => photo.uri;
  getInfo = async () => inAlbum;
}

/**
 * Filters, order and limit are ignored and return the same query for chaining. Only the offset
 * counts: 0 gives the one photo, 1 gives an empty list, so code that loads page by page reaches an
 * end.
 */
class Query {
  private start = 0;
  within = () => this;
  orderBy = () => this;
  limit = () => this;
  album = () => this;
  offset = (start: number) => Object.assign(this, { start });
  exeForMetadata = async () => [inAlbum].slice(this.start);
}

const coords = { latitude: 31.3, longitude: 120.6, accuracy: 10, altitude: 4 };
/**
 * Shared by the synchronous and asynchronous setters below, and kept as long as this module stays
 * loaded.
 */
const secrets = new Map<string, string>();

const answers: Record<string, object> = {
  'expo-application': { nativeApplicationVersion: '2.5.0' },
  'expo-constants': {
    default: {
      // A getter, because `startService` sets the path only after this module has loaded. It sits
      // inside `default`, so the spread in `answerFor` copies a reference and doesn't run it.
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
        // Splits off the bytes, which go to the target file, and passes on the rest of the answer.
        const { bytes, ...answer } = await download(url);
        keepFile(target, bytes);
        return answer;
      },
    }),
  },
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
  'expo-secure-store': {
    // A missing key gives null instead of the map's undefined.
    getItemAsync: async (key: string) => secrets.get(key) ?? null,
    setItemAsync: async (key: string, value: string) => void secrets.set(key, value),
    setItem: (key: string, value: string) => void secrets.set(key, value),
    deleteItemAsync: async (key: string) => void secrets.delete(key),
  },
  'expo-web-browser': { openAuthSessionAsync },
};

/** Complete mocks of packages that can't even be imported without native code. */
const standIns: Record<string, object> = {
  '@react-native-async-storage/async-storage': {
    default: jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
  },
  '@react-native-community/geolocation': {
    default: {
      setRNConfiguration: () => undefined,
      // Calls back at once, before it returns, with the same place as `expo-location`.
      getCurrentPosition: (tell: (position: object) => void) => tell({ coords }),
    },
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
  'react-native-webview': { WebView: 'WebView' },
};

for (const [name, own] of Object.entries(answers)) answerFor(name, own);
// Unlike `answerFor`, this never loads the real package, so an export that isn't listed is
// undefined.
for (const [name, whole] of Object.entries(standIns)) jest.doMock(name, () => ({ __esModule: true, ...whole }));
