/** Renders the documents of sample works with the editor's own canvas, sequentially. */
import { View } from 'react-native';

import { CanvasEditor } from '@/editor/photo/canvas/CanvasEditor';
import { PageCanvas } from '@/editor/photo/canvas/PageCanvas';
import type { PhotoDocument } from '@/editor/photo/document/types';
import { savePhoto } from '@/editor/photo/screen/savePages';
import { files } from '@/platform/files';
import { downloadFont } from '@/services/fontDownload';
import { Siblings } from '@/services/Siblings';
import { suppliedFonts } from '@/services/suppliedFonts';
import { changePictures } from '@/templates/changePictures';

import { layouts } from './layouts';
import type { Subject } from './subject';

export * from '../../e2e/overlays';

/** Downloads all fonts of the service. `service` is the URL of the running service. */
export function bringFonts(service: string) {
  const fonts = suppliedFonts((path) => service + path);
  // No user is signed in on this page, so the list of fonts can't be requested from the service.
  globalThis.post = (async () => ({ fonts })) as unknown as typeof post;
  return Promise.all(fonts.map((font) => downloadFont(font).done));
}

export const layOut = (subject: Subject) => layouts[subject.layout](subject);

export async function draw(template: PhotoDocument, service: string) {
  const shown = changePictures(template, (picture) => (picture.startsWith('/') ? service + picture : picture));
  const canvas = new CanvasEditor(shown as PhotoDocument);
  Siblings.destroy();
  Siblings.show(
    <View style={{ position: 'absolute', width: '100%', height: '100%' }}>
      <PageCanvas canvas={canvas} />
    </View>,
  );
  await new Promise((resolve) => void setTimeout(resolve, 350));
  const { uri } = await savePhoto(canvas);
  return files.readBase64(uri);
}
