/*
 * Builds sample components once, when the module loads, so all importers share the same objects.
 * Most records come from the `create…` functions of their kinds, and only the text is written by
 * hand. The record type takes its keys from `kinds`, so a kind added there without an entry here
 * is a type error.
 */
import type { DocumentComponent } from '@/editor/photo/document/types';
import { createArtText } from '@/editor/photo/kinds/artText/record';
import { createDate } from '@/editor/photo/kinds/date/record';
import { createDialogue } from '@/editor/photo/kinds/dialogue/record';
import { createImage } from '@/editor/photo/kinds/image/record';
import type { kinds } from '@/editor/photo/kinds/kinds';
import { createLine } from '@/editor/photo/kinds/line/record';
import { createQr } from '@/editor/photo/kinds/qr/record';
import { createSignature } from '@/editor/photo/kinds/signature/record';
import { createWatermark } from '@/editor/photo/kinds/watermark/record';
import { createYinzhang } from '@/editor/photo/kinds/yinzhang/record';

import { photo } from './packages';

/**
 * The picture, the text and the watermark share this object, and the watermark also takes it as
 * its style.
 */
const viewbox = { width: 200, height: 100 };
/**
 * Made before the table because the date, line and signature are created from it too.
 */
const picture = createImage({ uri: photo.uri, viewbox });

/** One component of each type that has a panel in the photo editor. */
export const newComponents: Record<Exclude<keyof typeof kinds, 'view'>, DocumentComponent> = {
  image: picture,
  text: { id: 'text', type: 'text', viewbox, data: { text: '春风' }, style: { fontSize: 20 } },
  'art-text': createArtText(),
  yinzhang: createYinzhang(0),
  qr: createQr({ id: 1, url: photo.uri }),
  dialogue: createDialogue([{ image: photo.uri }]),
  date: createDate('日期5', picture),
  line: createLine(picture),
  signature: createSignature('英文签名10', picture),
  watermark: createWatermark({ name: 'watermark', viewbox, position: { x: 0, y: 0 }, style: viewbox }),
};
