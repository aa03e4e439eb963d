import type { System } from './contracts';
import './missingFiles.web';

/** The width of the window in points, or of the screen if the page is loaded in the background and has no width yet. */
const windowWidth = window.innerWidth || screen.width;
const uprightWidth = Math.min(screen.width, screen.height, windowWidth);
/** The screen of a laptop can be as low as that of a rotated phone, so the kind of pointer is checked, too. */
const isPhone = uprightWidth < 600 && (windowWidth < 600 || matchMedia('(pointer: coarse)').matches);

/**
 * The width of the app in points. In mobile browsers, and in windows that are just as narrow, the app fills the width.
 * Elsewhere it is a column as wide as a large phone, in the middle of the window and with its full height. A rotated
 * phone keeps the width that it has in portrait, and a window that becomes wider keeps its initial width, because all
 * views were measured with it.
 */
const columnWidth = isPhone ? uprightWidth : Math.min(430, uprightWidth);

/**
 * `contain` keeps everything inside the column that the app positions at the edges of its window. "dvh" is the height
 * that a mobile browser leaves beside its own bars. Scroll bars are hidden as on phones, because on some systems they
 * take width away from the views.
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

// Only loaded when there is a mouse. Phones don't need it.
addEventListener('mousemove', () => void import('./mouseStrips.web'), { once: true });

function columnSize() {
  return { width: Math.min(window.innerWidth, columnWidth), height: window.innerHeight };
}

/** The distance between the left edges of the window and the app, in points. */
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
