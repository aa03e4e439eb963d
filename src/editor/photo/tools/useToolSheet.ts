import { useEffect, useEffectEvent, useRef } from 'react';

import { keyboard } from '@/platform/keyboard';

import { EditorLayout } from '../../layout/displayMetrics';
import { type EditorSheet, SHEET_REST } from '../../workbench/EditorSheet';
import type { SheetProps } from './tool';

/** The height of the sheet's lower part that stays hidden behind the toolbar and below the screen, in points. */
export const coveredBelow = (rise: number) => SHEET_REST - rise;

/**
 * Opens and closes the sheet of a tool. To open, the sheet slides up by `rise` points plus the height of the toolbar.
 *
 *     const { sheet, hide } = useToolSheet(props, 410);
 *     return <EditorSheet ref={sheet} showHeader onHide={hide}>…</EditorSheet>;
 */
export function useToolSheet(
  { isOpen, onHide }: Pick<SheetProps, 'isOpen' | 'onHide'>,
  rise: number,
  onShow?: () => void,
) {
  const sheet = useRef<EditorSheet>(null);
  const show = useEffectEvent(() => {
    sheet.current?.showEditor(-rise - EditorLayout.toolbarHeight);
    onShow?.();
  });
  useEffect(() => {
    if (!isOpen) return;
    const opened = sheet.current;
    show();
    return () => {
      keyboard.dismiss();
      opened?.hideEditor();
    };
  }, [isOpen]);
  return { sheet, hide: onHide };
}
