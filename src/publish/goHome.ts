import type { Navigator } from '@/services/navigation/Navigator';

export const goHome = (navigator: Navigator) => navigator.push(globalThis.isAppPro ? 'IndexTabPro' : 'IndexDiscover');
