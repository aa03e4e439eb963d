import { View } from 'react-native';

import { splitStyle } from '@/templates/markup/cssStyle';
import type { TagProps, Tags } from '@/templates/markup/Markup';

import { SvgItem } from './SvgItem';

const Badge = ({ attributes: { name, width, height }, style }: TagProps) => (
  <View style={splitStyle(style).box}>
    <SvgItem name={name} width={parseInt(width) || undefined} height={parseInt(height) || undefined} />
  </View>
);

/** A badge of the catalogue in a template's markup: `<svg name="B4" width="160" height="80"/>`. */
export const badgeTags: Tags = { svg: Badge, html: Badge };
