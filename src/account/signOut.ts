import type { Navigator } from '@/services/navigation/Navigator';

/**
 * Signs the user out, closes all screens and opens the home screen. If the user has left the screen of `navigator`, no
 * other screen closes.
 */
export function signOut(navigator: Navigator): void {
  EventEmitter.emit('user-logout-click');
  if (User.isLogin) User.logout();
  navigator.popTop();
  navigator.push(globalThis.isAppPro ? 'IndexTabPro' : 'IndexDiscover', {});
}
