/** Makes finished pictures of the pages. */
import { laidOut, takePicture } from '../../workbench/takePicture';
import type { CanvasEditor } from '../canvas/CanvasEditor';
import type { PhotoDocument, WorksPhoto } from '../document/types';

/** The picture of a single page, with the document that it shows. */
export async function savePhoto(canvas: CanvasEditor): Promise<WorksPhoto> {
  const picture = await takePicture(canvas);
  return { ...picture, type: 'works-photo', template: canvas.getDocument() };
}

/** Pictures of all pages with their documents, made one after another on a canvas that nobody sees. */
export async function savePhotoBatch(
  hidden: CanvasEditor,
  documents: PhotoDocument[],
  onPage: (page: number) => void,
): Promise<WorksPhoto[]> {
  const photos: WorksPhoto[] = [];
  for (const document of documents) {
    onPage(photos.length + 1);
    hidden.replace(document);
    // Its pictures are known from then on.
    await laidOut();
    const { uri } = await takePicture(hidden, 1);
    photos.push({ type: 'works-photo', uri, template: hidden.getDocument() });
  }
  return photos;
}
