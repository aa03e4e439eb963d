import 'react-native-gesture-handler/jestSetup';

import { AppEventBus } from '@/services/events';

// Its classes derive from native ones, which tests don't have.
jest.mock('expo-media-library', () => ({ Asset: class {} }));

jest.mock('@react-native-async-storage/async-storage', () =>
  jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);

globalThis.EventEmitter = new AppEventBus();
