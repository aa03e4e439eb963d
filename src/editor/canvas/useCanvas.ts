import { useSyncExternalStore } from 'react';

import type { CanvasState, CanvasStore } from './CanvasStore';

/** Draws a view again when what it reads of the canvas has changed. */
export function useCanvas<Value>(canvas: CanvasStore, read: (state: CanvasState) => Value): Value {
  return useSyncExternalStore(canvas.subscribe, () => read(canvas.state));
}
