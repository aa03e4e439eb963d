import { useImperativeHandle, useRef } from 'react';

import type { EditorSheet } from '../controls/EditorSheet';
import { EditorLayout } from '../layout/EditorLayout';
import type { SheetProps } from './tool';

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
