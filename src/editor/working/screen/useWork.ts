import { useEffect, useRef, useState } from 'react';

import type { ComponentDefinition, TemplateBody } from '@/api/catalogue';
import type { SentenceRecord } from '@/api/sentences';
import { uniqueName } from '@/platform/fileNames';
import type { Navigator } from '@/services/navigation/Navigator';
import type { ComingWork, KeptDraft } from '@/templates/draftRecords';
import { workingDraft } from '@/templates/drafts';
import { template0 } from '@/templates/elements/template0';

import { takePicture } from '../../workbench/takePicture';
import { useHandOver } from '../../workbench/useHandOver';
import type { WorkingPicture } from '../document';
import { draftOf } from '../draft';
import { startDocument } from '../edits';
import { poemTemplateFor } from '../poemTemplates';
import { WorkingBench } from '../WorkingBench';
import { firstMoment } from './useMoment';

export interface WorkingParams {
  /** Without one the picture stands on a plain canvas. */
  template?: TemplateBody;
  image?: WorkingPicture;
  /** The first one is written on the picture. */
  sentences?: SentenceRecord[];
  /** What an earlier editing has added. */
  elements?: ComponentDefinition[];
  predefinedElements?: ComponentDefinition[];
  /** A photo becomes a page with a poem. */
  poemMode?: boolean;
  /** The work's origin is to be recorded. */
  makeNFT?: boolean;
  /** For whoever tries templates: leaving the editor signs out. */
  devMode?: boolean;
  /** Of a draft: the name of its work, and what was decided about it. */
  publicationId?: string;
  choices?: ComingWork['choices'];
}

function openBench({ image, poemMode, sentences, elements, predefinedElements, ...params }: WorkingParams): WorkingBench {
  const template = poemMode ? poemTemplateFor(image) : (params.template ?? template0);
  const isDraft = params.publicationId !== undefined;
  const document = startDocument({ template, elements, predefinedElements, picture: image, sentence: sentences?.[0], isDraft });
  return new WorkingBench(document, firstMoment());
}

/** From a change to its writing: others that follow at once are written with it. */
const draftRest = 300;

/** The picture in the making, with its draft, and the step from here to publishing. */
export function useWork(params: WorkingParams, navigator: Navigator) {
  const [bench] = useState(() => openBench(params));
  /** Publishing changes the name when the work has arrived. */
  const [publication] = useState<ComingWork>(() => ({ id: params.publicationId ?? uniqueName(), choices: params.choices ?? {} }));

  const draft = (): KeptDraft => ({
    ...draftOf(bench.state.document, bench.state.moment),
    publicationId: publication.id,
    choices: publication.choices,
  });

  const rest = useRef<ReturnType<typeof setTimeout>>(undefined);
  const isKept = useRef(true);
  // A failure leaves the draft before.
  const keepDraft = () => (isKept.current ? workingDraft.write(draft()).catch(() => undefined) : undefined);
  useEffect(() => {
    isKept.current = true;
    return bench.whenChanged(() => {
      clearTimeout(rest.current);
      rest.current = setTimeout(keepDraft, draftRest);
    });
    // eslint-disable-next-line react-hooks/exhaustive-deps -- all that it reads stays the same
  }, [bench]);

  async function publish() {
    bench.clearSelected();
    bench.removeUnwritten();
    const picture = await takePicture(bench);
    const template = draft();
    await keepDraft();
    navigator.push('worksPublishImages', {
      hasWorksPhoto: true,
      makeNFT: params.makeNFT,
      image: { ...picture, type: 'works-photo', template },
      publication,
      template: { templateId: bench.state.document.template.templateId },
      defaultTags: globalThis.defaultWorksPublishTags,
    });
  }

  const { isSaving, handOver } = useHandOver(bench, publish);

  return {
    bench,
    isSaving,
    finish: () => (User.isLogin ? void handOver() : navigator.push('preLogin')),
    benches: () => [bench],
    draft,
    /** While the screen slides away, a last touch must not write the draft again. */
    stopKeeping() {
      isKept.current = false;
      clearTimeout(rest.current);
    },
  };
}
