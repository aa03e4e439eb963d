import type { ComponentRecord, Kind } from '../../component';
import { drawNumber } from '../../componentIds';

export interface WatermarkRecord extends ComponentRecord {
  type: 'watermark';
}

/** What the drawing of watermarks gives as its `ref`: the user's settings come to it, not to the record. */
export interface WatermarkHandle {
  onWatermarkChange: (settings: object) => void;
}

type WatermarkOptions = Pick<WatermarkRecord, 'elementId' | 'name' | 'viewbox' | 'position' | 'style'>;

/** The user's signature on a picture. What it says and how it looks are settings of the user. */
export const WatermarkFactory = {
  create: (options: WatermarkOptions): WatermarkRecord => ({
    ...options,
    id: `watermark-${drawNumber()}`,
    type: 'watermark',
    data: {},
  }),
};

export const watermark: Kind<WatermarkRecord> = {};
