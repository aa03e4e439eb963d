/**
 * What every renderer shares: the values that it draws, and the ways in which its panel and its frame
 * change them. Previews stay here, so that only the edited component is drawn again; final values go into
 * the record.
 *
 *     const { style, data, onStyleUpdate, frame } = useComponentEdits(props, (panel) => <MyStylePanel {...panel} />);
 *     return <ComponentFrame {...frame} onScale={…}>…</ComponentFrame>;
 */
import { type ReactElement, useRef, useState } from 'react';

import { flushEdits } from '../controls/pendingEdits';
import type { DocumentComponent, EditCallback, RendererProps, StylePanelProps, StyleRecord } from '../document/types';
import { useStableCallback } from './useStableCallback';

type Field = 'style' | 'containerStyle' | 'shadowStyle' | 'textStyle' | 'data' | 'position';

/** New values of one or several fields. */
export type FieldEdits = Partial<Record<Field, StyleRecord>>;

interface SheetPlace {
  /** How many points lower than fully up the panel stands. */
  sheetOffset?: number;
  /** Points of the panel above a keyboard. */
  keyboardOffset?: number;
}

export function useComponentEdits(
  props: RendererProps,
  /** The panel that a tap opens; null: none. */
  renderPanel: (panel: Required<StylePanelProps>) => ReactElement | null,
  { sheetOffset = 0, keyboardOffset = 0 }: SheetPlace = {},
) {
  const { component, template, templateScale, onComponentUpdate } = props;
  /** They count until the record changes: an undo would be hidden by what was tried before it. */
  const [{ tried, over }, setPreviews] = useState<{ tried: FieldEdits; over: DocumentComponent }>({ tried: {}, over: component });
  const previews = over === component ? tried : {};
  /** Several changes can come before the canvas draws the first: each starts from the one before. */
  const newest = useRef({ drawn: component, record: component });

  function currentRecord(): DocumentComponent {
    if (newest.current.drawn !== component) newest.current = { drawn: component, record: component };
    return newest.current.record;
  }

  function save(change: Partial<DocumentComponent>) {
    newest.current = { drawn: component, record: { ...currentRecord(), ...change } };
    onComponentUpdate(newest.current.record);
  }

  /** What is changed together is one step. */
  const edit = useStableCallback((change: (record: DocumentComponent) => FieldEdits, final?: boolean) => {
    const record = currentRecord();
    const edits = change(record);
    const fields = Object.keys(edits) as Field[];
    if (final) save(Object.fromEntries(fields.map((field) => [field, { ...record[field], ...edits[field] }])));
    else setPreviews((known) => ({ tried: { ...(known.over === component && known.tried), ...edits }, over: component }));
  });

  const [callbacks] = useState(() => {
    const callbackOf = (field: Field): EditCallback => (partial, final) => edit(() => ({ [field]: partial }), final);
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
    const panel = renderPanel({ component: currentRecord(), template, templateScale, ...callbacks });
    if (panel) EventEmitter.emit('pe-show-editor', panel, sheetOffset, keyboardOffset);
  }

  /** The frame knows the record that was drawn last; what it has changed in it is laid over the newest. */
  function saveFrame(changed: DocumentComponent) {
    const isChanged = ([key, value]: [string, unknown]) => value !== component[key as keyof DocumentComponent];
    save(Object.fromEntries(Object.entries(changed).filter(isChanged)));
  }

  const shown = (field: Field): StyleRecord => ({ ...component[field], ...previews[field] });
  return {
    /** With the preview that runs; `component` has the values without it. */
    style: shown('style'),
    containerStyle: shown('containerStyle'),
    shadowStyle: shown('shadowStyle'),
    textStyle: shown('textStyle'),
    data: shown('data') as DocumentComponent['data'],
    ...callbacks,
    /** For changes of several fields at once, or that depend on the newest record. */
    edit,
    showEditor,
    /** For the `ComponentFrame` around the drawing. */
    frame: { ...props, onComponentUpdate: saveFrame, onFocus: showEditor },
  };
}
