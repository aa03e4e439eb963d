import { createContext } from 'react';

import type { PlacedComponent } from '../document';

/**
 * The component that contains the rendered tags, and the name of the text if they belong to a text within its drawing.
 */
export const PartContext = createContext<{ component: PlacedComponent; text?: string } | undefined>(undefined);
