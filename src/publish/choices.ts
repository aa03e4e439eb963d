/** What people decide about a work before they publish it. */
import type { MentionRecord } from '@/models/mentionMarkup';
import type { Media } from '@/api/music';
import type { PickedLocation, SelectorOption } from '@/models/selector';

import type { PublishItem } from './templateInfo';

/** 0: publish; 1: publish, and save the picture to the album; 2: save it to the album, and publish nothing. */
export type SaveOption = 0 | 1 | 2;

/** Who may use what the picture was made of: 0 nobody, 1 everybody, 2 the author. 3: it goes into the draft box. */
export type TemplateOption = 0 | 1 | 2 | 3;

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
}

/** What the openers of the publishing screens propose. */
export interface Proposals {
  /** What the picture was made of. Its tags are separated by commas. */
  template?: { publish_tags?: string };
  defaultTags?: string;
  music?: Media | null;
}

const splitTags = (tags = '') => tags.split(',').filter(Boolean);

export const firstChoices = ({ template, defaultTags, music }: Proposals): PublishChoices => ({
  isPublic: true,
  saveOption: 1,
  templateOption: 0,
  originalOption: 0,
  shareOption: 0,
  tags: withTags(splitTags(template?.publish_tags), splitTags(defaultTags)),
  title: '',
  mentions: [],
  selectedLocation: null,
  geolocation: null,
  selectedMusic: music ?? null,
});

type Arrangement = Pick<PublishChoices, 'pictures' | 'leftOut'>;

/** The pictures as they were arranged before, those of new pages last. The editor's come first when there are too many. */
export function arranged(finished: PublishItem[], { pictures = [], leftOut = [] }: Arrangement, most: number): PublishItem[] {
  const wanted = finished.filter((_, page) => !leftOut.includes(page));
  // Whoever comes from the editor wants to publish something of it.
  const own = wanted.length > 0 ? wanted : finished;
  let room = most - own.length;
  const known = pictures.flatMap((each) => (typeof each === 'number' ? (finished[each] ?? []) : room-- > 0 ? each : []));
  return [...known, ...own.filter((picture) => !known.includes(picture))];
}

export const arrangement = (pictures: PublishItem[], finished: PublishItem[]): Arrangement => ({
  pictures: pictures.map((picture) => (finished.includes(picture) ? finished.indexOf(picture) : picture)),
  leftOut: finished.flatMap((picture, page) => (pictures.includes(picture) ? [] : page)),
});

/** Each tag once. */
export const withTags = (tags: string[], more: string[]) => [...new Set([...tags, ...more])];

const fittingTemplateOptions: Record<SaveOption, TemplateOption[]> = { 0: [0, 1, 2], 1: [0, 1, 2], 2: [0, 3] };

/** A work that isn't published can't share its template, and one that is needs no draft. */
export function withSaveOption(saveOption: SaveOption, templateOption: TemplateOption) {
  const fits = fittingTemplateOptions[saveOption].includes(templateOption);
  return { saveOption, templateOption: fits ? templateOption : 0 } as const;
}
