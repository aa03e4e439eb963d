/**
 * The works that unfinished pictures are to become, and what their authors have decided about them. Editors and
 * publishing forms hand on the id of a work and read it here.
 */
import { SharedRecords, useShared } from '@/models/SharedRecords';
import { uniqueName } from '@/platform/fileNames';

import type { ComingWork } from './draftRecords';

const records = new SharedRecords<ComingWork>();

const get = (id: string) => records.get(id)!;

const change = (id: string, changed: Partial<ComingWork>) => records.set(id, { ...get(id), ...changed });

/** Names of publications that are under way, or have arrived since the app was started. */
const taken = new Set<string>();

/**
 * The name for the next work that is made of a draft. It follows from the name before, so that everyone who has the
 * draft open, in another browser tab too, comes to the same one.
 */
function nextName(name: string): string {
  const [first, count = 0] = name.split('+');
  return `${first}+${Number(count) + 1}`;
}

/** This name, or the next that no publication has. */
const freeName = (name: string): string => (taken.has(name) ? freeName(nextName(name)) : name);

const named = (name: string) => records.ids().filter((id) => get(id).publicationId === name);

export const comingWorks = {
  /** Answers the id, which lasts as long as the app runs. Drafts know their work by the name of its publication. */
  begin({ publicationId = uniqueName(), choices = {}, isUnanswered, defaultTags }: Partial<ComingWork> = {}): string {
    const id = uniqueName();
    const name = freeName(publicationId);
    // An answer is owed to the publication under the former name alone.
    records.set(id, {
      publicationId: name,
      choices,
      isUnanswered: name === publicationId && isUnanswered,
      defaultTags,
    });
    return id;
  },

  get,
  change,
  freeName,

  /**
   * Takes a name for a publication. Every editor and form that has the same draft open goes on with the next name: what
   * is published there meanwhile is another work. Answers that name.
   */
  takeName(name: string): string {
    taken.add(name);
    const next = freeName(name);
    for (const id of named(name)) change(id, { publicationId: next, isUnanswered: false });
    return next;
  },

  /** The publication has failed: a further one, from whichever editor or form, is another try. Answers the name they had. */
  giveBackName(name: string, isUnanswered: boolean): string {
    const next = freeName(name);
    taken.delete(name);
    // A work whose own publication may have arrived keeps its name.
    const moved = named(next).filter((id) => !get(id).isUnanswered);
    for (const id of moved) change(id, { publicationId: name, isUnanswered });
    return next;
  },

  /** Another browser tab has taken the name. Here drafts may be opened under it again. */
  forgetName: (name: string) => void taken.delete(name),
};

/** What is decided about a work so far. */
export const useChoices = (id: string) => useShared(records, id)!.choices;
