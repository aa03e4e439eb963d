/** What is kept of a picture that somebody is making, and of the work that it is to become. */
import type { ComponentDefinition, TemplateBody } from '@/api/catalogue';
// eslint-disable-next-line import/no-restricted-paths -- until drafts know no editor
import type { DraftDocument } from '@/editor/photo/document/types';
// eslint-disable-next-line import/no-restricted-paths
import type { PublishChoices } from '@/publish/choices';

/** The working draft of the markup template editor. */
export interface LegacyDraft {
  version?: undefined;
  template: TemplateBody;
  /** Added by the user. */
  elements: ComponentDefinition[];
  /** Those that the editor was opened with. */
  predefinedElements: ComponentDefinition[];
}

/** What either editor leaves behind; `version` tells them apart. */
export type WorkingDraft = DraftDocument | LegacyDraft;

/** The work that a picture is to become. */
export interface ComingWork {
  /** The name that the next try to publish it goes under. */
  id: string;
  /** What its author has written and chosen for it so far. */
  choices: Partial<PublishChoices>;
}

/** In the store a draft has with it the name of its work, and what was decided about that. */
export type KeptDraft = WorkingDraft & { publicationId?: string; choices?: ComingWork['choices'] };

/** An entry of the draft box. */
export interface DraftRecord {
  /** Unix seconds; no two entries have the same. */
  create_at: number;
  preview: string;
  /** A draft of either editor, as JSON text. */
  content: string;
  subject: string;
}
