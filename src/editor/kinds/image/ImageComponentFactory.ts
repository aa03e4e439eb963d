/*
 * Builds image records with a fresh id. The options not picked out by name, such as `viewbox` and
 * `position`, are copied to the top level first, so they cannot override the fields set after
 * them.
 */
import { drawNumber } from '../../document/componentIds';
import type { DocumentComponent, Size, StyleRecord } from '../../document/types';

interface ImageOptions {
  uri?: string;
  /** The picture's own size. */
  viewbox?: Size;
  name?: string;
  elementId?: number | string;
  resizeMode?: string;
  maskImage?: string;
  /**
   * Its value is not stored: a non-empty one only sets `maskTintColor`, which is null otherwise.
   */
  maskStyle?: string;
  position?: DocumentComponent['position'];
  style?: StyleRecord;
  canChangeColor?: boolean;
  candidates?: any[];
  disableShadow?: boolean;
}

/** Pictures, stickers and logos. */
export const ImageComponentFactory = {
  create({ uri, resizeMode, maskImage, maskStyle, style = {}, ...options }: ImageOptions): DocumentComponent {
    return {
      ...options,
      id: `image--${drawNumber()}`,
      type: 'image',
      data: { uri, resizeMode, maskImage, maskTintColor: maskStyle ? 'templateBackgroundColor' : null },
      style,
      containerStyle: {},
      shadowStyle: {},
      rotate: 0,
    };
  },
};
