import type { DraftRecord, KeptDraft, LegacyDraft } from './records';

/** How the draft box shows a draft of the markup template editor. */
export function draftEntry(draft: LegacyDraft & Pick<KeptDraft, 'publicationId' | 'choices'>): DraftRecord {
  const { preview, defaultImage, components } = draft.template;
  return {
    create_at: Math.floor(Date.now() / 1000),
    preview: preview || defaultImage?.uri || '',
    content: JSON.stringify(draft),
    subject: components?.sentence?.data?.sentenceContent?.default || '无内容',
  };
}
