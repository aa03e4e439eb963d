import { View } from 'react-native';

import type { ComponentRecord, RendererProps, Style } from '../../../component';
import { inPoints } from '../../../layout/lengths';

interface ViewRecord extends ComponentRecord {
  type: 'view';
  /** If `isPhotoColor` is set, the box shows one of the main colours of the user's photo. */
  data: ComponentRecord['data'] & { isPhotoColor?: boolean };
  style: Style & { position?: 'absolute' | 'relative'; left?: number; top?: number; backgroundColor?: string };
}

/** A plain coloured box. It ignores touches, so that the user can select the photo below it, which it may frame. */
export function ViewComponent({ component }: RendererProps<ViewRecord>) {
  return <View pointerEvents="none" style={inPoints(component.style)} />;
}
