/**
 * The types that components of all kinds share: their records, and the props with which the canvas, the views of
 * components and their panels communicate. What only one kind has is in its folder in `photo/kinds`.
 *
 * Lengths and positions are in document pixels, the pixels of the finished picture. Angles are in degrees, clockwise.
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

/** Style values that several kinds have. */
export interface Style extends Partial<Size> {
  fontSize?: number;
  color?: string;
}

/** The style of the box around a component's content. */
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
  /** The id of the component, unique within the document. */
  id: string;
  /** The component's kind, a key of `kinds` in `photo/kinds/kinds.ts`. */
  type: string;
  name?: string;
  /** The id of the library element that the component was created from. */
  elementId?: number | string;
  data: { uri?: string; text?: string; font?: FontRecord | string };
  /** The original size of the picture, or the size that a library element was designed at. */
  viewbox?: Size;
  /**
   * The component's top left corner. If `bottom` is set (0 counts too), it replaces `y`: the distance from the canvas's
   * lower edge.
   */
  position?: { x: number; y: number; bottom?: number };
  style: Style;
  containerStyle?: BoxStyle;
  shadowStyle?: object;
  textStyle?: Style;
  rotate?: number;
  /** The user can drag the component unless this is false. */
  draggable?: boolean;
  /** Marks the component that shows the user's photo. */
  isDefault?: boolean;
}

export interface MaskLayer {
  id?: number | string;
  /** The URL of the mask picture. If it is missing, there is no mask. */
  parameter?: string;
  /** 1 stretches the mask over the whole canvas. */
  isStretching?: number;
  color?: string;
}

/** The properties of a document, without its components. */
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

/** What both editors' documents have in common. Each editor adds properties of its own. */
export interface EditorDocument extends CanvasRecord {
  /** The components in drawing order: the first is at the bottom. Documents from other sources may contain null. */
  components: (ComponentRecord | null)[];
}

/** One kind of component, an entry of `kinds` in `photo/kinds/kinds.ts`. */
export interface Kind<Own extends ComponentRecord> {
  Component: ComponentType<RendererProps<Own>>;
  /**
   * Gives a new component that has a `viewbox` its size on the canvas. By default, `style` gets the size, and the font
   * size is multiplied by `density`, the number of document pixels per point.
   */
  fit?: (component: Own, size: Size, density: number) => Own;
  /**
   * The size of a component on the canvas, as far as it can be calculated from its record. By default, the size of its
   * box.
   */
  sizeOf?: (component: Own, canvas: CanvasRecord) => Partial<Size>;
  /** Returns the style values that aren't simply multiplied by `factor` when the whole document is scaled. */
  scaledStyle?: (style: Own['style'], factor: number) => Partial<Own['style']>;
  /**
   * Makes a new component visible on a light background, as new components are white. Not needed for kinds that have a
   * background of their own.
   */
  onLight?: (component: Own) => Own;
}

/** The props of every component's view. Views send changes to the workbench, mostly through `useComponentEdits`. */
export interface RendererProps<Own extends ComponentRecord = ComponentRecord> {
  component: Own;
  page: CanvasRecord;
  isSelected: boolean;
}

/** Called with changed values. If `final` is false, they are only a preview; final values become an undo step. */
export type EditCallback<Values = any> = (partial: Partial<Values>, final?: boolean) => void;

/** The props that a component's view passes to its style panel. Controls whose callback is missing have no effect. */
export interface StylePanelProps<Own extends ComponentRecord = ComponentRecord> {
  component: Own;
  page: CanvasRecord;
  onStyleUpdate?: EditCallback<Own['style']>;
  onContainerStyleUpdate?: EditCallback<NonNullable<Own['containerStyle']>>;
  onShadowStyleUpdate?: EditCallback<NonNullable<Own['shadowStyle']>>;
  onTextStyleUpdate?: EditCallback<NonNullable<Own['textStyle']>>;
  onDataUpdate?: EditCallback<Own['data']>;
}

/** The placeholder in new texts, "tap to edit". */
export const newText = '单击修改文字';
