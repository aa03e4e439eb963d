/** What the app keeps on the phone, for screens that need both. */
export { Settings } from '@/services/Settings';
export { Draft } from './drafts';
