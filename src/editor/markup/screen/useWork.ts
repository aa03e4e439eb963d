import { useEffect, useState } from 'react';

import type { ComponentDefinition, TemplateBody } from '@/api/catalogue';
import type { SentenceRecord } from '@/api/sentences';
import type { Navigator } from '@/services/navigation/Navigator';
import { Tools } from '@/services/Tools';
import type { MarkupDraft } from '@/templates/draftRecords';
import { template0 } from '@/templates/elements/template0';

import { DelayedEdit } from '../../workbench/pendingEdits';
import { takePicture } from '../../workbench/takePicture';
import { type ComingWorkParams, useComingWork } from '../../workbench/useComingWork';
import { useHandOver } from '../../workbench/useHandOver';
import type { MarkupPicture } from '../document';
import { draftOf } from '../draft';
import { startDocument } from '../edits';
import { MarkupBench } from '../MarkupBench';
import { poemTemplateFor } from '../poemTemplates';
import { firstMoment } from './useMoment';

export interface MarkupParams extends ComingWorkParams {
  /** The template of the picture. By default, the photo is shown on a plain canvas. */
  template?: TemplateBody;
  image?: MarkupPicture;
  /** The first of these sentences is written on the picture. */
  sentences?: SentenceRecord[];
  /** Elements that were added in an earlier session. */
  elements?: ComponentDefinition[];
  predefinedElements?: ComponentDefinition[];
  /** From a draft: what the author had written on other templates. */
  leftPages?: MarkupDraft['leftPages'];
  /** Whether to use a template that shows the photo together with a poem. */
  poemMode?: boolean;
  /** For template developers: leaving the editor signs the user out. */
  devMode?: boolean;
}

function openBench({ image, poemMode, sentences, ...params }: MarkupParams): MarkupBench {
  const { elements, predefinedElements, leftPages } = params;
  const template = poemMode ? poemTemplateFor(image) : (params.template ?? template0);
  const isDraft = params.publicationId !== undefined;
  const document = startDocument({
    template,
    elements,
    predefinedElements,
    picture: image,
    sentence: sentences?.[0],
    isDraft,
    leftPages,
  });
  return new MarkupBench(document, firstMoment());
}

/**
 * The time between a change and the saving of the draft, in milliseconds. Changes within this time are saved together.
 */
const draftRest = 300;

/**
 * The unfinished picture of an open editor: saves its draft, and opens the publish screen with the finished picture.
 */
export function useWork(params: MarkupParams, navigator: Navigator) {
  const [bench] = useState(() => openBench(params));
  const { comingWork, withWork, keep, stopKeeping, publish } = useComingWork(params, navigator);
  const draft = () => draftOf(bench.state.document, bench.state.moment);

  const [changed] = useState(() => new DelayedEdit(() => keep(draft()), draftRest, bench.edits));
  useEffect(() => bench.whenChanged(() => changed.set(undefined)), [bench, changed]);

  async function finish() {
    Tools.UMeng.Event('SaveWorks');
    bench.clearSelected();
    bench.removeUnwritten();
    bench.showHints(false);
    const picture = await takePicture(bench).finally(() => bench.showHints(true));
    const template = draft();
    keep(template);
    return publish({
      image: { ...picture, type: 'works-photo', template },
      template: { templateId: bench.state.document.template.templateId },
    });
  }

  const { isSaving, handOver } = useHandOver([bench], finish);

  return {
    bench,
    comingWork,
    isSaving,
    finish: () => (User.isLogin ? void handOver() : navigator.push('preLogin')),
    benches: () => [bench],
    /** Returns the draft for the draft box, with the author's choices for publishing. */
    draft: () => withWork(draft()),
    stopKeeping,
  };
}
