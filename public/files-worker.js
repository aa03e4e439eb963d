/**
 * A service worker that serves the app's local files from the browser's database (IndexedDB), so that pictures, videos
 * and fonts can refer to them by URL. `src/platform/fileStore.web.ts` writes the files.
 */
const folder = '/local-files/';

self.addEventListener('install', (event) => {
  self.skipWaiting();
  // In browsers with the static routing API, all other requests go to the network without starting this worker.
  event.addRoutes?.([
    { condition: { urlPattern: `${folder}*` }, source: 'fetch-event' },
    { condition: { urlPattern: new URLPattern({}) }, source: 'network' },
  ]);
});

self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()));

self.addEventListener('message', (event) => {
  if (event.data === 'claim') event.waitUntil(self.clients.claim());
});

self.addEventListener('fetch', (event) => {
  const { origin, pathname, search } = new URL(event.request.url);
  if (origin === self.location.origin && pathname.startsWith(folder)) {
    event.respondWith(answer(event.request, pathname, search));
  }
});

async function answer(request, pathname, search) {
  const stored = await read(decodeURIComponent(pathname)).catch(() => undefined);
  if (!stored) return new Response('No such file', { status: 404 });
  // In private windows, Safari can't store blobs in IndexedDB, so files are stored there as bytes and a media type.
  const whole = stored instanceof Blob ? stored : new Blob([stored.bytes], { type: stored.type });
  const file = await copyOf(whole, pathname, search);

  const headers = {
    'Content-Type': file.type || 'application/octet-stream',
    'Accept-Ranges': 'bytes',
    'Cache-Control': 'no-cache',
    // A file from another user that is opened as a page must not run scripts with the rights of this app.
    'Content-Security-Policy': 'sandbox',
  };
  const range = /^bytes=(\d*)-(\d*)$/.exec(request.headers.get('Range') ?? '');
  if (!range || (!range[1] && !range[2])) return new Response(file, { headers });

  const { size } = file;
  const start = range[1] ? Number(range[1]) : Math.max(0, size - Number(range[2]));
  const end = range[1] && range[2] ? Math.min(Number(range[2]), size - 1) : size - 1;
  if (start > end) return new Response(null, { status: 416, headers: { 'Content-Range': `bytes */${size}` } });
  return new Response(file.slice(start, end + 1, file.type), {
    status: 206,
    headers: { ...headers, 'Content-Range': `bytes ${start}-${end}/${size}` },
  });
}

/**
 * The minimum size of a picture file that is scaled down, in bytes. Smaller files are served unchanged, because a copy
 * would save too little.
 */
const largeFile = 1e6;
const mostCopies = 40;
const copies = new Map();

/**
 * Returns a scaled copy of a picture if the query of its URL requests one. The syntax is the image host's: the copy
 * covers the given width and height.
 */
function copyOf(file, pathname, search) {
  const size = /m_mfit,w_(\d+),h_(\d+)/.exec(decodeURIComponent(search));
  if (!size || file.size < largeFile || !/^image\/(jpeg|png|webp)$/.test(file.type)) return file;
  const key = `${pathname}${search} ${file.size}`;
  const copy = copies.get(key) ?? shrink(file, Number(size[1]), Number(size[2])).catch(() => file);
  copies.delete(key);
  copies.set(key, copy);
  if (copies.size > mostCopies) copies.delete(copies.keys().next().value);
  return copy;
}

async function shrink(file, width, height) {
  const picture = await createImageBitmap(file);
  const scale = Math.max(width / picture.width, height / picture.height);
  if (scale > 0.7) return file;
  const canvas = new OffscreenCanvas(Math.ceil(picture.width * scale), Math.ceil(picture.height * scale));
  const context = canvas.getContext('2d');
  context.imageSmoothingQuality = 'high';
  context.drawImage(picture, 0, 0, canvas.width, canvas.height);
  picture.close();
  return canvas.convertToBlob({ type: file.type === 'image/jpeg' ? 'image/jpeg' : 'image/webp', quality: 0.95 });
}

let opened;

function open() {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open('quillet');
    // The page creates the database. If the database doesn't exist yet, there are no files, and the worker must not
    // create an empty one.
    request.onupgradeneeded = () => request.transaction.abort();
    request.onerror = () => reject(request.error);
    request.onsuccess = () => {
      const database = request.result;
      const forget = () => (opened = undefined);
      database.onclose = forget;
      database.onversionchange = () => {
        database.close();
        forget();
      };
      resolve(database);
    };
  });
}

async function read(path) {
  opened ??= open();
  const database = await opened.catch((failure) => {
    opened = undefined;
    throw failure;
  });
  return new Promise((resolve, reject) => {
    const request = database.transaction('files').objectStore('files').get(path);
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}
