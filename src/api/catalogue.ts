/**
 * Templates and elements. They are plain JSON, sent by the server and stored in drafts and published works. Every key
 * is optional, and unknown keys must survive every copy.
 *
 * Lengths are in units of the template's view box, which is scaled to the screen as a whole.
 */
import type { FontRecord } from './fonts';
import type { LocationRecord } from './places';
import type { SentenceRecord } from './sentences';

/** Markup with tags and placeholders, which `templates/markup` renders. */
export type TemplateMarkup = string;

export interface Viewbox {
  width: number;
  height: number;
}

export interface TemplatePicture extends Partial<Viewbox> {
  uri: string;
  /** The photo's main colours by name. The most important one is `recommend`. */
  dominantColors?: Partial<Record<string, string>>;
}

/** A template: its canvas, a layout with a slot for each component, and the component definitions by name. */
export interface TemplateBody {
  name?: string;
  /** "default-template" is the template whose canvas gets the proportions of the user's photo. */
  type?: 'default-template' | null;
  /** Records with a version aren't a `TemplateBody` but a document of the photo editor. */
  version?: undefined;
  id?: number;
  /** The id of the template in the catalogue, if the template comes from there. */
  templateId?: number;
  viewbox?: Viewbox;
  /** The side of the view box whose length is measured after the layout instead of being fixed. */
  autoresize?: 'width' | 'height';
  /** The view box of the default template before the user enlarged the canvas. */
  originViewbox?: Viewbox;
  /** What the canvas button lets the user change: size and colour, or only the colour. */
  adjustCanvas?: boolean | 'backgroundColor' | null;
  adjustWidth?: number;
  adjustHeight?: number;
  backgroundColor?: string;
  canvasBackground?: string;
  /** The colour of elements that the user adds. By default black or white, whichever contrasts with the background. */
  elementDefaultColor?: string;
  disableImage?: boolean;
  ignoreDefaultSentence?: boolean;
  /** A hint that is shown once, when a template of this name is opened for the first time. */
  tips?: string;
  defaultImage?: TemplatePicture;
  preview?: string;
  sentence?: SentenceRecord;
  watermarkData?: WatermarkData;
  components?: Record<string, ComponentDefinition>;
  html?: TemplateMarkup;
}

/** Position and style of the signature in a draft. */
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
  /**
   * The component's original `style` in the layout, and the offset by which the user dragged it. The layout in a draft
   * has the final position instead, so that every version of the app shows it correctly.
   */
  home?: { style: string; x: number; y: number };
}

interface ComponentRotation {
  /** The rotation of the component in degrees. */
  angle: number;
  lastX?: number;
  lastY?: number;
}

/** The behaviour of a component in the editor. Components without a type are only rendered. */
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

/** A component: a built-in element, one from the server, or one that was added to a template. */
export interface ComponentDefinition {
  name?: string;
  type?: ComponentType;
  /** The preview picture: a URL, or the name of a picture that is bundled with the app. */
  preview?: string;
  viewbox?: Viewbox;
  /** The factor from the view box to the size on the canvas. The default is 1. */
  scale?: number;
  /** Whether the menu has a control for the component's size. False hides the control. */
  scalable?: boolean;
  /** Whether a canvas can contain several copies of the component. False allows only one. */
  reusable?: boolean;
  /** Whether the user can resize the component's box by dragging its edges. */
  adjustable?: boolean;
  adjustMode?: boolean;
  /** Whether the component shows a line of the almanac, which a double tap replaces with the next line. */
  taboo?: boolean;
  /** A hint that is shown once, when an element of this name is added for the first time. */
  tips?: string;
  ignoreDefaultColor?: boolean;
  defaultFont?: FontRecord;
  location?: boolean;
  data?: Record<string, DataField>;
  fields?: EditorField[];
  html?: TemplateMarkup;

  // The fields below are only set on copies that an editor has added to a document or stored.
  /** The time at which the component was added, in milliseconds. It is part of the component's name. */
  idx?: string;
  addedInDefaultTemplate?: boolean;
  componentScale?: number;
  position?: ComponentPosition;
  rotateDeg?: ComponentRotation;
  subComponentData?: SubComponentData[];
  /** How the user moved and enlarged a picture within its frame. */
  crop?: { x: number; y: number; zoom: number };
  /** The state of the badges in the component's drawing. */
  badge?: {
    colorStyle?: number;
    boxWidth?: number;
    taboo?: { type?: number; content: string };
    /** Only in drafts: the day in milliseconds and the place that the badges showed when the author last saw them. */
    seen?: { day: number; place?: Partial<LocationRecord> };
  };
  /** True if the layout already has a slot for this component, so that none is added to it. */
  ignoreAppend?: boolean;
  deleted?: boolean;
  isDefault?: boolean;
  /** The corner of the canvas from which the position is measured. The default is the top left one. */
  align?: 'bottom-left' | 'bottom-right' | 'top-right';
}

/** The changed values of a text within a component's drawing. */
interface SubComponentData {
  component: string;
  data: Record<string, unknown>;
  /** Whether the values also apply to a text with another name. */
  forcePredefine?: boolean;
}

type DataFieldType = 'string' | 'int' | 'float' | 'size' | 'color' | 'font' | 'align' | 'image' | 'boolean';

/** A value that a component's markup uses, and how it is processed first. */
export interface DataField {
  default?: any;
  type?: DataFieldType;
  /** Whether commas, full stops and exclamation marks in the value are replaced with spaces. */
  noPunctuation?: boolean;
  /** Whether each clause of the value is put on its own line. */
  punctuation2Lines?: boolean;
  maxLines?: number;
  /** The maximum length of the value, in characters. */
  maxLength?: number;
  /** Whether line breaks in the value are rendered as line breaks. */
  nl2br?: boolean;
  /** The separators at which the value is split. The markup can use the parts as `{key[0]}`. */
  split?: string;
  /** The maximum size of all lines together, or of all columns in vertical text. */
  room?: number;
  /** Instead of `room`: how many lines of the usual size there is space for. Two Latin letters count as one character. */
  lines?: number;
  /**
   * The position of a text that lies on a photo filling the page. The text becomes black or white, whichever contrasts
   * with that part of the photo.
   */
  onPhoto?: { x: number; y: number; width: number; height: number };
  /** Which part of the current sentence the value is filled with: its text, or its author and source. */
  dataType?: 'sentence-content' | 'sentence-source';
  /** The font that the user chose for this text. It takes precedence over the component's own font. */
  applyFont?: FontRecord;
  /** Whether the menu closes after a change of this value. */
  hideMenuOnUpdate?: boolean;
  /** True if the user entered this value, so that today's place, weather or sentence doesn't replace it. */
  isOwn?: boolean;
  /** Only in drafts: true if the value is the place, weather, almanac entry or day that the author saw last. */
  isSeen?: boolean;
  /**
   * Only in drafts: true if the template has no such data entry. It stores a value to which the markup refers directly,
   * such as `{date1}`.
   */
  isAdded?: boolean;
  /** In drafts: the template's original value, which is valid as long as `default` is still `shown`. */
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

/** A control in a component's menu. */
export interface EditorField {
  type: EditorFieldType;
  subType?: 'size' | 'color' | 'list' | 'align' | 'sentence-content' | 'sentence-source';
  /** The name of the data field that the control changes. */
  name: string;
  subject?: string;
  default?: any;
  min?: number;
  max?: number;
  sliderStep?: number;
  /** Replaces the maximum of the control with the width or height of the template plus 20. */
  maxWithViewBoxWidth?: boolean;
  maxWithViewBoxHeight?: boolean;
  fullSpan?: boolean;
  colors?: string[];
  /** The opacity of the colour, from 0 to 255. If it is set, the colour control has a slider for it. */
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

/** A selectable picture, and the position of the text on it. */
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
  /** The names of two colour fields, separated by a comma. If both colours look the same, the second one is changed. */
  checkColor?: string;
}

/** An element in the server's catalogue. */
export interface ElementRecord {
  id?: number;
  /** The name of the element. Some names create a component of another type: a date, a signature, a speech bubble. */
  name?: string;
  /** The URL of the preview picture in lists of elements. */
  imageThumb?: string;
  price?: number;
  content?: ComponentDefinition;
}
