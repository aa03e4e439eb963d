import { createContext } from 'react';

import type { ComponentRecord } from '../component';

/** The canvas around a component, for changes that its renderer and its frame make together. */
interface CanvasAround {
  /** One step of a component's new place and of what its renderer changes inside `change`. */
  moveWith: (id: string, position: ComponentRecord['position'], change: () => void) => void;
}

export const CanvasContext = createContext<CanvasAround>({
  moveWith: (_id, _position, change) => change(),
});
