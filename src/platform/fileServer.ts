/**
 * How long to wait for the service worker that serves the browser's stored files to the page
 * (`public/files-worker.js`), in milliseconds. Browsers that don't allow service workers still store the files, but
 * can't show them by their addresses.
 */
const longestWait = 5000;

let started: Promise<void> | undefined;

async function start() {
  const { serviceWorker } = navigator;
  if (!serviceWorker || serviceWorker.controller) return;
  await new Promise<void>((resolve) => {
    serviceWorker.addEventListener('controllerchange', () => resolve(), { once: true });
    setTimeout(resolve, longestWait);
    serviceWorker.register('/files-worker.js').then(
      // After a forced reload the service worker is running, but doesn't control this page yet.
      ({ active }) => active?.postMessage('claim'),
      () => {
        // The network can be the cause, so the next call tries again.
        started = undefined;
        resolve();
      },
    );
  });
}

/** Resolves when the service worker can serve stored files to the page. */
export function serveFiles(): Promise<void> {
  return (started ??= start().catch(() => undefined));
}

/**
 * Starts the app: immediately on phones and usually in browsers. After a forced reload of the page, it first waits
 * until the service worker can serve the files of earlier sessions.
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
