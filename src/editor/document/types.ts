/**
 * The photo editor's picture document. It is plain JSON: the working draft, the draft box, published
 * works and templates carry it, so keys that nobody here knows are kept.
 *
 * Lengths and positions are document pixels, the pixels of the finished picture. Angles are degrees,
 * clockwise.
 */
import type { ComponentType } from 'react';

import type { FontRecord } from '@/models/records';

export interface Size {
  width: number;
  height: number;
}

export interface PictureRecord extends Size {
  uri: string;
}

export type ComponentKind =
  | 'image'
  | 'text'
  | 'art-text'
  | 'qr'
  | 'yinzhang'
  | 'dialogue'
  | 'line'
  | 'date'
  | 'signature'
  | 'watermark'
  | 'view';

/** Values of a look, by name; each kind knows its own. */
export type StyleRecord = Record<string, any>;

export interface DocumentComponent {
  /** Unique within the document. */
  id: string;
  type: ComponentKind;
  name?: string;
  /** Set for components from the element library. */
  elementId?: number | string;
  /** "avatar": takes the signed-in user's avatar when a template is applied. */
  subType?: string;
  data: { uri?: string; text?: string; font?: FontRecord | string; [field: string]: any };
  /** The picture's own size, or the element's design box. */
  viewbox?: Size;
  /** Top-left corner; with `bottom` (0 included) the component hangs on the bottom edge instead. */
  position?: { x: number; y: number; bottom?: number };
  style: StyleRecord;
  containerStyle?: StyleRecord;
  shadowStyle?: StyleRecord;
  textStyle?: StyleRecord;
  rotate?: number;
  /** Absent: it can be dragged. */
  draggable?: boolean;
  /** The slot that takes the user's photo. */
  isDefault?: boolean;
  canChangeColor?: boolean;
  candidates?: any[];
  disableShadow?: boolean;
  disableBorder?: boolean;
  dateType?: string;
  signatureType?: string;
  uri?: string;
}

export interface MaskLayer {
  id?: number | string;
  /** Address of the mask picture; without one there is no mask. */
  parameter?: string;
  /** 1: stretched over the whole canvas. */
  isStretching?: number;
  color?: string;
}

export interface TemplateDocument extends Size {
  name?: string;
  templateId?: number | string;
  originWidth?: number;
  originHeight?: number;
  backgroundColor?: string;
  backgroundImage?: string;
  canvasId?: number;
  maskLayer?: MaskLayer;
  isDefaultTemplate?: boolean;
  autoResize?: 'width' | 'height';
  /** The first is drawn at the bottom, the last on top. */
  components: DocumentComponent[];
  version?: 'v2';
  defaultImage?: Partial<PictureRecord>;
  preview?: string;
  /** Separated by commas. */
  publish_tags?: string;
  /** Only in drafts of several pages: all of them. The document itself is the page that was on show. */
  pages?: TemplateDocument[];
}

/** As drafts and works carry it. */
export type DraftDocument = TemplateDocument & { version: 'v2' };

export interface HistoryEntry {
  /** What the step changed; begins with "template" for changes of the whole document. */
  componentId: string | number;
  template: TemplateDocument;
}

export interface HistoryPosition {
  histories: number;
  /** Counted from 1. */
  currentIndex: number;
}

/** A finished page on its way to publishing. */
export interface WorksPhoto extends Partial<Size> {
  type: 'works-photo';
  uri: string;
  template?: DraftDocument;
}

/** What a component's frame tells the canvas of its box. */
export interface PositionReport {
  component: DocumentComponent;
  /** Document pixels. */
  top: number;
  left: number;
  /** Points on the screen. */
  width: number;
  height: number;
  rotate: number;
  templateScale: number;
  isDragging: boolean;
  onDelete: () => void;
  onRotate: (angle: number, final?: boolean) => void;
  onMoveLayerDown: () => void;
  onMoveLayerUp: () => void;
  onDuplicate: () => void;
  onShowFineTune: () => void;
  onChangeImage: (picture: PictureRecord) => void;
}

/** What the canvas gives every renderer. */
export interface RendererProps {
  component: DocumentComponent;
  template: TemplateDocument;
  /** The factor by which the canvas scales its drawing to the screen. */
  templateScale: number;
  selectedComponentId: string | number;
  onComponentUpdate: (component: DocumentComponent) => void;
  onComponentDelete: (component: DocumentComponent) => void;
  /** Slides the canvas so that this band stays above the panel; nothing: the canvas's lower edge. */
  onComponentFocus: (band?: { offsetY: number; height: number }) => void;
  onComponentPosition: (report: PositionReport) => void;
  onComponentMoveDown: (component: DocumentComponent) => void;
  onComponentMoveUp: (component: DocumentComponent) => void;
  onComponentDuplicate: (component: DocumentComponent) => void;
  onComponentSelected: (id: string | number) => void;
  onChangeImage: (picture: PictureRecord) => void;
}

export type Renderer = ComponentType<RendererProps>;

/** What the renderer of watermarks gives as its `ref`: the user's settings come to it, not to the record. */
export interface WatermarkHandle {
  onWatermarkChange: (settings: object) => void;
}

/** A partial value and whether it is final: previews are drawn, final values are recorded. */
export type EditCallback = (partial: StyleRecord, final?: boolean) => void;

/** What a renderer gives its style panel; a callback that it lacks leaves the panel's control without effect. */
export interface StylePanelProps {
  component: DocumentComponent;
  template: TemplateDocument;
  templateScale: number;
  onStyleUpdate?: EditCallback;
  onContainerStyleUpdate?: EditCallback;
  onShadowStyleUpdate?: EditCallback;
  onTextStyleUpdate?: EditCallback;
  onDataUpdate?: EditCallback;
}
