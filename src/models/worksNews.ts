/** Updates cached works when the push socket reports what others did to them. */
import type { NoticeRecord } from '@/api/notices';

import { Works } from './Works';
import { worksCache } from './worksCache';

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

const onDelete = ({ message }: NoticeRecord) => {
  if (message?.works?.id) worksCache.remove(message.works.id);
};

/** Returns a function that removes the listeners. */
export function followWorksNews(): () => void {
  EventEmitter.addListener('works-like', onNews);
  EventEmitter.addListener('works-comment', onNews);
  EventEmitter.addListener('works-delete', onDelete);
  return () => {
    EventEmitter.removeListener('works-like', onNews);
    EventEmitter.removeListener('works-comment', onNews);
    EventEmitter.removeListener('works-delete', onDelete);
  };
}
