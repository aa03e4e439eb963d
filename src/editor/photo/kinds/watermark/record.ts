import type { FontRecord } from '@/api/fonts';

import type { ComponentRecord, Size } from '../../../component';
import { randomNumber } from '../../../workbench/componentEdits';

/** A place for the user's signature. What it says is a setting of the user, and its look stands in the document. */
export interface WatermarkRecord extends ComponentRecord {
  type: 'watermark';
}

/** How the signatures of one document look. */
export interface WatermarkLook {
  size?: number;
  color?: string;
  /** From 0 to 1. */
  opacity?: number;
  font?: FontRecord;
}

export const usualSize = 65;

/** What lengths of a signature are multiplied by, in document pixels: it is as large on every screen. */
export const watermarkScale = (documentWidth: number, size = usualSize) => (3 * documentWidth * size) / 40000;

/** What a signature takes of the canvas, nearly: a line of a few letters. */
export function signatureSize(documentWidth: number, size?: number): Size {
  const scale = watermarkScale(documentWidth, size);
  return { width: 40 * scale, height: 14 * scale };
}

type WatermarkOptions = Pick<WatermarkRecord, 'elementId' | 'name' | 'viewbox' | 'position' | 'style'>;

export const createWatermark = (options: WatermarkOptions): WatermarkRecord => ({
  ...options,
  id: `watermark-${randomNumber()}`,
  type: 'watermark',
  data: {},
});
