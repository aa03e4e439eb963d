import { drawNumber } from '../../document/componentIds';
import type { DocumentComponent } from '../../document/types';

type WatermarkOptions = Pick<DocumentComponent, 'elementId' | 'name' | 'viewbox' | 'position' | 'style'>;

/** The user's signature on a picture. What it says and how it looks are settings of the user. */
export const WatermarkFactory = {
  create: (options: WatermarkOptions): DocumentComponent => ({
    ...options,
    id: `watermark-${drawNumber()}`,
    type: 'watermark',
    data: {},
  }),
};
