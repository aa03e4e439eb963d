import { drawNumber } from '../../document/componentIds';
import type { DocumentComponent } from '../../document/types';

const font = {
  id: 'Heiti SC',
  name: 'Quillet',
  family: 'Heiti SC',
  fontName: 'default',
  fontWeight: 'bold',
  weight: 0,
  isLocal: true,
  lineHeightScale: 1.2,
};

/** Lets a white text be read on a bright photo. */
export const softShadow = { shadowColor: '#00000080', shadowRadius: 12 };

/** What new texts say until somebody writes into them. */
export const newText = '单击修改文字';

export const ArtTextFactory = {
  create({ name = 'art-text-' }: { name?: string } = {}): DocumentComponent {
    return {
      id: `${name}-${drawNumber()}`,
      type: 'art-text',
      name: 'art-text',
      data: { text: newText, font: { ...font } },
      style: { fontSize: 18, color: '#ffffff', textAlign: 'center' },
      containerStyle: {},
      rotate: 0,
    };
  },
};
