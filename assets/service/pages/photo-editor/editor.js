/**
 * Edits a single picture for the app that embeds this page. Both exchange JSON messages: this page sends "init", the
 * app responds with "set-image", and finally the page sends the finished picture as "image-data".
 */
const app = window.ReactNativeWebView ?? { postMessage: (text) => parent.postMessage(text, location.origin) };
const send = (type, more) => app.postMessage(JSON.stringify({ type, ...more }));

const find = (name) => document.getElementById(name);
const [canvas, notice, done] = ['picture', 'notice', 'done'].map(find);
const sliders = [...document.querySelectorAll('input')];
const ratios = [['原比例'], ['1 : 1', 1], ['3 : 4', 3 / 4], ['4 : 3', 4 / 3], ['9 : 16', 9 / 16]];

/** The maximum length of the finished picture's longer side, in pixels. */
const longest = 4000;

let image;
/** `turn`: rotation in steps of 90 degrees. `mirror`: flipped horizontally. `ratio`: an index into `ratios`. */
let shape = { turn: 0, mirror: false, ratio: 0 };

/** Returns the scale of the picture, and the size of the cropped part after rotation. */
function measure() {
  const scale = Math.min(1, longest / Math.max(image.naturalWidth, image.naturalHeight));
  let [width, height] = [image.naturalWidth * scale, image.naturalHeight * scale];
  if (shape.turn % 2) [width, height] = [height, width];
  const ratio = ratios[shape.ratio][1] ?? width / height;
  const kept = { width: Math.min(width, height * ratio), height: Math.min(height, width / ratio) };
  return { scale, width: Math.round(kept.width), height: Math.round(kept.height) };
}

const tone = (name) => find('tones').querySelector(`[name=${name}]`).value / 100;

/**
 * Shows the effect of the sliders with a CSS filter, which is fast enough while dragging. `colour` applies the same
 * formulas to the pixels of the finished picture.
 */
const showTones = () =>
  (canvas.style.filter = `brightness(${tone('brightness')}) contrast(${tone('contrast')}) saturate(${tone('saturation')})`);

function draw() {
  const { scale, width, height } = measure();
  Object.assign(canvas, { width, height });
  const context = canvas.getContext('2d', { willReadFrequently: true });
  context.translate(width / 2, height / 2);
  if (shape.mirror) context.scale(-1, 1);
  context.rotate((shape.turn * Math.PI) / 2);
  context.scale(scale, scale);
  context.drawImage(image, -image.naturalWidth / 2, -image.naturalHeight / 2);
  showTones();
  document.querySelector('[data-edit=ratio]').textContent = ratios[shape.ratio][0];
}

function colour(context, { width, height }) {
  const [brightness, contrast, saturation] = ['brightness', 'contrast', 'saturation'].map(tone);
  if (brightness === 1 && contrast === 1 && saturation === 1) return;
  const pixels = context.getImageData(0, 0, width, height);
  const { data } = pixels;
  const clamp = (value) => Math.min(255, Math.max(0, value));
  for (let at = 0; at < data.length; at += 4) {
    const [red, green, blue] = [0, 1, 2].map((channel) =>
      clamp((clamp(data[at + channel] * brightness) - 127.5) * contrast + 127.5));
    const grey = 0.213 * red + 0.715 * green + 0.072 * blue;
    data[at] = grey + (red - grey) * saturation;
    data[at + 1] = grey + (green - grey) * saturation;
    data[at + 2] = grey + (blue - grey) * saturation;
  }
  context.putImageData(pixels, 0, 0);
}

const edits = {
  turn: () => ({ ...shape, turn: (shape.turn + (shape.mirror ? 3 : 1)) % 4 }),
  mirror: () => ({ ...shape, mirror: !shape.mirror }),
  ratio: () => ({ ...shape, ratio: (shape.ratio + 1) % ratios.length }),
  reset() {
    for (const slider of sliders) slider.value = 100;
    return { turn: 0, mirror: false, ratio: 0 };
  },
};

for (const button of document.querySelectorAll('[data-edit]')) {
  button.onclick = () => {
    if (!image) return;
    shape = edits[button.dataset.edit]();
    draw();
  };
}
find('tones').oninput = showTones;
find('change').onclick = () => send('change-image');

done.onclick = () => {
  send('exporting');
  done.disabled = true;
  // Gives the app time to show its loading indicator.
  setTimeout(() => {
    try {
      colour(canvas.getContext('2d'), canvas);
      send('image-data', { data: canvas.toDataURL('image/jpeg', 0.92) });
      // Redraws the picture without the colour changes: if the app couldn't save it, the user goes on editing.
      draw();
    } catch {
      notice.textContent = '这张图片无法保存，请换一张';
      send('export-failed');
    }
    done.disabled = false;
  }, 50);
};

function open(address) {
  const opened = new Image();
  if (/^https?:/.test(address)) opened.crossOrigin = 'anonymous';
  opened.onload = () => {
    image = opened;
    notice.textContent = '';
    done.disabled = false;
    draw();
    send('editor-ready');
  };
  opened.onerror = () => (notice.textContent = '图片打不开，请换一张');
  opened.src = address;
}

function hear({ data, origin, source }) {
  // In a phone's web view, messages from the app have no origin.
  const isFromApp = window.ReactNativeWebView ? !origin || origin === location.origin : source === parent && origin === location.origin;
  if (!isFromApp || typeof data !== 'string') return;
  const { type, image: address } = JSON.parse(data);
  if (type === 'set-image' && typeof address === 'string') open(address);
}
// Android's web view dispatches the app's messages on the document; iOS and browsers dispatch them on the window.
for (const place of [window, document]) place.addEventListener('message', hear);
send('init');
