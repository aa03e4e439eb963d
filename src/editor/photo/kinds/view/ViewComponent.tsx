import { View } from 'react-native';

import type { ComponentRecord, RendererProps } from '../../../component';
import { TemplateHelper } from '../../../layout/TemplateHelper';

interface ViewRecord extends ComponentRecord {
  type: 'view';
}

/** A plain box that can't be touched. */
export function ViewComponent({ component }: RendererProps<ViewRecord>) {
  return <View style={TemplateHelper.parseStyle(component.style)} />;
}
