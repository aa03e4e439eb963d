/** What draws each kind of component. A kind that isn't here is kept in the document and not drawn. */
import type { ComponentKind, Renderer } from './document/types';

export const renderers: Partial<Record<ComponentKind, Renderer>> = {};
