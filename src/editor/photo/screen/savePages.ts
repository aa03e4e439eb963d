/** Captures the finished pictures of the pages. */
import { laidOut, takePicture } from '../../workbench/takePicture';
import type { CanvasEditor } from '../canvas/CanvasEditor';
import type { PhotoDocument, WorksPhoto } from '../document/types';

/** Captures a single page. The result includes its document. */
export async function savePhoto(canvas: CanvasEditor): Promise<WorksPhoto> {
  const picture = await takePicture(canvas);
  return { ...picture, type: 'works-photo', template: canvas.getDocument() };
}

/** Captures all pages sequentially, on a canvas outside the screen. The results include their documents. */
export async function savePhotoBatch(
  hidden: CanvasEditor,
  documents: PhotoDocument[],
  onPage: (page: number) => void,
): Promise<WorksPhoto[]> {
  const photos: WorksPhoto[] = [];
  for (const document of documents) {
    onPage(photos.length + 1);
    hidden.replace(document);
    // After the new page has been laid out, the canvas knows which pictures it has to load, and `takePicture` waits for
    // them.
    await laidOut(hidden.documentView);
    const { uri } = await takePicture(hidden, 1);
    photos.push({ type: 'works-photo', uri, template: hidden.getDocument() });
  }
  return photos;
}
