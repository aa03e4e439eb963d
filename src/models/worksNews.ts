/**
 * Requests works again that views show: when the push socket reports what others did to them, and when somebody has
 * signed in since they were loaded.
 */
import type { NoticeRecord } from '@/api/notices';
import { queue } from '@/platform/promises';

import { Works } from './Works';
import { sharedWorks, worksCache } from './worksCache';

/** The works that are being requested again. The value is true if there has been another event since the request. */
const fetching = new Map<number, boolean>();

async function fetchAgain(id: number): Promise<void> {
  if (fetching.has(id)) {
    fetching.set(id, true);
    return;
  }
  do {
    fetching.set(id, false);
    await Works.updateAndEmitWorks(id).catch(() => undefined);
  } while (fetching.get(id));
  fetching.delete(id);
}

/** Only works in the cache are requested again. Lists that show new works request them themselves. */
const onNews = ({ message }: NoticeRecord) => {
  const id = message?.works?.id;
  if (id && worksCache.get(id)) void fetchAgain(id);
};

/** Limits how many works are requested at once, so that the user's own requests needn't wait for them. */
const queues = Array.from({ length: 4 }, queue);

/** The hearts and follow buttons of a work that was loaded for a guest are empty until it is fetched again. */
function fetchForViewer(id: string): void {
  const isForOthers = () => User.isLogin && worksCache.isForOthers(id);
  if (!isForOthers()) return;
  void queues[Number(id) % queues.length](async () => {
    // Meanwhile the work may have arrived with a list, or have been scrolled out of view.
    if (isForOthers() && sharedWorks.watchedIds().includes(id)) await fetchAgain(Number(id));
  });
}

const onSignIn = () => sharedWorks.watchedIds().forEach(fetchForViewer);

const onDelete = ({ message }: NoticeRecord) => {
  if (message?.works?.id) worksCache.remove(message.works.id);
};

/** Starts to listen to events about works. Returns a function that removes the listeners. */
export function followWorksNews(): () => void {
  EventEmitter.addListener('works-like', onNews);
  EventEmitter.addListener('works-comment', onNews);
  EventEmitter.addListener('works-delete', onDelete);
  EventEmitter.addListener('user-login', onSignIn);
  // Requests may have failed while there was no network connection.
  EventEmitter.addListener('news-missed', onSignIn);
  sharedWorks.onWatch = fetchForViewer;
  return () => {
    EventEmitter.removeListener('works-like', onNews);
    EventEmitter.removeListener('works-comment', onNews);
    EventEmitter.removeListener('works-delete', onDelete);
    EventEmitter.removeListener('user-login', onSignIn);
    EventEmitter.removeListener('news-missed', onSignIn);
    sharedWorks.onWatch = () => undefined;
  };
}
