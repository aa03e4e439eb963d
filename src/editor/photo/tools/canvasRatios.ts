import type { Size } from '../../component';

export interface RatioPreset extends Size {
  id: number;
  label: string;
}

const ratios: [label: string, width: number, height: number][] = [
  ['1:1', 1, 1],
  ['3:4', 3, 4],
  ['4:3', 4, 3],
  ['9:16', 9, 16],
  ['16:9', 16, 9],
];

/**
 * The canvas sizes that the user can choose: the original size, and for each ratio the largest size that fits into it.
 */
export const ratioPresets = (width: number, height: number): RatioPreset[] => [
  { id: 1, label: '原图', width, height },
  ...ratios.map(([label, across, down], index) => {
    const unit = Math.min(width / across, height / down);
    return { id: index + 2, label, width: unit * across, height: unit * down };
  }),
];
