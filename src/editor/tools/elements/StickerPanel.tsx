/*
 * Passes its props on to ElementSheet, with offersLatest switched on.
 */
import type { SheetProps } from '../tool';
import { ElementSheet } from './ElementSheet';

export const StickerPanel = (props: SheetProps) => <ElementSheet {...props} offersLatest />;
