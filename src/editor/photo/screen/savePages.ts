/** Makes finished pictures of the pages. */
import { appState } from '@/platform/appState';
import { capture } from '@/platform/capture';
import { wait } from '@/platform/wait';

import type { CanvasEditor } from '../canvas/CanvasEditor';
import type { PictureRecord } from '../../component';
import { flushEdits } from '../../controls/pendingEdits';
import type { PhotoDocument, WorksPhoto } from '../document/types';
import { loadFonts } from '../../frame/documentFonts';

/**
 * The next drawing of the screen, which takes its time on a busy machine; texts and boxes are measured in it.
 * A page that nobody looks at isn't drawn: then it is enough to wait a little.
 */
const nextFrame = () =>
  Promise.race([new Promise((resolve) => void requestAnimationFrame(resolve)), wait(appState.current() === 'active' ? 1000 : 50)]);

/** A text that never comes must not hold up the others: at the latest after two seconds. */
const mostFrames = 120;

/** The documents that canvases showed when they were last seen at rest, with nothing left to load or to measure. */
const resting = new WeakMap<CanvasEditor, PhotoDocument>();

/** The canvas as it will be: its fonts are there, and what is measured once it is laid out has been. */
async function drawn(canvas: CanvasEditor) {
  if (!canvas.state.initialized) canvas.initialize();
  await loadFonts(canvas.state.document);
  if (resting.get(canvas) !== canvas.state.document) {
    await nextFrame();
    await nextFrame();
    // A busy phone takes longer for the texts.
    for (let frame = 0; canvas.textsToCome.size > 0 && frame < mostFrames; frame++) await nextFrame();
  }
  if (capture.drawingTime > 0) await wait(capture.drawingTime);
}

const optionsFor = ({ state }: CanvasEditor, quality: number) => ({
  width: Math.round(state.document.width),
  height: Math.round(state.document.height),
  format: 'JPEG' as const,
  quality,
});

async function takePicture(canvas: CanvasEditor, quality: number): Promise<PictureRecord> {
  await drawn(canvas);
  return capture.view(canvas.documentView, optionsFor(canvas, quality));
}

const singleQuality = 0.9;

/** Makes the finished picture during a pause. It is taken if nothing has changed since. */
export async function prepareSaving(canvas: CanvasEditor): Promise<void> {
  const { document } = canvas.state;
  await drawn(canvas);
  if (canvas.state.document === document && canvas.textsToCome.size === 0) resting.set(canvas, document);
  // What fails now is told when the picture is asked for.
  await capture.prepare(canvas.documentView, optionsFor(canvas, singleQuality)).catch(() => undefined);
}

/** Takes in what a panel still holds back, and away what isn't part of the picture. */
export function preSavePhoto(canvas: CanvasEditor): void {
  flushEdits();
  canvas.clearSelected();
}

/** The picture of a single page, with the document that it shows. */
export async function savePhoto(canvas: CanvasEditor): Promise<WorksPhoto> {
  const picture = await takePicture(canvas, singleQuality);
  return { ...picture, type: 'works-photo', template: canvas.getDocument() };
}

/** Pictures of all pages, made one after another on a canvas that nobody sees. */
export async function savePhotoBatch(
  hidden: CanvasEditor,
  documents: PhotoDocument[],
  onPage: (page: number) => void,
): Promise<WorksPhoto[]> {
  const photos: WorksPhoto[] = [];
  for (const document of documents) {
    onPage(photos.length + 1);
    hidden.replace(document);
    const { uri } = await takePicture(hidden, 1);
    photos.push({ type: 'works-photo', uri });
  }
  return photos;
}
