/** What others do to a work, as the push socket tells it, reaches the views that show the work. */
import type { NoticeRecord } from '@/api/notices';

import { Works } from './Works';
import { worksCache } from './worksCache';

/** The works being fetched again; true when there has been further news since. */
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

/** A work that no view has asked for needs no fetching; new ones are fetched by the lists that take them in. */
const onNews = ({ message }: NoticeRecord) => {
  const id = message?.works?.id;
  if (id && worksCache.get(id)) void fetchAgain(id);
};

const onDelete = ({ message }: NoticeRecord) => {
  if (message?.works?.id) worksCache.remove(message.works.id);
};

/** Answers what ends the listening. */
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
