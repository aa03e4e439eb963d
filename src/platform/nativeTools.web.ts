import { leaveHistory } from './backKey.web';
import type { NativeTools } from './contracts';
import { recordedTools } from './recordedTools';

const farewellStyle = `
  display: flex; flex-direction: column; align-items: center; justify-content: center; gap: 24px; height: 100%;
  background: #090a0b; color: #ffffff80; font: 16px system-ui, "PingFang SC", "Noto Sans CJK SC", sans-serif;
`;
const buttonStyle = `
  padding: 10px 24px; border: 1px solid #ffffff40; border-radius: 20px; background: none; color: #fff;
  font: inherit; cursor: pointer;
`;

/**
 * Replaces the app by a page that says that the app was closed, because a page can't close itself. Reloading opens the
 * app again.
 */
function exitApp() {
  leaveHistory();
  const farewell = document.createElement('main');
  farewell.style.cssText = farewellStyle;
  const text = document.createElement('p');
  text.textContent = '已退出';
  const again = document.createElement('button');
  again.style.cssText = buttonStyle;
  again.textContent = '重新打开';
  again.addEventListener('click', () => window.location.reload());
  farewell.append(text, again);
  document.body.replaceChildren(farewell);
}

function prefersDark() {
  return window.matchMedia('(prefers-color-scheme: dark)').matches;
}

export const nativeTools: NativeTools = {
  isDebug: String(__DEV__),
  ...recordedTools,
  exitApp,
  saveToCameraRoll: async (path) => (await import('./album')).album.save(path),
  getUserInterfaceStyle: async () => (prefersDark() ? 'dark' : 'light'),
};
