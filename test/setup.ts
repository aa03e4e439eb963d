/*
 * Prepares the environment of the tests: packages with native code become small stubs, storage
 * uses the mock that its package ships, and one event bus is put on `globalThis`.
 */
import 'react-native-gesture-handler/jestSetup';

import { AppEventBus } from '@/services/events';

// These packages need native modules as soon as they are imported, and tests don't have any.
jest.mock('react-native-webview', () => ({ WebView: () => null }));
jest.mock('expo-video', () => ({ useVideoPlayer: jest.fn(), VideoView: () => null }));
jest.mock('expo-audio', () => ({ createAudioPlayer: jest.fn(), setAudioModeAsync: jest.fn() }));
jest.mock('expo-contacts', () => ({ Contact: class {}, ContactField: {} }));
// The state is always connected and the listener is dropped without being called, so code under
// test never sees a change of connection.
jest.mock('expo-network', () => ({
  getNetworkStateAsync: async () => ({ isConnected: true }),
  addNetworkStateListener: () => ({ remove: () => undefined }),
}));
jest.mock('expo-media-library', () => ({
  Album: class {},
  Asset: class {},
  Query: class {},
  AssetField: {},
  MediaType: { IMAGE: 'image', VIDEO: 'video' },
}));

jest.mock('@react-native-async-storage/async-storage', () =>
  jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);

globalThis.EventEmitter = new AppEventBus();
