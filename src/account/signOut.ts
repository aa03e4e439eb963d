import type { Navigator } from '@/services/navigation/Navigator';

/** Signs out and shows the home screen, whatever was open. */
export function signOut(navigator: Navigator): void {
  EventEmitter.emit('user-logout-click');
  if (User.isLogin) User.logout();
  navigator.popTop();
  navigator.push(globalThis.isAppPro ? 'IndexTabPro' : 'IndexDiscover', {}, true);
}
