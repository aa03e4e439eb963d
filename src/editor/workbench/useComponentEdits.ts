/**
 * The values with which a component is rendered, and the callbacks with which its panel changes them. Previews are
 * stored in this hook, so that only the edited component re-renders. Final values are written to the component's
 * record.
 *
 *     const { style, data, onStyleUpdate, frame } = useComponentEdits(props, (panel) => <MyStylePanel {...panel} />);
 *     return <ComponentFrame {...frame} onScale={…}>…</ComponentFrame>;
 */
import { type ReactElement, useState } from 'react';

import type { ComponentRecord, EditCallback, EditorDocument, RendererProps, Size, StylePanelProps } from '../component';
import { keptInSight } from '../layout/boxGeometry';
import { useBench } from './bench';
import type { ComponentBench } from './ComponentBench';
import { useStableCallback } from './useStableCallback';

type Field = 'style' | 'containerStyle' | 'shadowStyle' | 'textStyle' | 'data' | 'position';

/** New values for one or several fields of a component's record. */
export type FieldEdits<Own extends ComponentRecord = ComponentRecord> = {
  [Name in Field]?: Partial<NonNullable<Own[Name]>>;
};

/**
 * Whether an edit comes from typing. Typed text is saved in the draft while the user types, because it would be lost if
 * the app closed. Previews of colours aren't saved.
 */
const isWriting = ({ data }: FieldEdits) => data !== undefined && !('maskColor' in data);

/** Changes several fields at the same time, or values that depend on the current record. */
type Edit<Own extends ComponentRecord> = (
  change: (record: Own, document: EditorDocument) => FieldEdits<Own>,
  final?: boolean,
) => void;

interface Options<Own> {
  /** How many points lower than completely raised the panel opens. */
  sheetOffset?: number;
  /** How many points of the panel stay visible above the keyboard. */
  keyboardOffset?: number;
  /**
   * Returns the size of a component in document pixels. By default it is the width and height of the record's style.
   */
  sizeOf?: (record: Own) => Size;
}

export function useComponentEdits<Own extends ComponentRecord>(
  props: RendererProps<Own>,
  /** Renders the panel that opens when the component is tapped. Without this function, a tap closes the open panel. */
  renderPanel?: (panel: Required<StylePanelProps<Own>>, edit: Edit<Own>) => ReactElement,
  { sheetOffset, keyboardOffset, sizeOf }: Options<Own> = {},
) {
  const { component } = props;
  const bench = useBench<ComponentBench>();
  /**
   * Previews are discarded when the component's record changes. They don't reappear when an undo restores the old
   * record.
   */
  const [{ previews, over }, setPreviews] = useState<{ previews: FieldEdits<Own>; over: Own }>({
    previews: {},
    over: component,
  });
  if (over !== component) setPreviews({ previews: {}, over: component });

  /** Moves a component back onto the canvas if it has become so small that it lies outside and can't be tapped. */
  function inSight(record: Own): Own {
    const { position, style } = record;
    const { width, height } = sizeOf?.(record) ?? style;
    if (!position || position.bottom != null || !width || !height) return record;
    const { x, y } = keptInSight(
      position,
      { width, height },
      bench.state.document,
      bench.leastInSight(),
      record.rotate,
    );
    return x === position.x && y === position.y ? record : { ...record, position: { x, y } };
  }

  /**
   * Applies an edit as one undo step. Several edits can arrive before the first is rendered, so each starts from the
   * current record.
   */
  const edit: Edit<Own> = useStableCallback(
    (change: (record: Own, document: EditorDocument) => FieldEdits<Own>, final?: boolean) => {
      const record = bench.find(component.id) as Own | undefined;
      if (!record) return;
      const edits = change(record, bench.state.document);
      const fields = Object.keys(edits) as Field[];
      const changed = Object.fromEntries(fields.map((field) => [field, { ...record[field], ...edits[field] }]));
      if (final) {
        // Discards the previews here, too, because an undo can arrive before this change has been rendered.
        setPreviews({ previews: {}, over: component });
        bench.update(inSight({ ...record, ...changed }));
      } else if (isWriting(edits)) {
        bench.write(bench.withChanged({ ...record, ...changed }));
      } else {
        setPreviews((known) => ({ ...known, previews: { ...known.previews, ...edits } }));
      }
    },
  );

  const [callbacks] = useState(() => {
    const callbackOf =
      (field: Field): EditCallback =>
      (partial, final) =>
        edit(() => ({ [field]: partial }) as FieldEdits<Own>, final);
    return {
      onStyleUpdate: callbackOf('style'),
      onContainerStyleUpdate: callbackOf('containerStyle'),
      onShadowStyleUpdate: callbackOf('shadowStyle'),
      onTextStyleUpdate: callbackOf('textStyle'),
      onDataUpdate: callbackOf('data'),
    };
  });

  function showEditor() {
    if (!renderPanel) return bench.closePanel();
    let last = component;
    function draw(page: EditorDocument) {
      // A deleted component is still shown in its panel while the sheet slides away.
      last = (bench.find(component.id) as Own | undefined) ?? last;
      return renderPanel!({ component: last, page, ...callbacks }, edit);
    }
    bench.openPanel({ draw, offset: sheetOffset, keyboardOffset });
  }

  /**
   * Returns an `onScale` callback for the `ComponentFrame` of a component whose width and height are stored in `field`.
   */
  const scale = (field: 'style' | 'containerStyle') => (factor: number, final: boolean) => {
    const { width = 0, height = 0 } = component[field] ?? {};
    edit(() => ({ [field]: { width: width * factor, height: height * factor } }) as FieldEdits<Own>, final);
    return { width, height };
  };

  const shown = <Name extends Field>(field: Name) =>
    ({ ...component[field], ...previews[field] }) as NonNullable<Own[Name]>;
  return {
    /** The component's values including the current previews. `component` has the values without previews. */
    style: shown('style'),
    containerStyle: shown('containerStyle'),
    shadowStyle: shown('shadowStyle'),
    textStyle: shown('textStyle'),
    data: shown('data'),
    ...callbacks,
    edit,
    scale,
    /** The props for the `ComponentFrame` around the component. */
    frame: {
      ...props,
      component: previews.position ? { ...component, position: shown('position') } : component,
      onFocus: showEditor,
    },
  };
}
