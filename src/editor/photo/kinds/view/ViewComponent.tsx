import { View } from 'react-native';

import type { ComponentRecord, RendererProps, Style } from '../../../component';
import { inPoints } from '../../../layout/lengths';

interface ViewRecord extends ComponentRecord {
  type: 'view';
  /** `isPhotoColor`: its colour is one of the user's photo. */
  data: ComponentRecord['data'] & { isPhotoColor?: boolean };
  style: Style & { position?: 'absolute' | 'relative'; left?: number; top?: number; backgroundColor?: string };
}

/** A plain box that can't be touched. */
export function ViewComponent({ component }: RendererProps<ViewRecord>) {
  return <View style={inPoints(component.style)} />;
}
