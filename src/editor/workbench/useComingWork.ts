import { useEffect, useRef, useState } from 'react';

import { uniqueName } from '@/platform/fileNames';
import type { Navigator } from '@/services/navigation/Navigator';
import type { ParamsOf } from '@/services/navigation/routes';
import type { ComingWork, KeptDraft, WorkingDraft } from '@/templates/draftRecords';
import { workingDraft } from '@/templates/drafts';

/** What the opener of an editor may say of the work that is to come. */
export interface ComingWorkParams {
  /** Its origin is to be recorded. */
  makeNFT?: boolean;
  /** Of a draft: the name of its work, which may have been on its way to the server. */
  publicationId?: string;
  /** Of a draft: what was decided about its work. */
  choices?: ComingWork['choices'];
  /** Somebody only tries something: nothing is kept of it. */
  isTrial?: boolean;
}

type Finished = Pick<ParamsOf<'worksPublishImages'>, 'image' | 'images' | 'template'>;

/** The work that an editor's pictures are to become: its draft, and the way to its publishing. */
export function useComingWork({ makeNFT, publicationId, choices, isTrial }: ComingWorkParams, navigator: Navigator) {
  /** Publishing changes the name when the work has arrived. */
  const [publication] = useState<ComingWork>(() => ({ id: publicationId ?? uniqueName(), choices: choices ?? {} }));
  /** Of the event for which the editor was opened: the next work is another matter. */
  const [defaultTags] = useState(() => globalThis.defaultWorksPublishTags);
  useEffect(() => void (globalThis.defaultWorksPublishTags = ''), []);
  const isKept = useRef(!isTrial);

  const withWork = (draft: WorkingDraft): WorkingDraft & KeptDraft => ({
    ...draft,
    publicationId: publication.id,
    choices: publication.choices,
  });

  return {
    publication,
    withWork,

    keep(draft: WorkingDraft) {
      if (isKept.current) void workingDraft.write(withWork(draft));
    },

    /** While the screen slides away, a last touch must not write the draft again. */
    stopKeeping: () => void (isKept.current = false),

    publish: (finished: Finished) =>
      navigator.push('worksPublishImages', {
        hasWorksPhoto: true,
        makeNFT,
        ...finished,
        publication,
        defaultTags,
      }),
  };
}
