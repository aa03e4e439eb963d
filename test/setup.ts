import 'react-native-gesture-handler/jestSetup';

import { AppEventBus } from '@/services/events';

// Its classes derive from native ones, which tests don't have.
jest.mock('expo-media-library', () => ({ Asset: class {} }));

globalThis.EventEmitter = new AppEventBus();
