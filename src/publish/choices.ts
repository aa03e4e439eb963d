/** The initial options of a work, and how the options depend on each other. */
import type { Media } from '@/api/music';
import type { PublishChoices, PublishItem, PublishVideo, SaveOption, TemplateOption } from '@/templates/draftRecords';

/** The values that another screen suggests when it opens a publish form. */
export interface Proposals {
  /** The video's size may be unknown, or may be the size before rotation. */
  video?: Partial<PublishVideo> & { uri: string };
  /** The document that the picture was made from. Its tags are separated by commas. */
  template?: { publish_tags?: string };
  defaultTags?: string;
  music?: Media | null;
}

const splitTags = (tags = '') => tags.split(',').filter(Boolean);

const upright = { width: 9, height: 16 };

/** Returns the options that come from the screen that opened the publish form. */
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

/** Returns the options that keep the work private, or the templates of its pictures unsaved. */
export const closedOptions = (
  { isPublic, templateOption }: PublishChoices,
  pictures: PublishItem[],
): Partial<PublishChoices> => ({
  ...(!isPublic && { isPublic }),
  ...(templateOption === 0 && pictures.some(({ template }) => template) && { templateOption }),
});

type Arrangement = Pick<PublishChoices, 'pictures' | 'leftOut'>;

/**
 * Returns the pictures in the order that the author has arranged before, with new pages at the end. If there are too
 * many pictures, those from the album are left out, not those from the editor.
 */
export function arranged(
  finished: PublishItem[],
  { pictures = [], leftOut = [] }: Arrangement,
  most: number,
): PublishItem[] {
  const wanted = finished.filter((_, page) => !leftOut.includes(page));
  // If the author had removed all pages of the editor, they are shown again, because the author has just come from the
  // editor to publish them.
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

/** Combines two lists of tags without duplicates. */
export const withTags = (tags: string[], more: string[]) => [...new Set([...tags, ...more])];

/** The template options that can be combined with each save option. The list of options offers only these. */
export const fittingTemplateOptions: Record<SaveOption, TemplateOption[]> = { 0: [0, 1, 2], 1: [0, 1, 2], 2: [0, 3] };

/**
 * Sets the save option. A work that isn't published can't share its template, and a published work needs no draft, so a
 * template option that no longer fits is reset.
 */
export function withSaveOption(saveOption: SaveOption, templateOption: TemplateOption) {
  const fits = fittingTemplateOptions[saveOption].includes(templateOption);
  return { saveOption, templateOption: fits ? templateOption : 0 } as const;
}

/** The maximum length of a title, in UTF-16 code units. */
export const longestTitle = 20;

/**
 * Replaces line breaks in a typed title with spaces. The text field may wrap to two lines, but a title is a single
 * line.
 */
export const typedTitle = (typed: string) => typed.replace(/[\r\n]+(.?)/gs, (_, next: string) => next && ` ${next}`);
