/**
 * The works that unfinished pictures will become, with what their authors have chosen for them. Editors and publish
 * forms pass on the id of a work and read its record here.
 */
import { SharedRecords, useShared } from '@/models/SharedRecords';
import { uniqueName } from '@/platform/fileNames';

import type { ComingWork } from './draftRecords';

const records = new SharedRecords<ComingWork>();

const get = (id: string) => records.get(id)!;

const change = (id: string, changed: Partial<ComingWork>) => records.set(id, { ...get(id), ...changed });

/** The ids of publications that are in progress, or have succeeded since the app started. */
const taken = new Set<string>();
/** The ids of publications that are in progress, with the `savedAt` of their pictures. */
const inProgress = new Map<string, number | undefined>();

/**
 * Returns the id for the next work that is made from a draft. It is derived from the previous id, so that all editors
 * that have the draft open, also in other browser tabs, get the same one.
 */
function nextName(name: string): string {
  const [first, count = 0] = name.split('+');
  return `${first}+${Number(count) + 1}`;
}

/** Returns this publication id, or the next one that isn't taken. */
const freeName = (name: string): string => (taken.has(name) ? freeName(nextName(name)) : name);

const named = (name: string) => records.ids().filter((id) => get(id).publicationId === name);

export const comingWorks = {
  /**
   * Creates a record and returns its id, which is valid until the app closes. Drafts refer to their work by the id of
   * its publication.
   */
  begin(work: Partial<ComingWork> = {}): string {
    const { publicationId = uniqueName(), choices = {}, isUnanswered, defaultTags } = work;
    const id = uniqueName();
    const name = freeName(publicationId);
    // If the id has changed, no response is missing: the missing one belongs to the publication with the previous id.
    records.set(id, {
      publicationId: name,
      choices,
      isUnanswered: name === publicationId && isUnanswered,
      defaultTags,
      savedAt: work.publicationId ? work.savedAt : 0,
    });
    return id;
  },

  get,
  change,

  /**
   * While a picture is being published, its other drafts have the next id. For that next id, this returns the
   * publication, whose own id the drafts get back if it fails. For other ids, it returns undefined.
   */
  findInProgress(name?: string): Pick<ComingWork, 'publicationId' | 'savedAt'> | undefined {
    const found = [...inProgress].findLast(([other]) => freeName(other) === name);
    return found && { publicationId: found[0], savedAt: found[1] };
  },

  /**
   * Reserves the id of a publication. All other editors and forms that have the same draft open get the next id,
   * because whatever they publish is another work. Returns that next id.
   */
  takeName({ publicationId: name, savedAt }: ComingWork): string {
    taken.add(name);
    inProgress.set(name, savedAt);
    const next = freeName(name);
    for (const id of named(name)) change(id, { publicationId: next, isUnanswered: false });
    return next;
  },

  /**
   * Called when a publication has failed. The next attempt, from any editor or form with the same draft, uses the same
   * id again. Returns the id that the others had in the meantime.
   */
  giveBackName(name: string, isUnanswered: boolean): string {
    const next = freeName(name);
    comingWorks.forgetName(name);
    // A work whose own publication may have succeeded keeps its id.
    const moved = named(next).filter((id) => !get(id).isUnanswered);
    for (const id of moved) change(id, { publicationId: name, isUnanswered });
    return next;
  },

  /** Called when another browser tab has reserved the id. Drafts can then be opened under this id again. */
  forgetName(name: string): void {
    taken.delete(name);
    inProgress.delete(name);
  },

  /** Called when a publication has succeeded. Returns the id for the next work that is made from the draft. */
  keepName(name: string): string {
    inProgress.delete(name);
    return freeName(name);
  },
};

/** Returns what the author has chosen for a work so far. */
export const useChoices = (id: string) => useShared(records, id)!.choices;
