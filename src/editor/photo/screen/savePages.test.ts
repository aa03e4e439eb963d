import { capture } from '@/platform/capture';

import { CanvasEditor } from '../canvas/CanvasEditor';
import { savePhoto, savePhotoBatch } from './savePages';

it('waits for texts that are still being drawn before it captures the picture', async () => {
  const canvas = new CanvasEditor({ width: 100, height: 100, components: [] });
  canvas.drawingsToCome.add('poem');
  const waiting: number[] = [];
  jest.spyOn(capture, 'view').mockImplementation(async () => {
    waiting.push(canvas.drawingsToCome.size);
    return { uri: 'a.jpg', width: 100, height: 100 };
  });
  setTimeout(() => canvas.drawingsToCome.clear(), 400);
  await savePhoto(canvas);
  expect(waiting).toEqual([0]);
});

it('returns each picture with its own document', async () => {
  jest.spyOn(capture, 'view').mockResolvedValue({ uri: 'a.jpg', width: 100, height: 100 });
  const pages = ['#fff', '#191a1d'].map((backgroundColor) => ({
    width: 100,
    height: 100,
    components: [],
    backgroundColor,
  }));
  const photos = await savePhotoBatch(new CanvasEditor(pages[0]), pages, () => undefined);
  expect(photos.map(({ template }) => template)).toMatchObject(pages);
});
