import type { AppStateName } from '@/platform/contracts';

/**
 * Converts the system's app states into `on-app-state` events. The return to the foreground is announced one second
 * late, when the network is connected again.
 */
export function announceAppStates(start: AppStateName) {
  let previous = start;
  return (next: AppStateName) => {
    if (next === 'background') EventEmitter.emit('on-app-state', 'background');
    else if (next === 'active' && previous !== 'active') setTimeout(announceReturn, 1000);
    previous = next;
  };
}

function announceReturn() {
  if (User.isLogin) {
    EventEmitter.emit('startup-user-login');
    IMClient.resume();
  }
  EventEmitter.emit('on-app-state', 'active');
}
