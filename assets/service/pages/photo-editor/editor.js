/**
 * Edits one picture for the app around this page. They talk in JSON: the app sends "set-image" when it is
 * asked with "init", and gets the finished picture with "image-data".
 */
const app = window.ReactNativeWebView ?? { postMessage: (text) => parent.postMessage(text, location.origin) };
const send = (type, more) => app.postMessage(JSON.stringify({ type, ...more }));

const find = (name) => document.getElementById(name);
const [canvas, notice, done] = ['picture', 'notice', 'done'].map(find);
const sliders = [...document.querySelectorAll('input')];
const ratios = [['原比例'], ['1 : 1', 1], ['3 : 4', 3 / 4], ['4 : 3', 4 / 3], ['9 : 16', 9 / 16]];

/** Pixels on the longer side of a finished picture. */
const longest = 4000;

let image;
/** Quarters of a turn; whether left and right are changed; the place in `ratios`. */
let shape = { turn: 0, mirror: false, ratio: 0 };

/** The size of the picture as it stands, and of the part that is kept. */
function measure() {
  const scale = Math.min(1, longest / Math.max(image.naturalWidth, image.naturalHeight));
  let [width, height] = [image.naturalWidth * scale, image.naturalHeight * scale];
  if (shape.turn % 2) [width, height] = [height, width];
  const ratio = ratios[shape.ratio][1] ?? width / height;
  const kept = { width: Math.min(width, height * ratio), height: Math.min(height, width / ratio) };
  return { scale, width: Math.round(kept.width), height: Math.round(kept.height) };
}

const tone = (name) => find('tones').querySelector(`[name=${name}]`).value / 100;

/** While a slider moves the browser colours the picture; the finished one is coloured by the same rules. */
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
  // The app shows that it is busy first.
  setTimeout(() => {
    try {
      colour(canvas.getContext('2d'), canvas);
      send('image-data', { data: canvas.toDataURL('image/jpeg', 0.92) });
      // When the app can't take it the page goes on.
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
  // A phone's web view has no origin of its own for the app's messages.
  const isFromApp = window.ReactNativeWebView ? !origin || origin === location.origin : source === parent && origin === location.origin;
  if (!isFromApp || typeof data !== 'string') return;
  const { type, image: address } = JSON.parse(data);
  if (type === 'set-image' && typeof address === 'string') open(address);
}
// Android's web view gives the app's messages to the document alone, everybody else to the window.
for (const place of [window, document]) place.addEventListener('message', hear);
send('init');
