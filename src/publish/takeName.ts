/**
 * The service knows a work by the name of its publication: what comes again under that name takes the work's place. A
 * draft that is open several times has one name, so each publication takes it, and the others go on with the next one.
 */
import { tabs } from '@/platform/tabs';
import { jsonStore } from '@/services/jsonStore';
import { comingWorks } from '@/templates/comingWorks';
import { changeDrafts, Draft, workingDraft } from '@/templates/drafts';

/** The names of the latest works that have arrived, for other browser tabs that have their drafts open. */
const key = 'published-names';
const mostNames = 100;

const hasArrived = async (name: string) => (await jsonStore.get<string[]>(key).catch(() => null))?.includes(name);

interface TakenName {
  name: string;
  /** The server owes the answer to an earlier try: the work may be there. */
  isUnanswered: boolean;
  /** Nothing has come of the publication. Whoever publishes the draft now tries the same one again. */
  giveBack(isOwed: boolean): Promise<void>;
  /** The work is there. Nobody else gets its name any more. */
  keep(): void;
}

/** The name under which the work goes out: its own, unless another browser tab has published the same draft under that. */
export async function takeName(comingWork: string): Promise<TakenName> {
  const { publicationId: name, isUnanswered = false } = comingWorks.get(comingWork);
  const next = comingWorks.takeName(name);
  const release = await tabs.hold(`publication ${name}`);
  if (!release || (await hasArrived(name))) {
    // The draft box keeps its name: all tabs share it, and the other tab's publication may still fail.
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
      await changeDrafts(left, known, ({ isUnanswered: isOther }) => !isOther);
    },

    keep() {
      void jsonStore
        .update<string[]>(key, (names) => [name, ...(names ?? [])].slice(0, mostNames))
        .catch(() => undefined);
      void workingDraft.remove(name);
      Draft.changeWork(name, { publicationId: comingWorks.freeName(name), isUnanswered: false }).catch(() => undefined);
    },
  };
}
