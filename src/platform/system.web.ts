import type { System } from './contracts';
import './missingFiles.web';

/** Pages that are loaded in the background may have no width yet. */
const windowWidth = window.innerWidth || screen.width;
const uprightWidth = Math.min(screen.width, screen.height, windowWidth);
/** The screen of a laptop can be as low as that of a phone that is turned. */
const isPhone = uprightWidth < 600 && (windowWidth < 600 || matchMedia('(pointer: coarse)').matches);

/**
 * In browsers of phones, and in windows as narrow, the app fills the width. Elsewhere it is a column as wide as a large
 * phone, in the middle and full height. A phone that is turned keeps the width that it had upright, and a window that is
 * made wider keeps the width with which it began, by which everything drawn was measured.
 */
const columnWidth = isPhone ? uprightWidth : Math.min(430, uprightWidth);

/**
 * `contain` keeps whatever the app pins to the edges of its window inside the column, and "dvh" is the
 * height that a phone's browser leaves beside its own bars. Scroll bars, which take their width from the
 * views on some machines, stay out as on phones.
 */
const columnStyle = `
  html, body { height: 100%; margin: 0; overflow: hidden; background: #000; overscroll-behavior: none; }
  * { scrollbar-width: none; }
  #root {
    display: flex; width: 100%; max-width: ${columnWidth}px; height: 100vh; height: 100dvh;
    margin: 0 auto; overflow: hidden; contain: layout paint; background: #090a0b;
    box-shadow: 0 0 0 1px #191a1d;
  }
`;

const style = document.createElement('style');
style.textContent = columnStyle;
document.head.append(style);

// Phones do without it.
addEventListener('mousemove', () => void import('./mouseStrips.web'), { once: true });

function columnSize() {
  return { width: Math.min(window.innerWidth, columnWidth), height: window.innerHeight };
}

/** How far the app's left edge lies from that of the window. */
export const besideColumn = () => (window.innerWidth - columnSize().width) / 2;

export const system: System = {
  os: 'ios',
  apiLevel: 0,
  pixelRatio: window.devicePixelRatio,
  windowSize: columnSize,
  screenSize: columnSize,
  onWindowSize(listener) {
    const report = () => listener(columnSize());
    window.addEventListener('resize', report);
    return () => window.removeEventListener('resize', report);
  },
  androidStatusBarHeight: 0,
  iPhoneTopInset: 0,
  isBrowser: true,
  restart: () => window.location.reload(),
};
