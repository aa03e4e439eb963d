import { useEffect, useRef, useState } from 'react';

import { alerts } from '@/platform/alerts';
import type { Navigator } from '@/services/navigation/Navigator';
import type { ParamsOf } from '@/services/navigation/routes';
import { comingWorks } from '@/templates/comingWorks';
import type { ComingWork, KeptDraft, WorkingDraft } from '@/templates/draftRecords';
import { workingDraft } from '@/templates/drafts';
import { finishedFiles } from '@/templates/finishedFiles';

import { isIncomplete } from './takePicture';

/** What the opener of an editor may say of the work that is to come. */
export interface ComingWorkParams extends Partial<ComingWork> {
  /** Its origin is to be recorded. */
  makeNFT?: boolean;
  /** Somebody only tries something: nothing is kept of it. */
  isTrial?: boolean;
}

type Finished = Pick<ParamsOf<'worksPublishImages'>, 'image' | 'images' | 'template'>;

const mayLackPictures = () =>
  new Promise<boolean>((resolve) =>
    alerts.show('有图片找不到了', '它可能已经被删除。如果继续，做好的作品里就没有它', [
      { text: '取消', onPress: () => resolve(false) },
      { text: '继续', onPress: () => resolve(true) },
    ]),
  );

/** The work that an editor's pictures are to become: its draft, and the way to its publishing. */
export function useComingWork({ makeNFT, isTrial, ...params }: ComingWorkParams, navigator: Navigator) {
  /** That of a draft may have been on its way to the server, under the name that the draft knows. */
  const [comingWork] = useState(() =>
    comingWorks.begin({ ...params, defaultTags: params.defaultTags || globalThis.defaultWorksPublishTags }),
  );
  // The next work is no longer for the event.
  useEffect(() => void (globalThis.defaultWorksPublishTags = ''), []);
  const isKept = useRef(!isTrial);
  /** Lets go of the pictures that were made last. */
  const release = useRef(() => {});
  useEffect(() => () => release.current(), []);

  const withWork = (draft: WorkingDraft): WorkingDraft & KeptDraft => ({ ...draft, ...comingWorks.get(comingWork) });

  return {
    comingWork,
    withWork,

    keep(draft: WorkingDraft) {
      if (isKept.current) void workingDraft.write(withWork(draft));
    },

    /** While the screen slides away, a last touch must not write the draft again. */
    stopKeeping: () => void (isKept.current = false),

    /** Answers whether the form has opened. */
    async publish(finished: Finished): Promise<boolean> {
      const { image, images = [] } = finished;
      const pictures = image ? [image] : images;
      if (pictures.some(isIncomplete) && !(await mayLackPictures())) return false;
      release.current();
      release.current = finishedFiles.keep(pictures.map(({ uri }) => uri));
      navigator.push('worksPublishImages', {
        hasWorksPhoto: true,
        makeNFT,
        ...finished,
        comingWork,
        defaultTags: comingWorks.get(comingWork).defaultTags,
      });
      return true;
    },
  };
}
