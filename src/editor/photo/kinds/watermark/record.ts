import type { FontRecord } from '@/api/fonts';

import type { ComponentRecord, Size } from '../../../component';
import { randomNumber } from '../../../workbench/componentEdits';

/** The position of the user's signature. Its text is a setting of the user, and its style belongs to the document. */
export interface WatermarkRecord extends ComponentRecord {
  type: 'watermark';
}

/** The style of all signatures in a document. */
export interface WatermarkLook {
  size?: number;
  color?: string;
  /** The opacity, from 0 (transparent) to 1. */
  opacity?: number;
  font?: FontRecord;
}

export const usualSize = 65;

/**
 * The factor for the lengths of a signature, in document pixels. It depends only on the width of the document, so the
 * signature looks the same on every screen.
 */
export const watermarkScale = (documentWidth: number, size = usualSize) => (3 * documentWidth * size) / 40000;

/** The approximate size of a signature: one line with a few characters. */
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
