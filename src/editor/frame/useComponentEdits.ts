/**
 * What every renderer shares: the values that it draws, and the ways in which its panel and its frame
 * change them. Previews stay here, so that only the edited component is drawn again; final values go into
 * the record.
 *
 *     const { style, data, onStyleUpdate, frame } = useComponentEdits(props, (panel) => <MyStylePanel {...panel} />);
 *     return <ComponentFrame {...frame} onScale={…}>…</ComponentFrame>;
 */
import { type ReactElement, useRef, useState } from 'react';

import { Screen } from '@/theme/Screen';

import type { ComponentRecord, EditCallback, RendererProps, Size, StylePanelProps } from '../component';
import { flushEdits } from '../controls/pendingEdits';
import { keptInSight, leastInSight } from '../layout/boxGeometry';
import { useStableCallback } from './useStableCallback';

type Field = 'style' | 'containerStyle' | 'shadowStyle' | 'textStyle' | 'data' | 'position';

/** New values of one or several fields. */
export type FieldEdits<Own extends ComponentRecord = ComponentRecord> = { [Name in Field]?: Partial<NonNullable<Own[Name]>> };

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
  /** The panel that a tap opens; null: none. */
  renderPanel: (panel: Required<StylePanelProps<Own>>) => ReactElement | null,
  { sheetOffset = 0, keyboardOffset = 0, sizeOf }: Options<Own> = {},
) {
  const { component, page, canvasScale, onComponentUpdate } = props;
  /** They count until the record changes: an undo would be hidden by what was tried before it. */
  const [{ tried, over }, setPreviews] = useState<{ tried: FieldEdits<Own>; over: Own }>({ tried: {}, over: component });
  const previews = over === component ? tried : {};
  /** Several changes can come before the canvas draws the first: each starts from the one before. */
  const newest = useRef({ drawn: component, record: component });

  function currentRecord(): Own {
    if (newest.current.drawn !== component) newest.current = { drawn: component, record: component };
    return newest.current.record;
  }

  function save(change: Partial<Own>) {
    newest.current = { drawn: component, record: inSight({ ...currentRecord(), ...change }) };
    onComponentUpdate(newest.current.record);
  }

  /** What has become smaller beyond the canvas's edge comes back, so that it can be tapped. */
  function inSight(record: Own): Own {
    const { position, style } = record;
    const { width, height } = sizeOf?.(record) ?? style;
    if (!position || position.bottom != null || !width || !height) return record;
    const least = (leastInSight * Screen.pixelRatio) / canvasScale;
    const { x, y } = keptInSight(position, { width, height }, page, least, record.rotate);
    return x === position.x && y === position.y ? record : { ...record, position: { x, y } };
  }

  /** What is changed together is one step. */
  const edit = useStableCallback((change: (record: Own) => FieldEdits<Own>, final?: boolean) => {
    const record = currentRecord();
    const edits = change(record);
    const fields = Object.keys(edits) as Field[];
    if (final) save(Object.fromEntries(fields.map((field) => [field, { ...record[field], ...edits[field] }])) as Partial<Own>);
    else setPreviews((known) => ({ tried: { ...(known.over === component && known.tried), ...edits }, over: component }));
  });

  const [callbacks] = useState(() => {
    const callbackOf = (field: Field): EditCallback => (partial, final) => edit(() => ({ [field]: partial }) as FieldEdits<Own>, final);
    return {
      onStyleUpdate: callbackOf('style'),
      onContainerStyleUpdate: callbackOf('containerStyle'),
      onShadowStyleUpdate: callbackOf('shadowStyle'),
      onTextStyleUpdate: callbackOf('textStyle'),
      onDataUpdate: callbackOf('data'),
    };
  });

  function showEditor() {
    // The panel reads its values once, so they must not lack what another one still holds back.
    flushEdits();
    const panel = renderPanel({ component: currentRecord(), page, canvasScale, ...callbacks });
    if (panel) EventEmitter.emit('pe-show-editor', panel, sheetOffset, keyboardOffset);
  }

  /** After a change that shows in other rows than the one that made it: panels read their values once. */
  const refreshPanel = useStableCallback(() => EventEmitter.emit('pe-refresh-editor', currentRecord()));

  /** The frame knows the record that was drawn last; what it has changed in it is laid over the newest. */
  function saveFrame(changed: Own) {
    const isChanged = ([key, value]: [string, unknown]) => value !== component[key as keyof Own];
    save(Object.fromEntries(Object.entries(changed).filter(isChanged)) as Partial<Own>);
  }

  const shown = <Name extends Field>(field: Name) => ({ ...component[field], ...previews[field] }) as NonNullable<Own[Name]>;
  return {
    /** With the preview that runs; `component` has the values without it. */
    style: shown('style'),
    containerStyle: shown('containerStyle'),
    shadowStyle: shown('shadowStyle'),
    textStyle: shown('textStyle'),
    data: shown('data'),
    ...callbacks,
    /** For changes of several fields at once, or that depend on the newest record. */
    edit,
    refreshPanel,
    showEditor,
    /** For the `ComponentFrame` around the drawing. */
    frame: { ...props, onComponentUpdate: saveFrame, onFocus: showEditor },
  };
}
