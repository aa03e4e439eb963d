/**
 * What components of all kinds have in common: their records, and what their drawings, their panels and
 * the canvas say to each other. What a kind has beside it stands in its folder below `photo/kinds`.
 *
 * Lengths and positions are document pixels, the pixels of the finished picture. Angles are degrees,
 * clockwise.
 */
import type { ComponentType } from 'react';

import type { FontRecord } from '@/api/fonts';

export interface Size {
  width: number;
  height: number;
}

export interface PictureRecord extends Size {
  uri: string;
}

/** Values that several kinds have. */
export interface Style extends Partial<Size> {
  fontSize?: number;
  color?: string;
}

/** The box around a drawing. */
export interface BoxStyle extends Partial<Size> {
  padding?: number;
  backgroundColor?: string;
  borderWidth?: number;
  borderRadius?: number;
  borderColor?: string;
  alignItems?: 'center';
  justifyContent?: 'center';
}

export interface ComponentRecord {
  /** Unique within the document. */
  id: string;
  /** Names the kind. */
  type: string;
  name?: string;
  /** Set for components from the element library. */
  elementId?: number | string;
  data: { uri?: string; text?: string; font?: FontRecord | string };
  /** The picture's own size, or the element's design box. */
  viewbox?: Size;
  /** Top-left corner; with `bottom` (0 included) the component hangs on the bottom edge instead. */
  position?: { x: number; y: number; bottom?: number };
  style: Style;
  containerStyle?: BoxStyle;
  shadowStyle?: object;
  textStyle?: Style;
  rotate?: number;
  /** Absent: it can be dragged. */
  draggable?: boolean;
  /** The slot that takes the user's photo. */
  isDefault?: boolean;
}

export interface MaskLayer {
  id?: number | string;
  /** Address of the mask picture; without one there is no mask. */
  parameter?: string;
  /** 1: stretched over the whole canvas. */
  isStretching?: number;
  color?: string;
}

/** A document without its components. */
export interface CanvasRecord extends Size {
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
}

/** What an editor works on. Whatever else it holds is its editor's own. */
export interface EditorDocument extends CanvasRecord {
  /** The first is drawn at the bottom, the last on top. Documents of other origins may have empty places. */
  components: (ComponentRecord | null)[];
}

/** One kind of component, for the list in `photo/kinds/kinds.ts`. */
export interface Kind<Own extends ComponentRecord> {
  Component: ComponentType<RendererProps<Own>>;
  /**
   * How a new component that has a view box takes its size on the canvas. Unless a kind says otherwise,
   * its `style` gets the size, and its letters grow by `density`, the document pixels in a point.
   */
  fit?: (component: Own, size: Size, density: number) => Own;
  /** What it takes of the canvas, as far as its record tells. Unless a kind says otherwise, that is its box. */
  sizeOf?: (component: Own, canvas: CanvasRecord) => Partial<Size>;
  /** What of its style isn't multiplied as other lengths are when the whole document is scaled. */
  scaledStyle?: (style: Own['style'], factor: number) => Partial<Own['style']>;
  /** How a new one, which is white, can be seen on light ground. One that brings its own ground stays as it is. */
  onLight?: (component: Own) => Own;
}

/** What the canvas gives every drawing. Changes go to the workbench around it, mostly by `useComponentEdits`. */
export interface RendererProps<Own extends ComponentRecord = ComponentRecord> {
  component: Own;
  page: CanvasRecord;
  isSelected: boolean;
}

/** Some values and whether they are final: previews are drawn, final values are recorded. */
export type EditCallback<Values = any> = (partial: Partial<Values>, final?: boolean) => void;

/** What a drawing gives its panel; a callback that it lacks leaves the panel's control without effect. */
export interface StylePanelProps<Own extends ComponentRecord = ComponentRecord> {
  component: Own;
  page: CanvasRecord;
  onStyleUpdate?: EditCallback<Own['style']>;
  onContainerStyleUpdate?: EditCallback<NonNullable<Own['containerStyle']>>;
  onShadowStyleUpdate?: EditCallback<NonNullable<Own['shadowStyle']>>;
  onTextStyleUpdate?: EditCallback<NonNullable<Own['textStyle']>>;
  onDataUpdate?: EditCallback<Own['data']>;
}

/** What new texts say until somebody writes into them. */
export const newText = '单击修改文字';
