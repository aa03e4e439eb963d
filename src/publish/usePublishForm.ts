import { useEffect, useRef, useState } from 'react';

import { useBack, useNavigator } from '@/kit/screenHooks';
import { keyboard } from '@/platform/keyboard';
import { beginningOf } from '@/services/characters';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { askToLeave } from '@/templates/askToLeave';
import { comingWorks, useChoices } from '@/templates/comingWorks';
import type { ComingWork, PublishChoices } from '@/templates/draftRecords';
import { albumDraft, decide as decideOn, decideOnAlbumWork, workingDraft } from '@/templates/drafts';
import { finishedFiles } from '@/templates/finishedFiles';

import { firstChoices, longestTitle, type Proposals, proposedChoices } from './choices';
import { keepChoices, restoreChoices } from './keptChoices';
import { type FinishedPicture, finishedPictures, type Outcome, Publisher, type Work } from './Publisher';
import { tellPublishFailure } from './publishWorks';
import { useMentions } from './useMentions';

export type PublishParams = Proposals &
  FinishedPicture &
  // Of a draft.
  Partial<ComingWork> & {
    /** Opened to publish, not to finish a picture that may also be saved to the album. */
    startFromPublish?: boolean;
    /** Of whoever has the work in hand: an editor, which keeps it with its draft. */
    comingWork?: string;
    /** The pictures are published, or saved where their author wanted them. */
    onFinished?: () => void;
  };

export type PublishForm = ReturnType<typeof usePublishForm>;

/** Without an editor all there is of a work stands in its choices. */
const beginWork = (params: PublishParams) =>
  comingWorks.begin({
    publicationId: params.publicationId,
    isUnanswered: params.isUnanswered,
    choices: params.choices ?? { ...proposedChoices(params), pictures: finishedPictures(params) },
  });

/** The form of a work: what its author has written and chosen, and what can be done with it. */
export function usePublishForm(params: PublishParams) {
  const { hasWorksPhoto, image, startFromPublish = false } = params;
  const navigator = useNavigator();
  const mentions = useMentions();
  const [comingWork] = useState(() => params.comingWork ?? beginWork(params));
  const [publisher] = useState(() => new Publisher(params, comingWork));
  const [proposed, setProposed] = useState(() => firstChoices(params));
  const decided = useChoices(comingWork);
  /** What goes out stays in view, also once the work has arrived and the next one begins. */
  const [posted, setPosted] = useState<PublishChoices>();
  const choices: PublishChoices = posted ?? { ...proposed, ...decided };
  /** Editors keep what is decided with their pictures. Any other work has a draft of its own. */
  const isOfEditor = hasWorksPhoto && params.comingWork !== undefined;
  const [hasDraft, setHasDraft] = useState(params.choices !== undefined);
  /** How much of the pictures has gone out, from 0 to 1. */
  const [sent, setSent] = useState(0);
  const isPosting = posted !== undefined;
  /**
   * The work is on its way, or its author has left it. Set at once: a second press comes before the screen is drawn
   * again, and phones tell of the last text field after the press.
   */
  const isOver = useRef(false);

  useEffect(() => {
    void restoreChoices(startFromPublish).then((kept) => setProposed((first) => ({ ...first, ...kept })));
  }, [startFromPublish]);

  /** What an author decides stays with the picture until its work has arrived. */
  function decide(changed: Partial<PublishChoices>) {
    if (isOver.current) return;
    if (isOfEditor) return decideOn(comingWork, changed);
    decideOnAlbumWork(comingWork, changed);
    setHasDraft(true);
  }

  function close() {
    const pop = () => {
      if (navigator.pop()) isOver.current = true;
    };
    if (!hasDraft || isPosting) return pop();
    if (!params.comingWork) return askToLeave({ comingWork, draft: () => albumDraft(comingWork), close: pop });
    // Whoever opened the form remembers what was decided.
    pop();
    void workingDraft.remove(comingWorks.get(comingWork).publicationId);
  }
  useBack(() => {
    close();
    return true;
  });

  /** Only signed-in people publish, and one work at a time. What was chosen is proposed again, whatever comes of it. */
  function mayPublish(): boolean {
    keyboard.dismiss();
    Siblings.destroy();
    if (isOver.current) return false;
    void keepChoices(choices, startFromPublish);
    if (!User.isLogin) navigator.push('preLogin');
    return User.isLogin;
  }

  /** Covers the form, and gives it back when nothing has come of it. */
  async function publish(work: Omit<Work, 'choices'>, tellFailure: (failure: unknown) => void = tellPublishFailure) {
    isOver.current = true;
    setSent(0);
    const finished = { ...choices, title: beginningOf(choices.title, longestTitle) };
    setPosted(finished);
    const send = () => publisher.publish({ ...work, choices: finished, onProgress: setSent });
    const made = finishedPictures(params).map(({ uri }) => uri);
    const outcome = await finishedFiles.during(made, send).catch(tellFailure);
    if (outcome) return leave(outcome, work.enableNFT);
    isOver.current = false;
    setPosted(undefined);
  }

  function leave({ published, saveOption }: Outcome, enableNFT: boolean) {
    params.onFinished?.();
    if (!published) return navigator.replace('worksPublishDone', { item: image, saveOption });
    const { works } = published;
    // Somebody who didn't wait hears of it all the same.
    if (navigator.componentUnmount) Tools.toast('发布成功');
    if (!hasWorksPhoto) navigator.push('IndexUserHome', { published: works });
    else if (enableNFT) navigator.replace('worksPublishDoneNft', { works });
    else navigator.replace('worksPublishDone', { item: image, saveOption });
    EventEmitter.emit('publish-works', works);
  }

  return {
    comingWork,
    choices,
    decide,
    ...mentions,
    /** Whether nothing will be published. */
    isOnlySaved: (enableNFT: boolean) => publisher.isOnlySaved(choices, enableNFT),
    saveDraft: () => void publisher.saveDraft(),
    mayPublish,
    publish,
    isPosting,
    sent,
    close,
  };
}
