/**
 * The record of a picture that is made from a markup template. A document consists of plain records and is never
 * mutated: an edit returns a new document, in which every unchanged part is the same object as before.
 *
 * Lengths are in units of the template's view box, which the canvas scales to the screen. Angles are in degrees,
 * clockwise.
 */
import type { ComponentDefinition, TemplateBody, TemplatePicture } from '@/api/catalogue';
import type { SentenceRecord } from '@/api/sentences';
import type { DominantColors } from '@/services/Images';
import type { LeftPage } from '@/templates/draftRecords';
import type { MarkupNode } from '@/templates/markup/tree';

export interface MarkupDocument {
  /** The properties of the page: its name, view box, canvas size and background colour. */
  template: Omit<TemplateBody, 'components' | 'html'>;
  /**
   * The page's markup, in which each component has a `component` tag in a box of its own. Later boxes are drawn on top
   * of earlier ones. When a component is deleted, its box stays in the layout, empty.
   */
  layout: MarkupNode[];
  /** The components, by the names that the layout uses for them. */
  components: Record<string, PlacedComponent>;
  /** The photo that the user has chosen. It appears wherever the template refers to `{image}`. */
  picture?: MarkupPicture;
  /** The page's sentence. Every component with a place for a sentence shows it, unless the component has its own. */
  sentence?: SentenceRecord;
  /** What the user had written on other templates before choosing this one, by template. */
  leftPages?: Record<string, LeftPage>;
}

export interface MarkupPicture extends TemplatePicture {
  dominantColors?: DominantColors;
  exif?: Record<string, any>;
}

/** A verse, and the line that names its author. */
export interface Verse {
  content?: string;
  author?: string;
}

export type Values = Record<string, any>;

export interface PlacedComponent {
  name: string;
  /**
   * The component's markup, data entries and controls. This record is shared and never changed: the other fields of
   * `PlacedComponent` contain what the user has changed.
   */
  definition: ComponentDefinition;
  /** Whether the user added the component. Otherwise it belongs to the template. */
  isElement?: boolean;
  /**
   * The values that the user entered or chose, by data entry. All other data entries have the defaults of the
   * definition.
   */
  values: Values;
  /** The verse that this component shows instead of the page's sentence. */
  verse?: Verse;
  /**
   * In a reopened draft: the place, weather and almanac entry that the picture showed before. They replace the current
   * ones, so that the picture doesn't change.
   */
  seen?: Values;
  /**
   * How far the user has dragged the component from its position in the layout. Positive values mean right and down,
   * whichever corner the component is aligned to.
   */
  offset: { x: number; y: number };
  angle: number;
  /** The factor by which the whole component is enlarged, set with the control 组件大小 (component size). */
  scale: number;
  /** What the user has changed in the texts of the component's drawing (`text` tags), by the name of the text. */
  texts?: Record<string, Values>;
  /** How the user has moved and enlarged the picture within its frame. */
  crop?: Crop;
  /** The colours and contents that the user has chosen for the badges in the component's drawing. */
  badge?: ComponentDefinition['badge'];
  /** The attributes of the component's tag in the layout. */
  tag: ComponentTag;
}

/** The position and zoom of a picture within its frame. `x` and `y` are fractions of the frame's width and height. */
export interface Crop {
  x: number;
  y: number;
  zoom: number;
}

export interface ComponentTag {
  /** "false": the user can neither move nor rotate the component. */
  draggable?: string;
  /** "false": the user can't delete the component. */
  removable?: string;
  /** The corner to which the component is aligned, such as "bottom-right", or "center". */
  align?: string;
  rotate?: string;
  /** The component's colour until the user chooses another one. */
  'default-color'?: string;
  /** The size of the box into which an element's drawing is scaled. */
  width?: string;
  height?: string;
  [attribute: string]: string | undefined;
}

/** What the user has selected: a component, by its name, or the canvas itself. */
export interface Selection {
  name: string;
  /** The name of the selected text, if only a text within the component's drawing is selected. */
  text?: string;
}

export const canvasName = 'canvas';
