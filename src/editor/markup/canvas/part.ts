import { createContext } from 'react';

import type { PlacedComponent } from '../document';

/** The component, or the text in it, that the tags around belong to. */
export const PartContext = createContext<{ component: PlacedComponent; text?: string } | undefined>(undefined);
