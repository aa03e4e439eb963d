import type { ShapeChoice } from '@/api/catalogue';
import type { ScaledPictureProps } from '@/platform/ScaledPicture.types';

import type { ComponentRecord, Style } from '../../../component';
import { randomNumber } from '../../../workbench/componentEdits';

type ResizeMode = ScaledPictureProps['resizeMode'];

export interface ImageStyle extends Style {
  width: number;
  height: number;
  opacity?: number;
  borderRadius?: number;
  tintColor?: string;
}

/** Lengths per 500 of the picture's side. */
export interface ShadowStyle {
  shadowColor?: string;
  shadowRadius?: number;
  shadowOffsetX?: number;
  shadowOffsetY?: number;
}

export interface ImageRecord extends ComponentRecord {
  type: 'image';
  /** "avatar": takes the signed-in user's avatar when a template is applied. */
  subType?: string;
  style: ImageStyle;
  shadowStyle?: ShadowStyle;
  data: ComponentRecord['data'] & {
    resizeMode?: ResizeMode;
    /** "color": `maskColor` lies over the picture. */
    maskType?: string;
    maskColor?: string;
    /** Pictures that lie over it, separated by commas. */
    maskImage?: string;
    /** Of the first; "templateBackgroundColor": the document's ground. */
    maskTintColor?: string;
    maskResizeMode?: ResizeMode;
  };
  canChangeColor?: boolean;
  /** Other pictures that it can show. */
  candidates?: ShapeChoice[];
  disableShadow?: boolean;
  disableBorder?: boolean;
}

type ImageOptions = Partial<Omit<ImageRecord, 'data'>> & {
  uri?: string;
  resizeMode?: string;
  maskImage?: string;
  maskStyle?: string;
};

/** Pictures, stickers and logos. */
export function createImage({
  uri,
  resizeMode,
  maskImage,
  maskStyle,
  style = {} as ImageStyle,
  ...options
}: ImageOptions): ImageRecord {
  return {
    ...options,
    id: `image--${randomNumber()}`,
    type: 'image',
    data: {
      uri,
      resizeMode: resizeMode as ResizeMode,
      maskImage,
      maskTintColor: maskStyle ? 'templateBackgroundColor' : undefined,
    },
    style,
    containerStyle: {},
    shadowStyle: {},
    rotate: 0,
  };
}
