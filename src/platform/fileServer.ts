/**
 * Addresses of stored files are answered by a worker between the page and the network
 * (`public/files-worker.js`). A browser that refuses such workers still keeps the files; it just can't
 * show them by their addresses.
 */
const longestWait = 5000;

let started: Promise<void> | undefined;

async function start() {
  const { serviceWorker } = navigator;
  if (!serviceWorker || serviceWorker.controller) return;
  const inCharge = new Promise<void>((resolve) => {
    serviceWorker.addEventListener('controllerchange', () => resolve(), { once: true });
    setTimeout(resolve, longestWait);
  });
  const registration = await serviceWorker.register('/files-worker.js');
  // After a forced reload the worker is there, but this page isn't in its charge.
  registration.active?.postMessage('claim');
  await inCharge;
}

/** Resolves once stored files can be shown. */
export function serveFiles(): Promise<void> {
  return (started ??= start().catch(() => undefined));
}

/**
 * Starts the app: on phones and in most browsers at once, after a forced reload once the files of
 * earlier runs can be shown again.
 */
export function startWithFiles(start: () => void): void {
  const { serviceWorker } = navigator;
  if (!serviceWorker || serviceWorker.controller) {
    start();
    return;
  }
  const ready = serviceWorker.getRegistration().then((earlier) => earlier && serveFiles());
  ready.catch(() => undefined).then(start);
}
