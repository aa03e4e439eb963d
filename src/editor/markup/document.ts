/**
 * A picture made from a template that is written in markup. All of it is plain records: an edit makes a new
 * document, in which what didn't change is the same record as before.
 *
 * Lengths are units of the template's view box; the canvas scales them to the screen as a whole. Angles are
 * degrees, clockwise.
 */
import type { ComponentDefinition, TemplateBody, TemplatePicture } from '@/api/catalogue';
import type { SentenceRecord } from '@/api/sentences';
import type { DominantColors } from '@/services/Images';
import type { MarkupNode } from '@/templates/markup/tree';

export interface MarkupDocument {
  /** What holds for the page: its name, view box, canvas size and colour. */
  template: Omit<TemplateBody, 'components' | 'html'>;
  /**
   * The page, with a tag `component` in a box of its own for each component. Later boxes lie above earlier
   * ones. Those of components that were deleted stay empty.
   */
  layout: MarkupNode[];
  /** By the names that the layout has for them. */
  components: Record<string, PlacedComponent>;
  /** The user's photo, wherever the template shows it. */
  picture?: MarkupPicture;
  /** Shown by every component that has a place for a sentence, and none of its own. */
  sentence?: SentenceRecord;
}

export interface MarkupPicture extends TemplatePicture {
  dominantColors?: DominantColors;
  exif?: Record<string, any>;
}

/** A verse, and whose it is, as that is written below it. */
export interface Verse {
  content?: string;
  author?: string;
}

export type Values = Record<string, any>;

export interface PlacedComponent {
  name: string;
  /** Its drawing, data entries and controls. Shared: what was changed here stands beside it. */
  definition: ComponentDefinition;
  /** Added by somebody, not part of the template. */
  isElement?: boolean;
  /** By data entry, what was written or chosen; the others have the definition's default. */
  values: Values;
  /** The verse that it was given in place of the page's sentence. */
  verse?: Verse;
  /** What a draft says of place, weather and almanac: its picture stays as it was left. */
  seen?: Values;
  /** How far it was dragged from its place in the layout; right and down, wherever it hangs. */
  offset: { x: number; y: number };
  angle: number;
  /** Of the whole, as chosen by "组件大小". */
  scale: number;
  /** By name, what was changed in the texts of its drawing (tags `text`). */
  texts?: Record<string, Values>;
  /** How a picture lies in its frame. */
  crop?: Crop;
  /** What was made of the badges in its drawing. */
  badge?: ComponentDefinition['badge'];
  /** The attributes of its tag in the layout. */
  tag: ComponentTag;
}

/** How far a picture is moved in its frame, in shares of the frame, and how much it is enlarged. */
export interface Crop {
  x: number;
  y: number;
  zoom: number;
}

export interface ComponentTag {
  /** "false": it stays where it is, and can't be turned. */
  draggable?: string;
  /** "false": it can't be deleted. */
  removable?: string;
  /** The corner that it hangs on. */
  align?: string;
  rotate?: string;
  /** Its colour until another is chosen. */
  'default-color'?: string;
  /** The box into which an element's drawing is fitted. */
  width?: string;
  height?: string;
  [attribute: string]: string | undefined;
}

/** What is being edited: a component by its name, or the canvas itself. */
export interface Selection {
  name: string;
  /** One of the texts in the component's drawing. */
  text?: string;
}

export const canvasName = 'canvas';
