import type { Kind } from '../../component';
import { ImageComponent } from './ImageComponent';
import type { ImageRecord } from './record';

/** Photos, stickers, logos and frames. */
export const image: Kind<ImageRecord> = { Component: ImageComponent };
