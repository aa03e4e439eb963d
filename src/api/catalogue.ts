/**
 * Templates and component kinds. They are plain JSON and travel as such: from the server, into drafts
 * and published works. No key is required, and keys that nobody here knows survive every copy.
 *
 * Lengths are virtual units: a template is laid out in its view box and scaled to the screen as a whole.
 */
import type { FontRecord } from './fonts';
import type { SentenceRecord } from './sentences';

/** Text with tags and placeholders, which `markup/` draws. */
export type TemplateMarkup = string;

export interface Viewbox {
  width: number;
  height: number;
}

export interface TemplatePicture extends Partial<Viewbox> {
  uri: string;
  /** Its main one is `recommend`. */
  dominantColors?: Partial<Record<string, string>>;
}

/** One template: a canvas, a layout that names places for components, and the components by name. */
export interface TemplateBody {
  name?: string;
  /** "default-template": the canvas takes the shape of the user's picture. */
  type?: 'default-template' | null;
  /** A record with a version is no `TemplateBody` but a picture document of the photo editor. */
  version?: undefined;
  id?: number;
  /** Of the catalogue, when it comes from there. */
  templateId?: number;
  viewbox?: Viewbox;
  /** This side of the view box is measured from what was laid out. */
  autoresize?: 'width' | 'height';
  /** The default template's view box before the user enlarged the canvas. */
  originViewbox?: Viewbox;
  /** What the canvas button offers: size and colour, or the colour alone. */
  adjustCanvas?: boolean | 'backgroundColor' | null;
  adjustWidth?: number;
  adjustHeight?: number;
  backgroundColor?: string;
  canvasBackground?: string;
  /** Colour of elements placed on this template; absent: black or white, whichever is seen on what lies under them. */
  elementDefaultColor?: string;
  disableImage?: boolean;
  ignoreDefaultSentence?: boolean;
  /** Shown once, when a template of this name is opened for the first time. */
  tips?: string;
  defaultImage?: TemplatePicture;
  preview?: string;
  sentence?: SentenceRecord;
  watermarkData?: WatermarkData;
  components?: Record<string, ComponentDefinition>;
  html?: TemplateMarkup;
}

/** How the signature of a draft was left. */
export interface WatermarkData {
  size?: number;
  color?: string;
  position?: ComponentPosition;
  rotateDeg?: ComponentRotation;
  componentScale?: number;
  font?: FontRecord | string;
  opacity?: number;
}

interface ComponentPosition {
  offsetX: number;
  offsetY: number;
  pageX?: number;
  pageY?: number;
  /** The layout has the component where it stands, for all who read it. It hung there, and was dragged so far. */
  home?: { style: string; x: number; y: number };
}

interface ComponentRotation {
  /** Degrees. */
  angle: number;
  lastX?: number;
  lastY?: number;
}

/** What a component does beside being drawn; absent: nothing. */
export type ComponentType =
  | 'text'
  | 'sentence'
  | 'image'
  | 'component-image'
  | 'qr'
  | 'logo'
  | 'watermark'
  | 'avatar'
  | 'location'
  | 'yinzhang'
  | 'custom'
  | 'chineseStyleBadge';

/** A component kind: built in, from the server, or placed in a template. */
export interface ComponentDefinition {
  name?: string;
  type?: ComponentType;
  /** An address, or the name of a picture that ships with the app. */
  preview?: string;
  viewbox?: Viewbox;
  /** From the view box to the size at which the kind is shown; absent: 1. */
  scale?: number;
  /** False: there is no control for the size of the whole. */
  scalable?: boolean;
  /** False: a canvas holds one at most. */
  reusable?: boolean;
  /** The box can be resized by its edges. */
  adjustable?: boolean;
  adjustMode?: boolean;
  /** Shows a line of the almanac; a double tap takes the next one. */
  taboo?: boolean;
  /** Shown once, when a kind of this name is added for the first time. */
  tips?: string;
  ignoreDefaultColor?: boolean;
  defaultFont?: FontRecord;
  location?: boolean;
  data?: Record<string, DataField>;
  fields?: EditorField[];
  html?: TemplateMarkup;

  // What an editor adds to a copy that was placed or saved.
  /** Milliseconds at which it was placed; part of its name. */
  idx?: string;
  addedInDefaultTemplate?: boolean;
  componentScale?: number;
  position?: ComponentPosition;
  rotateDeg?: ComponentRotation;
  subComponentData?: SubComponentData[];
  /** How a picture was moved and enlarged in its frame. */
  crop?: { x: number; y: number; zoom: number };
  /** How the badges in its drawing were left. */
  badge?: { colorStyle?: number; boxWidth?: number; taboo?: { type?: number; content: string } };
  /** The layout has a place for it already. */
  ignoreAppend?: boolean;
  deleted?: boolean;
  isDefault?: boolean;
  /** The corner from which it is placed; absent: top left. */
  align?: 'bottom-left' | 'bottom-right' | 'top-right';
}

/** The values of a text inside a component's drawing. */
interface SubComponentData {
  component: string;
  data: Record<string, unknown>;
  /** Taken whatever the text's name is. */
  forcePredefine?: boolean;
}

type DataFieldType = 'string' | 'int' | 'float' | 'size' | 'color' | 'font' | 'align' | 'image' | 'boolean';

/** One value that a component is drawn from, and what is done to it before it is drawn. */
export interface DataField {
  default?: any;
  type?: DataFieldType;
  /** Commas, full stops and exclamation marks become blanks. */
  noPunctuation?: boolean;
  /** Each clause gets a line of its own. */
  punctuation2Lines?: boolean;
  maxLines?: number;
  /** In characters. */
  maxLength?: number;
  /** Line breaks are drawn as such. */
  nl2br?: boolean;
  /** The markup also reads the pieces between these separators. */
  split?: string;
  /** How far its lines, or columns, may reach together. */
  room?: number;
  /** A colour for words that lie there on a photo that fills the page: black or white, whichever is seen. */
  onPhoto?: { x: number; y: number; width: number; height: number };
  /** Takes the sentence in use, or its author and source. */
  dataType?: 'sentence-content' | 'sentence-source';
  /** The font that the user chose; goes before the kind's own. */
  applyFont?: FontRecord;
  /** The menu closes once it is changed. */
  hideMenuOnUpdate?: boolean;
  /** Somebody has written or chosen it: today's place, weather and sentence don't replace it. */
  isOwn?: boolean;
  /** In a draft: place, weather, almanac or day, as its author saw them last. */
  isSeen?: boolean;
  /** In a draft: what the template has here, as long as `default` is what was shown in its stead. */
  usual?: { shown: any; value: any };
}

export type EditorFieldType =
  | 'text'
  | 'textarea'
  | 'options'
  | 'image'
  | 'font'
  | 'size'
  | 'color'
  | 'align'
  | 'align-space'
  | 'textStyle'
  | 'stroke'
  | 'shape'
  | 'overlay';

/** One control of a component's menu. */
export interface EditorField {
  type: EditorFieldType;
  subType?: 'size' | 'color' | 'list' | 'align' | 'sentence-content' | 'sentence-source';
  /** The data field that it edits. */
  name: string;
  subject?: string;
  default?: any;
  min?: number;
  max?: number;
  sliderStep?: number;
  /** `max` becomes the template's width (height) plus 20. */
  maxWithViewBoxWidth?: boolean;
  maxWithViewBoxHeight?: boolean;
  fullSpan?: boolean;
  colors?: string[];
  /** 0 to 255; present: the colour has a slider for its opacity. */
  opacity?: number;
  opacityMin?: number;
  opacityMax?: number;
  colorType?: 'chinese-styles';
  options?: string[];
  aligns?: { icon: string; align: string }[];
  vertical?: boolean;
  horizontal?: boolean;
  list?: ShapeChoice[];
  supportedFonts?: FontRecord[];
  numeric?: boolean;
  platform?: 'ios' | 'android';
  canChangeColor?: boolean;
  sizes?: { editorSize?: number }[];
}

/** A picture to choose, and how a text lies on it. */
export interface ShapeChoice {
  image: string;
  paddingLeft?: number;
  paddingRight?: number;
  paddingTop?: number;
  paddingBottom?: number;
  vertical?: 'true' | 'false';
  horizontal?: 'true' | 'false';
  index?: number;
  color?: string;
  fontSizeScale?: number;
  /** Two colour fields, separated by a comma, that must not look the same: the second gives way. */
  checkColor?: string;
}

/** An element of the server's catalogue. */
export interface ElementRecord {
  id?: number;
  /** Some names make a component of another kind: a date, a signature, a bubble. */
  name?: string;
  /** Its picture in lists. */
  imageThumb?: string;
  price?: number;
  content?: ComponentDefinition;
}
