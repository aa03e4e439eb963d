import { AppEventBus } from '@/services/events';

globalThis.EventEmitter = new AppEventBus();
