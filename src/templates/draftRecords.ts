/** The records that are stored for an unfinished picture and for the work that it will become. */
import type { ComponentDefinition, TemplateBody } from '@/api/catalogue';
import type { Media } from '@/api/music';
import type { MentionRecord } from '@/models/mentionMarkup';
import type { PickedLocation, SelectorOption } from '@/models/selector';
import type { UploadItem } from '@/services/uploads';

declare module '@/services/events' {
  interface AppEvents {
    /** Opens an unfinished picture in its editor. */
    'restore-template-draft': [draft: KeptDraft | null];
  }
}

/** What the user had written in a component. */
export interface LeftText {
  /** The texts by data entry. */
  values: Record<string, string>;
  /** The texts within the component's drawing, by their names. */
  texts: Record<string, { text: string }>;
}

/** What the user had written on a page before replacing its template. */
export interface LeftPage {
  /** The verse that was on the page, and the line that named its author. */
  verse: { content?: string; author?: string };
  /** By component. A component that the user had deleted, or whose text they had emptied, is missing. */
  components: Record<string, LeftText>;
}

/** The working draft of the markup template editor. */
export interface MarkupDraft {
  version?: undefined;
  template: TemplateBody;
  /** The elements that the user has added. */
  elements: ComponentDefinition[];
  /** The elements that the editor was opened with. */
  predefinedElements: ComponentDefinition[];
  /**
   * What the user had written on other templates before choosing this one, by template. It is never published, because
   * the picture doesn't show it.
   */
  leftPages?: Record<string, LeftPage>;
}

/** A page of the photo editor. Only the fields that other parts of the app read are declared here. */
interface PhotoPage {
  width: number;
  height: number;
  components: { type: string; data: { uri?: string; text?: string }; viewbox?: { width: number; height: number } }[];
  defaultImage?: { uri?: string };
  preview?: string;
}

/** The working draft of the photo editor: the page that was visible, and in `pages` all pages if there are several. */
export interface PhotoDraft extends PhotoPage {
  version: 'v2';
  pages?: PhotoPage[];
}

/** The working draft of either editor. `version` tells which editor it belongs to. */
export type WorkingDraft = PhotoDraft | MarkupDraft;

/** A picture to publish: one from the album, or one that an editor has created, with its document or template. */
export interface PublishItem extends Partial<UploadItem> {
  uri: string;
  type?: string;
  template?: WorkingDraft;
  description?: string;
}

export interface PublishVideo extends UploadItem {
  /** The size of the file, in bytes. */
  fileSize?: number;
  /** The first frame of the video. Earlier versions of the app stored a copy of the video itself here. */
  thumb?: string;
}

/** 0: publish the work. 1: publish it and save the picture to the album. 2: only save the picture to the album. */
export type SaveOption = 0 | 1 | 2;

/**
 * Who may reuse the template of a work. 0: nobody. 1: everybody. 2: only the author. 3: the work is saved in the draft
 * box.
 */
export type TemplateOption = 0 | 1 | 2 | 3;

/** What an author enters and chooses for a work before publishing it. */
export interface PublishChoices {
  isPublic: boolean;
  saveOption: SaveOption;
  templateOption: TemplateOption;
  /** Which parts are the author's original work. 0: none. 1: picture and text. 2: the picture. 3: the text. */
  originalOption: 0 | 1 | 2 | 3;
  /** The value 1 prevents other users from downloading and reposting the work. */
  shareOption: 0 | 1;
  tags: string[];
  title: string;
  /** The description, with its mentions as markup. Undefined until the author enters one. */
  description?: string;
  mentions: MentionRecord[];
  selectedLocation: SelectorOption | null;
  geolocation: PickedLocation | null;
  selectedMusic: Media | null;
  /** Whether the provenance of the pictures will be recorded. Undefined until the author decides. */
  enableNFT?: boolean;
  /**
   * The pictures in the author's order. Undefined until the author changes the order. Pictures that the editor creates
   * are represented by the numbers of their pages.
   */
  pictures?: (PublishItem | number)[];
  /** The pages whose pictures the author has removed from the work. A page is included again when it is changed. */
  leftOut?: number[];
  /** The video, if the work contains one instead of pictures. */
  video?: PublishVideo;
}

/** The work that an unfinished picture will become. */
export interface ComingWork {
  /** The id with which the next attempt to publish the work is sent. */
  publicationId: string;
  /** What the author has entered and chosen for the work so far. */
  choices: Partial<PublishChoices>;
  /** The response to an earlier attempt is missing, so the work may have been published. */
  isUnanswered?: boolean;
  /** The tags of the event for which the user started this work, separated by commas. */
  defaultTags?: string;
  /**
   * The time (`create_at`) of the entry in the draft box that the picture was opened from or last saved as. The entry
   * is replaced when the picture is saved there again. 0 if there is none. Undefined in working drafts of earlier
   * versions of the app, which replace an entry with the same publication id.
   */
  savedAt?: number;
}

/** A work with pictures directly from the album, without an editor. Its choices contain everything. */
export interface AlbumDraft {
  version: 'album';
}

/** A draft as it is stored, together with its work. */
export type KeptDraft = (WorkingDraft | AlbumDraft) & Partial<ComingWork>;

/** Separates a stored draft into the picture that was made and the work that it will become. */
export function takeApart<Draft extends KeptDraft>(draft: Draft) {
  const { publicationId, choices, isUnanswered, defaultTags, savedAt, ...made } = draft;
  const work: { [Field in keyof Required<ComingWork>]: ComingWork[Field] | undefined } = {
    publicationId,
    choices,
    isUnanswered,
    defaultTags,
    savedAt,
  };
  return { made, work };
}

/** An entry of the draft box. */
export interface DraftRecord {
  /** Unix time in seconds. It identifies the entry, so it is unique in the draft box. */
  create_at: number;
  preview: string;
  /** A `KeptDraft` as a JSON string. */
  content: string;
  subject: string;
}
