/** What is kept of a picture that somebody is making, and of the work that it is to become. */
import type { ComponentDefinition, TemplateBody } from '@/api/catalogue';
import type { Media } from '@/api/music';
import type { MentionRecord } from '@/models/mentionMarkup';
import type { PickedLocation, SelectorOption } from '@/models/selector';
import type { UploadItem } from '@/services/uploads';

declare module '@/services/events' {
  interface AppEvents {
    /** An unfinished picture is to be opened in its editor. */
    'restore-template-draft': [draft: KeptDraft | null];
  }
}

/** The working draft of the markup template editor. */
export interface MarkupDraft {
  version?: undefined;
  template: TemplateBody;
  /** Added by the user. */
  elements: ComponentDefinition[];
  /** Those that the editor was opened with. */
  predefinedElements: ComponentDefinition[];
}

/** A page of the photo editor, which alone knows all that its components have. */
interface PhotoPage {
  width: number;
  height: number;
  components: { type: string; data: { uri?: string; text?: string }; viewbox?: { width: number; height: number } }[];
  defaultImage?: { uri?: string };
  preview?: string;
}

/** The working draft of the photo editor: the page that was on show, and all of them when there are several. */
export interface PhotoDraft extends PhotoPage {
  version: 'v2';
  pages?: PhotoPage[];
}

/** What either editor leaves behind; `version` tells them apart. */
export type WorkingDraft = PhotoDraft | MarkupDraft;

/** A picture to publish: one of the album, or one that an editor has made, with what it was made of. */
export interface PublishItem extends Partial<UploadItem> {
  uri: string;
  type?: string;
  template?: WorkingDraft;
  description?: string;
}

export interface PublishVideo extends UploadItem {
  /** In bytes. */
  fileSize?: number;
  /** The picture that it begins with. Earlier apps kept a copy of the video itself here. */
  thumb?: string;
}

/** 0: publish; 1: publish, and save the picture to the album; 2: save it to the album, and publish nothing. */
export type SaveOption = 0 | 1 | 2;

/** Who may use what the picture was made of: 0 nobody, 1 everybody, 2 the author. 3: it goes into the draft box. */
export type TemplateOption = 0 | 1 | 2 | 3;

/** What an author writes and chooses for a work before it is published. */
export interface PublishChoices {
  isPublic: boolean;
  saveOption: SaveOption;
  templateOption: TemplateOption;
  /** What is the author's own: 1 picture and text, 2 the picture, 3 the text, 0 nothing. */
  originalOption: 0 | 1 | 2 | 3;
  /** 1: others may neither download nor repost the work. */
  shareOption: 0 | 1;
  tags: string[];
  title: string;
  /** With its mentions in markup; absent until somebody writes. */
  description?: string;
  mentions: MentionRecord[];
  selectedLocation: SelectorOption | null;
  geolocation: PickedLocation | null;
  selectedMusic: Media | null;
  /** The pictures' origin is to be recorded; absent until somebody decides. */
  enableNFT?: boolean;
  /** The pictures in their order; absent until somebody changes it. Those of the editor, which makes them anew, by their pages. */
  pictures?: (PublishItem | number)[];
  /** Pages of the editor whose pictures were taken out, until they are changed. */
  leftOut?: number[];
  /** In place of pictures. */
  video?: PublishVideo;
}

/** The work that a picture is to become. */
export interface ComingWork {
  /** The name that the next try to publish it goes under. */
  publicationId: string;
  /** What its author has written and chosen for it so far. */
  choices: Partial<PublishChoices>;
  /** The server owes the answer to an earlier try: the work may be there. */
  isUnanswered?: boolean;
  /** Those of the event that it was begun for, separated by commas. */
  defaultTags?: string;
}

/** A work straight from the album, which no editor has in hand: all there is of it stands in its choices. */
export interface AlbumDraft {
  version: 'album';
}

/** In the store a draft has its work with it. */
export type KeptDraft = (WorkingDraft | AlbumDraft) & Partial<ComingWork>;

/** What was made, and the work that it is to become. */
export function takeApart<Draft extends KeptDraft>(draft: Draft) {
  const { publicationId, choices, isUnanswered, defaultTags, ...made } = draft;
  const work: { [Field in keyof Required<ComingWork>]: ComingWork[Field] | undefined } = {
    publicationId,
    choices,
    isUnanswered,
    defaultTags,
  };
  return { made, work };
}

/** An entry of the draft box. */
export interface DraftRecord {
  /** Unix seconds; no two entries have the same. */
  create_at: number;
  preview: string;
  /** A `KeptDraft`, as JSON text. */
  content: string;
  subject: string;
}
