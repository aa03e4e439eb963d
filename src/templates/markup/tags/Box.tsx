/*
 * Puts the children into a view that takes the box part of the style.
 */
import { View } from 'react-native';

import { splitStyle } from '../cssStyle';
import type { TagProps } from '../Markup';

export const Box = ({ style, children }: TagProps) => <View style={splitStyle(style).box}>{children}</View>;
