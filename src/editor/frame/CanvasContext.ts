import { createContext } from 'react';

import type { CanvasStore } from '../canvas/CanvasStore';

/** The canvas around a component, for changes that its renderer and its frame make together. */
export const CanvasContext = createContext<Pick<CanvasStore, 'moveWith'>>({
  moveWith: (_id, _position, change) => change(),
});
