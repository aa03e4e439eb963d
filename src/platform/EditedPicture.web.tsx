/*
 * Edits pictures on canvases in browsers. `openPicture` decodes a file into two bitmaps: the
 * larger one is for saving, and the smaller one is repainted on the screen for each edit. Both go
 * through `paint`, which draws the cropped, turned and mirrored picture first and then changes its
 * colours pixel by pixel.
 */
import { useEffect, useImperativeHandle, useRef } from 'react';

import type { PictureSize } from './contracts';
import { toBlob, whileDecoded } from './drawPicture.web';
import type { EditedPictureProps, OpenPicture, PictureEdit } from './EditedPicture.types';
import { keepBlob, readBlob } from './fileStore.web';
import { fitSquare } from './pictureSizes';

/** The longest side of an edited picture, in pixels. Mobile browsers don't draw larger ones. */
const longestSide = 4096;
const longestPreview = 1400;

export async function openPicture(uri: string): Promise<OpenPicture> {
  const blob = await readBlob(uri);
  const [full, preview] = await whileDecoded(blob, (picture) => {
    const copy = (side: number) => {
      const { width, height } = fitSquare(picture, side);
      return createImageBitmap(picture, { resizeWidth: width, resizeHeight: height, resizeQuality: 'high' });
    };
    return Promise.all([copy(longestSide), copy(longestPreview)]);
  });
  // JPEG files can't be transparent, so they skip the check. For others the preview is enough, and
  // has fewer pixels to read.
  const format = blob.type === 'image/jpeg' || isOpaque(preview) ? 'JPEG' : 'PNG';
  return { width: full.width, height: full.height, format, full, preview };
}

function isOpaque(picture: ImageBitmap) {
  const { width, height } = picture;
  const context = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!;
  context.drawImage(picture, 0, 0);
  const { data } = context.getImageData(0, 0, picture.width, picture.height);
  // Pixels have four bytes, with alpha last, so only positions 3, 7, 11 and so on must be 255.
  return data.every((value, at) => at % 4 < 3 || value === 255);
}

function changeColors(pixels: Uint8ClampedArray, colors: readonly number[]) {
  const [rr, rg, rb, r, gr, gg, gb, g, br, bg, bb, b] = colors;
  for (let at = 0; at < pixels.length; at += 4) {
    // The old values are read first, because each new one depends on all three.
    const red = pixels[at];
    const green = pixels[at + 1];
    const blue = pixels[at + 2];
    // The added number is a fraction of the full range: 0.1 adds 25.5. The clamped array rounds
    // results and keeps them within 0 to 255.
    pixels[at] = rr * red + rg * green + rb * blue + r * 255;
    pixels[at + 1] = gr * red + gg * green + gb * blue + g * 255;
    pixels[at + 2] = br * red + bg * green + bb * blue + b * 255;
  }
}

/** Draws the area that the edit crops from an image onto a canvas. `image` may be a smaller copy of `picture`. */
function paint(canvas: HTMLCanvasElement, image: unknown, picture: PictureSize, edit: PictureEdit, size: PictureSize) {
  const { area, turns, isMirrored, colors } = edit;
  const width = (canvas.width = Math.round(size.width));
  const height = (canvas.height = Math.round(size.height));
  const turned = turns % 2 ? { width: picture.height, height: picture.width } : picture;
  const context = canvas.getContext('2d', { willReadFrequently: true })!;
  context.imageSmoothingQuality = 'high';
  context.scale(width / area.width, height / area.height);
  // Canvas transforms affect the image in reverse order: it is mirrored and rotated around its
  // centre, then moved, then scaled. With one turn, a 1000 × 700 picture becomes 700 × 1000, so
  // its centre moves to (350, 500), less the corner of the area.
  context.translate(turned.width / 2 - area.x, turned.height / 2 - area.y);
  context.rotate((turns * Math.PI) / 2);
  if (isMirrored) context.scale(-1, 1);
  context.drawImage(image as ImageBitmap, -picture.width / 2, -picture.height / 2, picture.width, picture.height);

  const drawn = context.getImageData(0, 0, width, height);
  changeColors(drawn.data, colors);
  context.putImageData(drawn, 0, 0);
  return { width, height };
}

/** Renders a picture with an edit applied. `save` draws the same at full size and stores it as a file. */
export function EditedPicture({ ref, picture, edit, width, height }: EditedPictureProps) {
  const canvas = useRef<HTMLCanvasElement>(null);

  useEffect(() => {
    // Limits the canvas to the resolution of the preview: 700 points at a pixel ratio of 3 are
    // drawn at 1400 pixels, not 2100.
    const scale = Math.min(window.devicePixelRatio, longestPreview / Math.max(width, height));
    paint(canvas.current!, picture.preview, picture, edit, { width: width * scale, height: height * scale });
  }, [picture, edit, width, height]);

  useImperativeHandle(ref, () => ({
    async save(wanted) {
      const { full, format } = picture;
      const file = document.createElement('canvas');
      const size = paint(file, full, picture, wanted, wanted.area);
      return { ...size, uri: await keepBlob(await toBlob(file, format, 95), format === 'PNG' ? '.png' : '.jpg') };
    },
  }));

  return <canvas ref={canvas} style={{ width, height }} />;
}
