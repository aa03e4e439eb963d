import { backKey } from './backKey';

const style = `
  .quillet-outside {
    width: 100%; max-width: 430px; height: 100dvh; max-height: none; margin: 0 auto; padding: 0; border: 0; overflow: hidden; background: #191a1d;
  }
  .quillet-outside::backdrop { background: #000; }
  .quillet-outside iframe { display: block; width: 100%; height: 100%; border: 0; }
  .quillet-outside button {
    position: absolute; top: 8px; left: 8px; width: 44px; height: 44px; border: 0; background: none; color: #fffffe; font-size: 26px; cursor: pointer;
  }
`;

interface Options {
  title: string;
  closeLabel: string;
  address: string;
  /** What the page tells the app. */
  onMessage: (message: any) => void;
  /** The close mark was pressed, or the back key. */
  onLeave: () => void;
}

/** In browsers: a page of the server in the place of another company's app, over all of ours. Answers how to take it away. */
export function showOutsidePage({ title, closeLabel, address, onMessage, onLeave }: Options): () => void {
  const dialog = document.createElement('dialog');
  dialog.className = 'quillet-outside';
  dialog.setAttribute('aria-label', title);
  const look = document.createElement('style');
  look.textContent = style;
  const frame = document.createElement('iframe');
  frame.title = title;
  frame.src = address;
  const close = document.createElement('button');
  close.type = 'button';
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
  dialog.append(look, frame, close);
  document.body.append(dialog);
  dialog.showModal();
  return () => {
    releaseBackKey();
    window.removeEventListener('message', hear);
    dialog.remove();
  };
}
