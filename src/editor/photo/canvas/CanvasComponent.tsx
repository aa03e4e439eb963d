import { type ComponentType, memo } from 'react';

import type { Kind, RendererProps } from '../../component';
import type { DocumentComponent } from '../document/types';
import { kinds } from '../kinds/kinds';

/** Draws one component. It isn't drawn again until its own record changes, or the canvas around it. */
export const CanvasComponent = memo(function CanvasComponent(props: RendererProps<DocumentComponent>) {
  const kind = kinds[props.component.type] as Kind<DocumentComponent> | undefined;
  const Renderer = kind?.Component as ComponentType<RendererProps<DocumentComponent>> | undefined;
  return Renderer ? <Renderer {...props} /> : null;
});
