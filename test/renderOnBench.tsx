import { render } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Animated } from 'react-native';

import type { CanvasRecord, ComponentRecord, EditorDocument, RendererProps } from '@/editor/component';
import { BenchContext, useStateOf } from '@/editor/workbench/bench';
import { ComponentBench } from '@/editor/workbench/ComponentBench';
import { PanelHost } from '@/editor/workbench/PanelHost';

/** Renders a single component as an editor does, together with its open panel. Returns the workbench. */
export function renderOnBench<Own extends ComponentRecord>(
  component: Own,
  draw: (props: RendererProps<Own>) => ReactNode,
  page: Partial<CanvasRecord> = {},
) {
  // Native animations can't run in tests, because the views have no native counterpart.
  jest.spyOn(Animated, 'timing').mockReturnValue({ start: () => undefined } as unknown as Animated.CompositeAnimation);
  const bench = new ComponentBench<EditorDocument>({ width: 1080, height: 1440, ...page, components: [component] });

  function Canvas() {
    const { document, selectedId } = useStateOf(bench, (state) => state);
    const [shown] = document.components;
    return shown && draw({ component: shown as Own, page: document, isSelected: selectedId === shown.id });
  }
  render(
    <BenchContext value={bench}>
      <Canvas />
      <PanelHost />
    </BenchContext>,
  );
  return bench;
}
