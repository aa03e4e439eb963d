import type { AppStateName } from '@/platform/contracts';

/** Turns the system's reports into the events of the app. Coming back is told a second later, when the network is up again. */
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
