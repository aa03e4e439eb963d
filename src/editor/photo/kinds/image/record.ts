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

/**
 * The style of a picture's shadow. Its lengths are stored for a picture 500 pixels wide and high, and are scaled with
 * the actual picture.
 */
export interface ShadowStyle {
  shadowColor?: string;
  shadowRadius?: number;
  shadowOffsetX?: number;
  shadowOffsetY?: number;
}

export interface ImageRecord extends ComponentRecord {
  type: 'image';
  /** "avatar" marks a picture that is replaced by the signed-in user's avatar when a template is applied. */
  subType?: string;
  style: ImageStyle;
  shadowStyle?: ShadowStyle;
  data: ComponentRecord['data'] & {
    resizeMode?: ResizeMode;
    /** The kind of mask over the picture. With "color", `maskColor` covers it. */
    maskType?: string;
    maskColor?: string;
    /** The URIs of pictures that are drawn over this picture, separated by commas. */
    maskImage?: string;
    /** The colour of the first mask picture. "templateBackgroundColor" stands for the document's background colour. */
    maskTintColor?: string;
    maskResizeMode?: ResizeMode;
  };
  canChangeColor?: boolean;
  /** The pictures that the user can replace this picture with. */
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

/** Creates a picture, sticker or logo. */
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
