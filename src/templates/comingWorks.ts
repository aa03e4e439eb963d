/**
 * The works that unfinished pictures are to become, and what their authors have decided about them. Editors and
 * publishing forms hand on the id of a work and read it here.
 */
import { SharedRecords, useShared } from '@/models/SharedRecords';
import { uniqueName } from '@/platform/fileNames';

import type { ComingWork } from './draftRecords';

const records = new SharedRecords<ComingWork>();

const get = (id: string) => records.get(id)!;

export const comingWorks = {
  /** Answers the id, which lasts as long as the app runs. Drafts know their work by the name of its publication. */
  begin({ publicationId = uniqueName(), choices = {}, isUnanswered, defaultTags }: Partial<ComingWork> = {}): string {
    const id = uniqueName();
    records.set(id, { publicationId, choices, isUnanswered, defaultTags });
    return id;
  },

  get,
  change: (id: string, changed: Partial<ComingWork>) => records.set(id, { ...get(id), ...changed }),
};

/** What is decided about a work so far. */
export const useChoices = (id: string) => useShared(records, id)!.choices;
