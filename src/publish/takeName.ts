/**
 * The service identifies a work by its publication id (here "name"): another request with the same id replaces the
 * work. If a draft is open several times, all copies have the same id. Each publication therefore reserves the id, and
 * the other copies continue with a new one.
 */
import { tabs } from '@/platform/tabs';
import { jsonStore } from '@/services/jsonStore';
import { comingWorks } from '@/templates/comingWorks';
import { changeDrafts, Draft, workingDraft } from '@/templates/drafts';

/**
 * The storage key for the publication ids of the latest published works. Other browser tabs that have the same drafts
 * open read them.
 */
const key = 'published-names';
const mostNames = 100;

const hasArrived = async (name: string) => (await jsonStore.get<string[]>(key).catch(() => null))?.includes(name);

interface TakenName {
  name: string;
  /** Whether the response to an earlier attempt was lost, so the work may already be published. */
  isUnanswered: boolean;
  /**
   * Releases the publication id after a failed attempt. The next attempt to publish the draft uses the same id again.
   */
  giveBack(isOwed: boolean): Promise<void>;
  /** Keeps the publication id for the published work, so that no other work uses it. */
  keep(): void;
}

/**
 * Reserves the publication id for a work. The work gets a new id if another browser tab has published the same draft.
 */
export async function takeName(comingWork: string): Promise<TakenName> {
  const work = comingWorks.get(comingWork);
  const { publicationId: name, isUnanswered = false } = work;
  const next = comingWorks.takeName(work);
  const release = await tabs.hold(`publication ${name}`);
  if (!release || (await hasArrived(name))) {
    // Drafts in the draft box keep the publication id, because all tabs share them, and the other tab's publication may
    // still fail.
    release?.();
    comingWorks.forgetName(name);
    await workingDraft.changeWork(name, { publicationId: next, isUnanswered: false });
    return takeName(comingWork);
  }
  return {
    name,
    isUnanswered,

    async giveBack(isOwed) {
      const known = { publicationId: name, isUnanswered: isOwed };
      const left = comingWorks.giveBackName(name, isOwed);
      comingWorks.change(comingWork, known);
      release();
      await changeDrafts(name, known);
      await workingDraft.changeWork(left, known, ({ isUnanswered: isOther }) => !isOther);
    },

    keep() {
      // If the app is closed between these steps, the next start offers the published picture as unfinished. Publishing
      // it again must replace the work, so the id is noted as published only when the working draft has been deleted.
      // The drafts in the draft box get another id first, because publishing them must not replace the work.
      const next = { publicationId: comingWorks.keepName(name), isUnanswered: false };
      const steps = [Draft.changeWork(name, next).catch(() => undefined), workingDraft.remove(name)];
      const note = () => jsonStore.update<string[]>(key, (names) => [name, ...(names ?? [])].slice(0, mostNames));
      void Promise.all(steps)
        .then(note)
        .catch(() => undefined);
    },
  };
}
