import { View } from 'react-native';

import type { ComponentRecord, RendererProps, Style } from '../../../component';
import { inPoints } from '../../../layout/lengths';

interface ViewRecord extends ComponentRecord {
  type: 'view';
  /** `isPhotoColor`: its colour is one of the user's photo. */
  data: ComponentRecord['data'] & { isPhotoColor?: boolean };
  style: Style & { position?: 'absolute' | 'relative'; left?: number; top?: number; backgroundColor?: string };
}

/** A plain box. Touches go through it to the photo below, as it may be a frame around one. */
export function ViewComponent({ component }: RendererProps<ViewRecord>) {
  return <View pointerEvents="none" style={inPoints(component.style)} />;
}
