import { type ComponentType, memo, useMemo } from 'react';

import { deepCopy } from '@/templates/plainRecords';

import type { Kind, RendererProps } from '../../component';
import type { DocumentComponent, PhotoDocument } from '../document/types';
import { kinds } from '../kinds/kinds';
import type { CanvasEditor } from './CanvasEditor';

interface Props {
  canvas: CanvasEditor;
  record: DocumentComponent;
  document: PhotoDocument;
  canvasScale: number;
  isSelected: boolean;
}

/** Documents of other origins may leave these out. */
const emptyRecord: Partial<DocumentComponent> = { data: {}, style: {} };

/** Draws one component. It isn't drawn again until its own record changes, or the canvas around it. */
export const CanvasComponent = memo(function CanvasComponent(props: Props) {
  const { canvas, record, document, canvasScale, isSelected } = props;
  const component = useMemo(() => ({ ...emptyRecord, ...deepCopy(record) }) as DocumentComponent, [record]);

  const kind = kinds[record.type] as Kind<DocumentComponent> | undefined;
  const Renderer = kind?.Component as ComponentType<RendererProps<DocumentComponent>> | undefined;
  if (!Renderer) return null;
  return (
    <Renderer
      component={component}
      page={document}
      canvasScale={canvasScale}
      selectedComponentId={isSelected ? record.id : ''}
      onComponentUpdate={canvas.onComponentUpdate}
      onComponentDelete={canvas.onComponentDelete}
      onComponentFocus={canvas.onComponentFocus}
      onComponentPosition={canvas.onComponentPosition}
      onComponentMoveDown={canvas.onComponentMoveDown}
      onComponentMoveUp={canvas.onComponentMoveUp}
      onComponentDuplicate={canvas.onComponentDuplicate}
      onComponentSelected={canvas.onComponentSelected}
      onChangeImage={canvas.onChangeImage}
    />
  );
});
