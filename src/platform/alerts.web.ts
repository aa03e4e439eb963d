import { backKey } from './backKey';
import type { AlertButton, Alerts } from './contracts';
import { startReading, wasRead } from './readingTime';

interface Alert {
  title: string;
  message?: string;
  buttons: AlertButton[];
  picture?: string;
}

const style = `
  .quillet-alert {
    box-sizing: border-box; width: 280px; max-height: 80vh; padding: 0; border: 0; border-radius: 14px;
    background: #1f2024; color: #fff; overflow: auto; text-align: center;
    font: 15px/1.5 system-ui, "PingFang SC", "Noto Sans CJK SC", "Microsoft YaHei", sans-serif;
    animation: quillet-alert 160ms ease-out;
  }
  .quillet-alert::backdrop { background: rgba(0, 0, 0, 0.55); }
  .quillet-alert h2 { margin: 20px 20px 0; font-size: 17px; font-weight: 600; }
  .quillet-alert p { margin: 6px 20px 0; color: #ffffffb3; font-size: 14px; white-space: pre-line; overflow-wrap: anywhere; }
  .quillet-alert img { display: block; max-width: 160px; max-height: 200px; margin: 16px auto 0; border-radius: 4px; }
  .quillet-alert div { display: flex; margin-top: 20px; border-top: 1px solid #34353a; }
  .quillet-alert div.stacked { flex-direction: column; }
  .quillet-alert button {
    flex: 1; min-height: 46px; padding: 8px; border: 0; background: none; color: #fed714; font: inherit; font-size: 16px; cursor: pointer;
  }
  .quillet-alert button + button { border-left: 1px solid #34353a; }
  .quillet-alert .stacked button + button { border-left: 0; border-top: 1px solid #34353a; }
  .quillet-alert button:hover { background: #ffffff0a; }
  .quillet-alert button:active { background: #ffffff1a; }
  .quillet-alert button:focus-visible { outline: 2px solid #fed714; outline-offset: -4px; border-radius: 12px; }
  .quillet-alert.early button:focus-visible { outline: 0; }
  @keyframes quillet-alert { from { opacity: 0; transform: scale(1.06); } }
  @media (prefers-reduced-motion: reduce) { .quillet-alert { animation: none; } }
`;

const waiting: Alert[] = [];
let isOpen = false;

/**
 * Whether the user hasn't touched the page or pressed a key yet. Until then, browsers draw a focus ring as for keyboard
 * users.
 */
let isUntouched = true;
for (const type of ['keydown', 'pointerdown'])
  document.addEventListener(type, () => (isUntouched = false), { capture: true, once: true });

function addStyle() {
  const id = 'quillet-alert-style';
  if (document.getElementById(id)) return;
  const element = document.createElement('style');
  element.id = id;
  element.textContent = style;
  document.head.append(element);
}

function textElement(name: 'h2' | 'p', id: string, text: string) {
  const element = document.createElement(name);
  element.id = id;
  element.textContent = text;
  return element;
}

/**
 * Opens an alert as a modal `dialog` element, which the browser shows above everything else. It keeps the focus inside
 * and restores it afterwards.
 */
function open(alert: Alert) {
  const { title, message, buttons, picture } = alert;
  isOpen = true;
  addStyle();
  const dialog = document.createElement('dialog');
  dialog.className = 'quillet-alert';
  dialog.setAttribute('role', 'alertdialog');
  if (title) {
    dialog.setAttribute('aria-labelledby', 'quillet-alert-title');
    dialog.append(textElement('h2', 'quillet-alert-title', title));
  }
  if (picture) {
    const image = new Image();
    image.src = picture;
    image.alt = '';
    dialog.append(image);
  }
  if (message) {
    dialog.setAttribute('aria-describedby', 'quillet-alert-message');
    dialog.append(textElement('p', 'quillet-alert-message', message));
  }

  // Escape and the Back button press a button for the user only if that decides nothing: the only button, or 取消.
  const harmless = buttons.length === 1 ? buttons[0] : buttons.find(({ text }) => text === '取消');
  const giveUp = () => harmless && answer(harmless);
  const releaseBackKey = backKey.addListener((byEscape) => {
    // The `dialog` element handles the Escape key itself.
    if (!byEscape) giveUp();
    return true;
  });
  const answer = (button: AlertButton) => {
    releaseBackKey();
    dialog.close();
    dialog.remove();
    isOpen = false;
    if (button.isFinal && !wasRead()) return open(alert);
    openNext();
    button.onPress?.();
  };

  const row = document.createElement('div');
  if (buttons.length > 2) row.className = 'stacked';
  for (const button of buttons) {
    const element = document.createElement('button');
    element.type = 'button';
    element.textContent = button.text;
    element.addEventListener('click', () => answer(button));
    row.append(element);
  }
  dialog.append(row);

  dialog.addEventListener('cancel', (event) => {
    event.preventDefault();
    giveUp();
  });
  // Browsers close a dialog on the second Escape, even if the page prevents it.
  dialog.addEventListener('close', () => {
    if (dialog.isConnected) dialog.showModal();
  });

  if (isUntouched) {
    dialog.classList.add('early');
    dialog.addEventListener('keydown', () => dialog.classList.remove('early'), { once: true });
  }

  document.body.append(dialog);
  dialog.showModal();
  startReading();
  // The alert becomes visible in the next frame. In a hidden browser tab, that frame is drawn when the user returns.
  requestAnimationFrame(startReading);
}

function openNext() {
  const next = waiting.shift();
  if (next) open(next);
}

export const alerts: Alerts = {
  show(title, message, buttons = [{ text: '确定' }], picture) {
    waiting.push({ title, message, buttons, picture });
    if (!isOpen) openNext();
  },
};
