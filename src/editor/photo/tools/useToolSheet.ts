import { useImperativeHandle, useRef } from 'react';

import { type EditorSheet, SHEET_REST } from '../../controls/EditorSheet';
import { EditorLayout } from '../../layout/EditorLayout';
import type { SheetProps } from './tool';

/** How much of such a sheet lies behind the toolbar and below the screen. */
export const coveredBelow = (rise: number) => SHEET_REST - rise;

/**
 * The sheet of a tool, which opens `rise` points above its rest and the toolbar's upper edge.
 *
 *     const { sheet, hide } = useToolSheet(props, 410);
 *     return <EditorSheet ref={sheet} showHeader onHide={hide}>…</EditorSheet>;
 */
export function useToolSheet({ ref, onHide }: Pick<SheetProps, 'ref' | 'onHide'>, rise: number, onShow?: () => void) {
  const sheet = useRef<EditorSheet>(null);

  function hide() {
    sheet.current?.hideEditor();
    onHide();
  }
  useImperativeHandle(ref, () => ({
    show() {
      sheet.current?.showEditor(-rise - EditorLayout.toolbarHeight);
      onShow?.();
    },
    hide,
  }));
  return { sheet, hide };
}
