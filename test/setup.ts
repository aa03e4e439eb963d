import 'react-native-gesture-handler/jestSetup';

import { AppEventBus } from '@/services/events';

globalThis.EventEmitter = new AppEventBus();
