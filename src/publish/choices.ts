/** How the choices for a work begin, and how they go together. */
import type { Media } from '@/api/music';
import type { PublishChoices, PublishItem, PublishVideo, SaveOption, TemplateOption } from '@/templates/draftRecords';

/** What the openers of the publishing screens propose. */
export interface Proposals {
  /** Its size may be unknown, or that of the film before it was turned. */
  video?: Partial<PublishVideo> & { uri: string };
  /** What the picture was made of. Its tags are separated by commas. */
  template?: { publish_tags?: string };
  defaultTags?: string;
  music?: Media | null;
}

const splitTags = (tags = '') => tags.split(',').filter(Boolean);

const upright = { width: 9, height: 16 };

/** Those that a work has from its opener. */
export const proposedChoices = ({ template, defaultTags, music, video }: Proposals) => ({
  tags: withTags(splitTags(template?.publish_tags), splitTags(defaultTags)),
  selectedMusic: music ?? null,
  ...(video && { video: { ...upright, ...video } }),
});

export const firstChoices = (proposals: Proposals): PublishChoices => ({
  isPublic: true,
  saveOption: 1,
  templateOption: 0,
  originalOption: 0,
  shareOption: 0,
  title: '',
  mentions: [],
  selectedLocation: null,
  geolocation: null,
  ...proposedChoices(proposals),
});

type Arrangement = Pick<PublishChoices, 'pictures' | 'leftOut'>;

/** The pictures as they were arranged before, those of new pages last. The editor's come first when there are too many. */
export function arranged(
  finished: PublishItem[],
  { pictures = [], leftOut = [] }: Arrangement,
  most: number,
): PublishItem[] {
  const wanted = finished.filter((_, page) => !leftOut.includes(page));
  // Whoever comes from the editor wants to publish something of it.
  const own = wanted.length > 0 ? wanted : finished;
  let room = most - own.length;
  const known = pictures.flatMap((each) =>
    typeof each === 'number' ? (finished[each] ?? []) : room-- > 0 ? each : [],
  );
  return [...known, ...own.filter((picture) => !known.includes(picture))];
}

export const arrangement = (pictures: PublishItem[], finished: PublishItem[]): Arrangement => ({
  pictures: pictures.map((picture) => (finished.includes(picture) ? finished.indexOf(picture) : picture)),
  leftOut: finished.flatMap((picture, page) => (pictures.includes(picture) ? [] : page)),
});

/** Each tag once. */
export const withTags = (tags: string[], more: string[]) => [...new Set([...tags, ...more])];

/** Also what the sheet offers. */
export const fittingTemplateOptions: Record<SaveOption, TemplateOption[]> = { 0: [0, 1, 2], 1: [0, 1, 2], 2: [0, 3] };

/** A work that isn't published can't share its template, and one that is needs no draft. */
export function withSaveOption(saveOption: SaveOption, templateOption: TemplateOption) {
  const fits = fittingTemplateOptions[saveOption].includes(templateOption);
  return { saveOption, templateOption: fits ? templateOption : 0 } as const;
}

/** In UTF-16 units. */
export const longestTitle = 20;

/** The field may have two lines, the title has one. */
export const typedTitle = (typed: string) => typed.replace(/[\r\n]+(.?)/gs, (_, next: string) => next && ` ${next}`);
