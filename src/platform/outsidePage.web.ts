import { backKey } from './backKey';

const style = `
  .quillet-outside {
    width: 100%; max-width: 430px; height: 100dvh; max-height: none; margin: 0 auto; padding: 0; border: 0; overflow: hidden; background: #191a1d;
  }
  .quillet-outside::backdrop { background: #000; }
  .quillet-outside iframe { position: relative; display: block; width: 100%; height: 100%; border: 0; }
  .quillet-outside iframe[hidden] { display: none; }
  .quillet-outside-close {
    position: absolute; top: 8px; left: 8px; width: 44px; height: 44px; border: 0; background: none; color: #fff; font-size: 26px; cursor: pointer;
  }
  .quillet-outside-state {
    position: absolute; top: 45%; left: 0; width: 100%; padding: 12px 0; border: 0; background: none; color: #ffffff99; font-size: 16px;
    animation: quillet-outside-late 0.8s step-end;
  }
  @keyframes quillet-outside-late { from { opacity: 0; } }
`;

interface Options {
  title: string;
  closeLabel: string;
  address: string;
  /** Called with the messages that the page sends to the app. */
  onMessage: (message: any) => void;
  /** Called when the user presses the close button or the back key. */
  onLeave: () => void;
}

/**
 * Forwards taps inside the frame to the app's own page, where `kit/quickTaps` counts them. If the first tap of a double
 * tap closes the frame, the second one hits the app below, which must ignore it.
 */
function hearTaps(frame: HTMLIFrameElement) {
  frame.contentWindow?.addEventListener('click', ({ clientX, clientY, detail }) => {
    const { left, top } = frame.getBoundingClientRect();
    const tap = { clientX: left + clientX, clientY: top + clientY, detail, isPrimary: true, bubbles: true };
    for (const type of ['pointerdown', 'click']) frame.dispatchEvent(new PointerEvent(type, tap));
  });
}

/**
 * Opens a page of the service that stands in for another company's app, on top of the whole app. Only for browsers.
 * Returns a function that closes the page.
 */
export function showOutsidePage({ title, closeLabel, address, onMessage, onLeave }: Options): () => void {
  document.querySelector('.quillet-outside:not([open])')?.remove();
  const dialog = document.createElement('dialog');
  dialog.className = 'quillet-outside';
  dialog.setAttribute('aria-label', title);
  const look = document.createElement('style');
  look.textContent = style;
  const frame = document.createElement('iframe');
  frame.title = title;
  /** A button that shows the loading state or an error as long as the page hasn't loaded. Pressing it tries again. */
  const state = document.createElement('button');
  state.type = 'button';
  state.className = 'quillet-outside-state';
  const load = () => {
    state.disabled = true;
    state.textContent = '正在加载…';
    frame.src = address;
  };
  state.addEventListener('click', load);
  frame.addEventListener('load', () => {
    // If a page of the app's own site can't be read, the browser shows an error page in its place.
    const hasFailed = !frame.contentDocument && address.startsWith(`${location.origin}/`);
    frame.hidden = hasFailed;
    state.hidden = !hasFailed;
    state.disabled = false;
    state.textContent = '加载失败，点击重试';
    if (frame.contentDocument) hearTaps(frame);
  });
  load();
  const close = document.createElement('button');
  close.type = 'button';
  close.className = 'quillet-outside-close';
  close.textContent = '×';
  close.setAttribute('aria-label', closeLabel);

  const hear = ({ source, data }: MessageEvent) => {
    if (source === frame.contentWindow) onMessage(data);
  };
  const releaseBackKey = backKey.addListener(() => {
    onLeave();
    return true;
  });
  window.addEventListener('message', hear);
  close.addEventListener('click', onLeave);
  dialog.addEventListener('cancel', (event) => {
    event.preventDefault();
    onLeave();
  });
  dialog.append(look, state, frame, close);
  document.body.append(dialog);
  dialog.showModal();
  return () => {
    releaseBackKey();
    window.removeEventListener('message', hear);
    dialog.close();
    // The frame is removed a second later, because the user may still be touching it after a double tap. Chromium may
    // ignore all further taps if a touched element is removed.
    setTimeout(() => dialog.remove(), 1000);
  };
}
