import { View } from 'react-native';

import type { ComponentRecord, RendererProps } from '../../../component';
import { inPoints } from '../../../layout/lengths';

interface ViewRecord extends ComponentRecord {
  type: 'view';
}

/** A plain box that can't be touched. */
export function ViewComponent({ component }: RendererProps<ViewRecord>) {
  return <View style={inPoints(component.style)} />;
}
