/**
 * A page with only the canvas of the photo editor. Its components are rendered in a simplified form and count their
 * renders.
 */
import { useState } from 'react';
import { Image, Text, View } from 'react-native';

import type { RendererProps, Size, Style } from '@/editor/component';
import { inPoints } from '@/editor/layout/lengths';
import { CanvasEditor } from '@/editor/photo/canvas/CanvasEditor';
import { PageCanvas } from '@/editor/photo/canvas/PageCanvas';
import type { PhotoDocument } from '@/editor/photo/document/types';
import { kinds } from '@/editor/photo/kinds/kinds';
import { BenchContext, useBench } from '@/editor/workbench/bench';
import { ComponentFrame } from '@/editor/workbench/ComponentFrame';
import { PanelHost } from '@/editor/workbench/PanelHost';
import { Siblings } from '@/services/Siblings';

export * from './overlays';

/**
 * Tests read this object through the page. `edit` replaces `canvas` but never resets `drawings`,
 * so only differences between two readings are meaningful.
 */
export const editor = { canvas: undefined as CanvasEditor | undefined, drawings: {} as Record<string, number> };

const countDrawing = (id: string) => void (editor.drawings[id] = (editor.drawings[id] ?? 0) + 1);

function Plain(props: RendererProps) {
  const { component } = props;
  const bench = useBench<CanvasEditor>();
  const [preview, setPreview] = useState<Style | null>(null);
  countDrawing(component.id);

  // The factor applies to the stored style and not to the last preview, so it is relative to the
  // start of the gesture: a width of 400 becomes 440 at 1.1 and then 480 at 1.2. Components with a
  // width return their size before scaling; texts return nothing.
  function scale(factor: number, final: boolean): Size | void {
    const { width, height = 0, fontSize = 0 } = component.style;
    const scaled = width ? { width: width * factor, height: height * factor } : { fontSize: fontSize * factor };
    setPreview(final ? null : scaled);
    // Only the final factor reaches the document, so a whole gesture results in one undo step.
    if (final) bench.change(component.id, { style: { ...component.style, ...scaled } });
    if (width) return { width, height };
  }

  // The preview comes last because it must override the stored size during a gesture.
  const style = inPoints({ ...component.style, ...preview });
  const { uri, text } = component.data;
  return (
    <ComponentFrame {...props} onScale={scale}>
      {uri ? <Image source={{ uri }} style={style} /> : <Text style={style}>{text}</Text>}
    </ComponentFrame>
  );
}

/**
 * Opens a document. `drawing` replaces the components that render photos and texts. If it is null, the app's own
 * components are used.
 */
export function edit(template: PhotoDocument, drawing: typeof Plain | null = Plain) {
  // The replacement lasts as long as the page. Null therefore shows the app's own components only
  // if no earlier call on the same page has replaced them.
  if (drawing) kinds.image.Component = kinds.text.Component = drawing;
  Siblings.destroy();
  editor.canvas = new CanvasEditor(template);
  Siblings.show(
    <View style={{ position: 'absolute', width: '100%', height: '100%' }}>
      <PageCanvas canvas={editor.canvas} />
      <BenchContext value={editor.canvas}>
        <PanelHost />
      </BenchContext>
    </View>,
  );
}
