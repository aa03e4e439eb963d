/**
 * What every renderer shares: the values that it draws, and the ways in which its panel changes them.
 * Previews stay here, so that only the edited component is drawn again; final values go into the record.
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

/** New values of one or several fields. */
export type FieldEdits<Own extends ComponentRecord = ComponentRecord> = {
  [Name in Field]?: Partial<NonNullable<Own[Name]>>;
};

/** Words that are being typed are lost with the page, unless drafts have them. Colours under a finger are only tried. */
const isWriting = ({ data }: FieldEdits) => data !== undefined && !('maskColor' in data);

/** For changes of several fields at once, or that depend on the newest record. */
type Edit<Own extends ComponentRecord> = (
  change: (record: Own, document: EditorDocument) => FieldEdits<Own>,
  final?: boolean,
) => void;

interface Options<Own> {
  /** How many points lower than fully up the panel stands. */
  sheetOffset?: number;
  /** Points of the panel above a keyboard. */
  keyboardOffset?: number;
  /** How much of the picture a record takes; the width and height of its style when absent. */
  sizeOf?: (record: Own) => Size;
}

export function useComponentEdits<Own extends ComponentRecord>(
  props: RendererProps<Own>,
  /** The panel that a tap opens; without one it closes the panel that is open. */
  renderPanel?: (panel: Required<StylePanelProps<Own>>, edit: Edit<Own>) => ReactElement,
  { sheetOffset, keyboardOffset, sizeOf }: Options<Own> = {},
) {
  const { component } = props;
  const bench = useBench<ComponentBench>();
  /** They go with the first change of the record, for good: an undo brings back the very record that they belonged to. */
  const [{ previews, over }, setPreviews] = useState<{ previews: FieldEdits<Own>; over: Own }>({
    previews: {},
    over: component,
  });
  if (over !== component) setPreviews({ previews: {}, over: component });

  /** What has become smaller beyond the canvas's edge comes back, so that it can be tapped. */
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

  /** What is changed together is one step. Several changes can come before the first is drawn: each starts from the one before. */
  const edit: Edit<Own> = useStableCallback(
    (change: (record: Own, document: EditorDocument) => FieldEdits<Own>, final?: boolean) => {
      const record = bench.find(component.id) as Own | undefined;
      if (!record) return;
      const edits = change(record, bench.state.document);
      const fields = Object.keys(edits) as Field[];
      const changed = Object.fromEntries(fields.map((field) => [field, { ...record[field], ...edits[field] }]));
      if (final) {
        // The undo can come before this change is drawn.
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
      // One that is deleted is still seen on the sheet that slides away.
      last = (bench.find(component.id) as Own | undefined) ?? last;
      return renderPanel!({ component: last, page, ...callbacks }, edit);
    }
    bench.openPanel({ draw, offset: sheetOffset, keyboardOffset });
  }

  /** For the frame of a drawing whose width and height stand in this field: two fingers make it larger. */
  const scale = (field: 'style' | 'containerStyle') => (factor: number, final: boolean) => {
    const { width = 0, height = 0 } = component[field] ?? {};
    edit(() => ({ [field]: { width: width * factor, height: height * factor } }) as FieldEdits<Own>, final);
    return { width, height };
  };

  const shown = <Name extends Field>(field: Name) =>
    ({ ...component[field], ...previews[field] }) as NonNullable<Own[Name]>;
  return {
    /** With the preview that runs; `component` has the values without it. */
    style: shown('style'),
    containerStyle: shown('containerStyle'),
    shadowStyle: shown('shadowStyle'),
    textStyle: shown('textStyle'),
    data: shown('data'),
    ...callbacks,
    edit,
    scale,
    /** For the `ComponentFrame` around the drawing. */
    frame: { ...props, onFocus: showEditor },
  };
}
