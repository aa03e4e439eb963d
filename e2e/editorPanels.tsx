/**
 * A page with a panel of the photo editor, but without the editor. Changes reported by its controls are stored in
 * `reports`.
 */
import { type ComponentType, createElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { FontDownloader } from '@/content/fonts/FontDownloader';
import { ColorRow } from '@/editor/controls/ColorRow';
import { FontList } from '@/editor/controls/FontList';
import { ShadowPresetPanel } from '@/editor/controls/ShadowPresetPanel';
import { WidthHeightSliders } from '@/editor/controls/sizeSliders';
import { TextField } from '@/editor/controls/TextField';
import { ValueSlider } from '@/editor/controls/ValueSlider';
import { BenchContext } from '@/editor/workbench/bench';
import { ComponentBench } from '@/editor/workbench/ComponentBench';
import { PanelHost } from '@/editor/workbench/PanelHost';
import { SheetHeader } from '@/editor/workbench/SheetHeader';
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

/** Returns the new props of a control after a final change, as the editor would. */
const afterwards: Record<string, (props: any, change: any) => object> = {
  FontList: (_, { font }) => ({ value: font }),
  ShadowPresetPanel: ({ component }, change) => ({
    component: { shadowStyle: { ...component.shadowStyle, ...change } },
  }),
  WidthHeightSliders: ({ value }, change) => ({ value: { ...value, ...change } }),
};

/** Opens a panel that contains only the given control. */
export function showControl(name: string, props: object) {
  reports.length = 0;
  const bench = new ComponentBench({
    width: 1080,
    height: 1440,
    components: [{ id: 'a', type: name, data: props, style: {} }],
  });
  Siblings.destroy();
  Siblings.show(
    <GestureRoot style={StyleSheet.absoluteFill}>
      <BenchContext value={bench}>
        <PanelHost />
      </BenchContext>
    </GestureRoot>,
  );
  function draw() {
    const data: any = bench.find('a')!.data;
    function onChange(change: Record<string, any>, final?: boolean) {
      reports.push([change, final]);
      const next = afterwards[name]?.(data, change) ?? { value: change[data.name] };
      if (final) bench.change('a', { data: { ...data, ...next } });
    }
    return (
      <View>
        <SheetHeader rightIcon="md-close" />
        {createElement(controls[name], { ...data, onChange })}
      </View>
    );
  }
  setTimeout(() => bench.openPanel({ draw }));
}

export const offerFonts = (fonts: any[]) => Siblings.show(<FontDownloader fonts={fonts} />);
