import { useEffect, useRef, useState } from 'react';

import { useBack, useNavigator } from '@/kit/screenHooks';
import { uniqueName } from '@/platform/fileNames';
import { keyboard } from '@/platform/keyboard';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { askToLeave } from '@/templates/askToLeave';
import type { ComingWork, PublishChoices } from '@/templates/draftRecords';
import { albumDraft, decide as decideOn, decideOnAlbumWork, workingDraft } from '@/templates/drafts';

import { firstChoices, fittingTitle, type Proposals, proposedChoices } from './choices';
import { keepChoices, restoreChoices } from './keptChoices';
import { type FinishedPicture, finishedPictures, type Outcome, Publisher, type Work } from './Publisher';
import { tellPublishFailure } from './publishWorks';
import { useMentions } from './useMentions';

export type PublishParams = Proposals &
  FinishedPicture & {
    /** Opened to publish, not to finish a picture that may also be saved to the album. */
    startFromPublish?: boolean;
    /** Of a draft: the name of its work, and what was decided about it. */
    publicationId?: string;
    choices?: ComingWork['choices'];
  };

export type PublishForm = ReturnType<typeof usePublishForm>;

/** Without an editor all there is of a work stands in its choices. */
const ownWork = (params: PublishParams): ComingWork => ({
  id: params.publicationId ?? uniqueName(),
  choices: params.choices ?? { ...proposedChoices(params), pictures: finishedPictures(params) },
});

/** The form of a work: what its author has written and chosen, and what can be done with it. */
export function usePublishForm(params: PublishParams) {
  const { hasWorksPhoto, image, startFromPublish = false } = params;
  const navigator = useNavigator();
  const mentions = useMentions();
  const [publication] = useState<ComingWork>(() => params.publication ?? ownWork(params));
  const [publisher] = useState(() => new Publisher(params, publication));
  const [choices, setChoices] = useState<PublishChoices>(() => ({ ...firstChoices(params), ...publication.choices }));
  /** Editors keep what is decided with their pictures. Any other work has a draft of its own. */
  const isOfEditor = hasWorksPhoto && params.publication !== undefined;
  const [hasDraft, setHasDraft] = useState(params.choices !== undefined);
  /** How much of the pictures has gone out, from 0 to 1; undefined while nothing is being published. */
  const [sent, setSent] = useState<number>();
  const isPosting = sent !== undefined;
  /** Set before the screen can be drawn again: a second press comes sooner. */
  const isBusy = useRef(false);

  const change = (changed: Partial<PublishChoices>) => setChoices((known) => ({ ...known, ...changed }));
  useEffect(() => {
    void restoreChoices(startFromPublish).then((kept) => change({ ...kept, ...publication.choices }));
  }, [startFromPublish, publication]);

  /** What an author decides stays with the picture until its work has arrived. */
  function decide(changed: Partial<PublishChoices>) {
    change(changed);
    if (isOfEditor) return decideOn(publication, changed);
    decideOnAlbumWork(publication, changed);
    setHasDraft(true);
  }

  function close() {
    const pop = () => navigator.pop();
    if (!hasDraft || isPosting) return pop();
    if (!params.publication) return askToLeave({ publication, draft: () => albumDraft(publication), close: pop });
    // Whoever opened the form remembers what was decided.
    pop();
    void workingDraft.remove(publication.id);
  }
  useBack(() => {
    close();
    return true;
  });

  /** Only signed-in people publish, and one work at a time. What was chosen is proposed again, whatever comes of it. */
  function mayPublish(): boolean {
    keyboard.dismiss();
    Siblings.destroy();
    if (isBusy.current) return false;
    void keepChoices(choices, startFromPublish);
    if (!User.isLogin) navigator.push('preLogin');
    return User.isLogin;
  }

  /** Covers the form, and gives it back when nothing has come of it. */
  async function publish(work: Omit<Work, 'choices'>, tellFailure: (failure: unknown) => void = tellPublishFailure) {
    isBusy.current = true;
    setSent(0);
    const finished = { ...choices, title: fittingTitle(choices.title) };
    const outcome = await publisher.publish({ ...work, choices: finished, onProgress: setSent }).catch(tellFailure);
    if (outcome) return leave(outcome, work.enableNFT);
    isBusy.current = false;
    setSent(undefined);
  }

  function leave({ published, saveOption }: Outcome, enableNFT: boolean) {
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
