import { View } from 'react-native';

import type { ComponentRecord, Kind } from '../../component';
import { TemplateHelper } from '../../layout/TemplateHelper';

export interface ViewRecord extends ComponentRecord {
  type: 'view';
}

/** A plain box that can't be touched. */
export const view: Kind<ViewRecord> = {
  Component: ({ component }) => <View style={TemplateHelper.parseStyle(component.style)} />,
};
