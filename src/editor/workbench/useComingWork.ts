import { useEffect, useRef, useState } from 'react';

import { alerts } from '@/platform/alerts';
import type { Navigator } from '@/services/navigation/Navigator';
import type { ParamsOf } from '@/services/navigation/routes';
import { comingWorks } from '@/templates/comingWorks';
import type { ComingWork, KeptDraft, WorkingDraft } from '@/templates/draftRecords';
import { workingDraft } from '@/templates/drafts';
import { finishedFiles } from '@/templates/finishedFiles';

import { isIncomplete } from './takePicture';

/** What the screen that opens an editor can specify about the work that will be published. */
export interface ComingWorkParams extends Partial<ComingWork> {
  /** Whether the origin of the work is registered when it is published (作品存证). */
  makeNFT?: boolean;
  /** Whether the user only tries the editor. Then no draft is saved. */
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

/** Manages the work that an editor's pictures will become: saves its draft and opens the publish screen. */
export function useComingWork({ makeNFT, isTrial, ...params }: ComingWorkParams, navigator: Navigator) {
  /**
   * A draft stores the id of its publication, because an earlier attempt to publish it may have reached the service.
   */
  const [comingWork] = useState(() =>
    comingWorks.begin({ ...params, defaultTags: params.defaultTags || globalThis.defaultWorksPublishTags }),
  );
  // The event's tag applies only to this work, not to the next one.
  useEffect(() => void (globalThis.defaultWorksPublishTags = ''), []);
  const isKept = useRef(!isTrial);
  /** Lets the files of the previously finished pictures be deleted. */
  const release = useRef(() => {});
  useEffect(() => () => release.current(), []);

  const withWork = (draft: WorkingDraft): WorkingDraft & KeptDraft => ({ ...draft, ...comingWorks.get(comingWork) });

  return {
    comingWork,
    withWork,

    keep(draft: WorkingDraft) {
      if (isKept.current) void workingDraft.write(withWork(draft));
    },

    /** While the editor slides away, a last touch must not save the draft again. */
    stopKeeping: () => void (isKept.current = false),

    /** Opens the publish screen. Resolves with false if the user cancels because pictures are missing. */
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
