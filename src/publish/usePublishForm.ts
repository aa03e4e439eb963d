import { useEffect, useRef, useState } from 'react';

import { useBack, useClose, useNavigator } from '@/kit/screenHooks';
import { keyboard } from '@/platform/keyboard';
import { beginningOf } from '@/services/characters';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { askToLeave, tellStillPublishing } from '@/templates/askToLeave';
import { comingWorks, useChoices } from '@/templates/comingWorks';
import type { ComingWork, PublishChoices } from '@/templates/draftRecords';
import { albumDraft, decide as decideOn, decideForAll, decideOnAlbumWork, workingDraft } from '@/templates/drafts';
import { finishedFiles } from '@/templates/finishedFiles';

import { closedOptions, firstChoices, longestTitle, type Proposals, proposedChoices } from './choices';
import { keepChoices, restoreChoices } from './keptChoices';
import { resultOf } from './optionSheets';
import { type FinishedPicture, finishedPictures, type Outcome, Publisher, type Work } from './Publisher';
import { mayPublishAgain, tellPublishFailure } from './publishWorks';
import { useMentions } from './useMentions';

export type PublishParams = Proposals &
  FinishedPicture &
  // The record of the work, if it was stored with a draft.
  Partial<ComingWork> & {
    /** Whether the form was opened only to publish, and not to finish a picture that can also be saved to the album. */
    startFromPublish?: boolean;
    /** Whether the option to record the pictures' origin is initially on. */
    makeNFT?: boolean;
    /** The id of the work in `comingWorks`. It is passed by editors, which store the record with their draft. */
    comingWork?: string;
    /** Called when the pictures have been published, or saved as the author has chosen. */
    onFinished?: () => void;
  };

export type PublishForm = ReturnType<typeof usePublishForm>;

/** The works that are being published, by their id in `comingWorks`. Their authors may have left the form. */
const inProgress = new Set<string>();

/**
 * Creates the record of a work that doesn't come from an editor. Its choices then contain everything, even the
 * pictures.
 */
const beginWork = (params: PublishParams) =>
  comingWorks.begin({
    publicationId: params.publicationId,
    isUnanswered: params.isUnanswered,
    savedAt: params.savedAt,
    choices: params.choices ?? { ...proposedChoices(params), pictures: finishedPictures(params) },
  });

/** The state of a publish form: the author's texts and options, and functions to publish or save the work. */
export function usePublishForm(params: PublishParams) {
  const { hasWorksPhoto, image, startFromPublish = false, makeNFT = false } = params;
  const navigator = useNavigator();
  const closeForm = useClose();
  const mentions = useMentions();
  const [comingWork] = useState(() => params.comingWork ?? beginWork(params));
  const [publisher] = useState(() => new Publisher(params, comingWork));
  const [proposed] = useState(() => firstChoices(params));
  /** The options of the last publication, once they have been read. */
  const [kept, setKept] = useState<Partial<PublishChoices>>();
  const decided = useChoices(comingWork);
  /**
   * The options of the work that is being published. They stay visible when the work has arrived and its record is
   * reset for the next work.
   */
  const [posted, setPosted] = useState<PublishChoices>();
  const withDefaults = (made: Partial<PublishChoices>): PublishChoices => ({ ...proposed, ...kept, ...made });
  const choices = posted ?? withDefaults(decided);
  /** Editors store the options with their own drafts. Any other work has a draft of its own. */
  const isOfEditor = hasWorksPhoto && params.comingWork !== undefined;
  const [hasDraft, setHasDraft] = useState(params.choices !== undefined);
  /** The uploaded fraction of the pictures, from 0 to 1. Undefined if they are only saved. */
  const [sent, setSent] = useState<number>();
  const isPosting = posted !== undefined;
  /**
   * Whether the work is being published or the author has closed the form. This is a ref because it must change
   * immediately: a second tap can come before the next render, and phones report the last change of a text field after
   * the tap.
   */
  const isOver = useRef(false);

  useEffect(() => {
    void restoreChoices(startFromPublish).then(setKept);
  }, [startFromPublish]);

  /**
   * Whether the form shows the options for readers, such as privacy. A work that is only saved needs none, and the pro
   * edition publishes everything privately.
   */
  const isForReaders = (shown: PublishChoices) =>
    !globalThis.isAppPro && !publisher.isOnlySaved(shown, shown.enableNFT ?? makeNFT);

  /**
   * Returns the options with which the form keeps the work private or its template unsaved. They are stored with the
   * work once the author has changed or sent it. Other defaults change with each publication.
   */
  const closedBy = (shown: PublishChoices): Partial<PublishChoices> =>
    kept && isForReaders(shown) ? closedOptions(shown, finishedPictures(params)) : {};

  /** Changes options of the work. They are stored with its draft until the work has been published. */
  function decide(changed: Partial<PublishChoices>) {
    if (isOver.current) return;
    const made = { ...comingWorks.get(comingWork).choices, ...changed };
    const all = { ...closedBy(withDefaults(made)), ...made };
    if (isOfEditor) return decideOn(comingWork, all);
    decideOnAlbumWork(comingWork, all);
    setHasDraft(true);
  }

  function close() {
    const pop = () => {
      if (!navigator.pop()) return;
      isOver.current = true;
      if (isPosting && sent !== undefined) tellStillPublishing();
    };
    if (!hasDraft || isPosting) return pop();
    if (!params.comingWork) {
      // The form closes once the draft is stored, when another screen may already cover it.
      const leave = () => {
        isOver.current = true;
        closeForm();
      };
      return askToLeave({ comingWork, draft: () => albumDraft(comingWork), close: leave });
    }
    // The screen that opened the form has the options in its own record, so the form's draft can be deleted.
    pop();
    void workingDraft.remove(comingWorks.get(comingWork).publicationId);
  }
  useBack(() => {
    close();
    return true;
  });

  /**
   * Whether the author can publish now. Only signed-in users can, and only one work at a time. In any case, the options
   * are stored as defaults for the next work.
   */
  function mayPublish(): boolean {
    keyboard.dismiss();
    Siblings.destroy();
    if (isOver.current) return false;
    void keepChoices(choices, startFromPublish);
    if (!User.isLogin) navigator.push('preLogin');
    return User.isLogin;
  }

  /** Publishes the work. An overlay covers the form meanwhile, and is removed if the work couldn't be published. */
  async function publish(work: Omit<Work, 'choices'>, tellFailure: (failure: unknown) => void = tellPublishFailure) {
    if (inProgress.has(comingWork) && !(await mayPublishAgain())) return;
    inProgress.add(comingWork);
    isOver.current = true;
    const finished = { ...choices, title: beginningOf(choices.title, longestTitle) };
    setSent(publisher.isOnlySaved(finished, work.enableNFT) ? undefined : 0);
    setPosted(finished);
    decideForAll(comingWork, closedBy(finished));
    const send = () => publisher.publish({ ...work, choices: finished, onProgress: setSent });
    const made = finishedPictures(params).map(({ uri }) => uri);
    const outcome = await finishedFiles.during(made, send).catch((failure) => {
      if (navigator.isVisible()) return tellFailure(failure);
      if (!navigator.componentUnmount) return tellPublishFailure(failure, '返回发布页面后可以再试');
      // The draft of an editor is already stored.
      if (!isOfEditor) void workingDraft.write(albumDraft(comingWork));
      tellPublishFailure(failure, '下次打开App时可以继续');
    });
    inProgress.delete(comingWork);
    if (outcome) return leave(outcome, work.enableNFT);
    isOver.current = false;
    setPosted(undefined);
  }

  function leave({ published, saveOption }: Outcome, enableNFT: boolean) {
    params.onFinished?.();
    const isVisible = navigator.isVisible();
    if (!isVisible) Tools.toast(resultOf(saveOption));
    if (!published || (hasWorksPhoto && !enableNFT)) navigator.replace('worksPublishDone', { item: image, saveOption });
    else if (hasWorksPhoto) navigator.replace('worksPublishDoneNft', { works: published.works });
    else if (isVisible) navigator.push('IndexUserHome', { published: published.works });
    // Opening the author's page would close the screen that the author has opened in the meantime.
    else closeForm();
    if (published) EventEmitter.emit('publish-works', published.works);
  }

  return {
    comingWork,
    choices,
    isForReaders: isForReaders(choices),
    decide,
    ...mentions,
    /** Whether the work is only saved and not published. */
    isOnlySaved: (enableNFT: boolean) => publisher.isOnlySaved(choices, enableNFT),
    saveDraft: () => void publisher.saveDraft(),
    mayPublish,
    publish,
    isPosting,
    sent,
    close,
  };
}
