/** Draws documents with the editor's own canvas, one after another. */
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

/** `service` answers the addresses that documents have. */
export function bringFonts(service: string) {
  const fonts = suppliedFonts((path) => service + path);
  // Nobody has signed in here who could ask the service for its list.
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
