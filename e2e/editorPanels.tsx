/** A panel of the photo editor without an editor. What its controls report is kept in `reports`. */
import { type ComponentType, createElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { ShadowPresetPanel } from '@/editor/controls/ShadowPresetPanel';
import { WidthHeightSliders } from '@/editor/controls/WidthHeightSliders';
import { ColorRow } from '@/editor/controls/ColorRow';
import { FontList } from '@/editor/controls/FontList';
import { SheetHeader } from '@/editor/controls/SheetHeader';
import { TextField } from '@/editor/controls/TextField';
import { ValueSlider } from '@/editor/controls/ValueSlider';
import { EditorPanelHost } from '@/editor/controls/EditorPanelHost';
import { TemplateFontsDownloader } from '@/editor/photo/canvas/TemplateFontsDownloader';
import { GestureRoot } from '@/platform/GestureRoot';
import { Siblings } from '@/services/Siblings';

export * from './overlays';

const controls: Record<string, ComponentType<any>> = {
  ColorRow,
  FontList,
  ShadowPresetPanel,
  TextField,
  ValueSlider,
  WidthHeightSliders,
};

export type Report = [change: Record<string, any>, final?: boolean];
export const reports: Report[] = [];

/** Opens a panel with this one control. */
export function showControl(name: string, props: object) {
  reports.length = 0;
  Siblings.destroy();
  Siblings.show(
    <GestureRoot style={StyleSheet.absoluteFill}>
      <EditorPanelHost />
    </GestureRoot>,
  );
  const onChange = (...report: Report) => void reports.push(report);
  const panel = (
    <View>
      <SheetHeader rightIcon="md-close" />
      {createElement(controls[name], { ...props, onChange })}
    </View>
  );
  setTimeout(() => EventEmitter.emit('pe-show-editor', panel));
}

export const offerFonts = (fonts: any[]) => Siblings.show(<TemplateFontsDownloader fonts={fonts} />);
