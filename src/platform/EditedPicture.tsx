import { memo, useImperativeHandle, useRef, useState } from 'react';
import { PixelRatio, StyleSheet, View } from 'react-native';
import Svg, { Defs, FeColorMatrix, Filter, G, Image } from 'react-native-svg';

import { capture } from './capture';
import type { PictureSize } from './contracts';
import { editFile, savePicture, sizeOfPicture } from './drawnPictures';
import type { EditedPictureProps, OpenPicture, PictureEdit } from './EditedPicture.types';
import { filterUnits } from './filterUnits';
import { lightColors } from './lightColors';
import { mayBeClear, startLength } from './pictureBytes';
import { pictures } from './pictures';
import { cropInside, fitSquare } from './pictureSizes';
import { readStart } from './readableAddress';
import { system } from './system';

/**
 * The longest side of an edited picture, in pixels. Photos of most phones aren't longer. Two copies of a larger photo
 * may not fit into memory.
 */
const longestSide = 4096;
/**
 * The longest side of a picture whose colours are changed, in pixels. Phones hold several copies of it in memory while
 * they capture it, and Android doesn't draw larger pictures sharply.
 */
const longestDrawing = system.os === 'android' ? 2048 : 3072;
const longestPreview = 1400;

/**
 * How long to wait between a picture's `onLoad` event and its capture, in milliseconds. The picture is drawn with the
 * frames that follow the event.
 */
const DRAWING_TIME = 200;

export async function openPicture(uri: string): Promise<OpenPicture> {
  const full = uri.startsWith('http') ? await pictures.cache(uri) : uri;
  // Data URLs have no file to read from, so their pictures count as transparent.
  const isClear = await readStart(full, startLength).then(mayBeClear, () => true);
  const format = isClear ? 'PNG' : 'JPEG';
  return editFile(full, async (file) => {
    const size = fitSquare(await sizeOfPicture(file), longestSide);
    const preview = await savePicture(file.resize(fitSquare(size, longestPreview)), { format });
    return { ...size, format, full, preview: preview.uri };
  });
}

const ownColors = '1,0,0,0,0,1,0,0,0,0,1,0';

/**
 * Saves an edit that leaves the colours unchanged. It edits the file directly, without a capture, so all of the
 * picture's pixels are kept.
 */
const reshape = ({ full, format, width, height }: OpenPicture, { isMirrored, turns, area }: PictureEdit) =>
  editFile(full as string, async (file) => {
    if ((await sizeOfPicture(file)).width !== width) file.resize({ width, height });
    if (isMirrored) file.flip('horizontal');
    if (turns) file.rotate(90 * turns);
    const { x, y, ...size } = cropInside(await sizeOfPicture(file), area);
    return savePicture(file.crop({ originX: x, originY: y, ...size }), { format, quality: 95 });
  });

interface DrawingProps extends Omit<EditedPictureProps, 'ref'> {
  uri: unknown;
  onLoad?: () => void;
}

const Drawing = memo(function Drawing({ uri, picture, edit, width, height, onLoad }: DrawingProps) {
  const { area, turns, isMirrored, colors } = edit;
  const turned = turns % 2 ? { width: picture.height, height: picture.width } : picture;
  const [rr, rg, rb, r, gr, gg, gb, g, br, bg, bb, b] = system.os === 'ios' ? lightColors(colors) : colors;
  const values = [rr, rg, rb, 0, r, gr, gg, gb, 0, g, br, bg, bb, 0, b, 0, 0, 0, 1, 0];
  const steps = [
    `translate(${turned.width / 2} ${turned.height / 2})`,
    `rotate(${turns * 90})`,
    `scale(${isMirrored ? -1 : 1} 1)`,
    `translate(${-picture.width / 2} ${-picture.height / 2})`,
  ];
  return (
    <View style={{ width, height }}>
      {/* react-native-svg truncates lengths to whole points (`Svg.tsx`), which would leave a gap beside the picture, so its size is given in percent. */}
      <Svg
        width="100%"
        height="100%"
        viewBox={`${area.x} ${area.y} ${area.width} ${area.height}`}
        preserveAspectRatio="none"
      >
        <Defs>
          <Filter id="colors" x="0%" y="0%" width="100%" height="100%" filterUnits={filterUnits}>
            <FeColorMatrix type="matrix" values={values} />
          </Filter>
        </Defs>
        <G transform={steps.join(' ')}>
          <Image
            href={{ uri: uri as string }}
            width={picture.width}
            height={picture.height}
            preserveAspectRatio="none"
            filter="url(#colors)"
            onLoad={onLoad}
          />
        </G>
      </Svg>
    </View>
  );
});

interface Saving {
  edit: PictureEdit;
  /** A copy of the picture, no larger than phones can capture. */
  copy: PictureSize & { uri: string };
  resolve: (file: PictureSize & { uri: string }) => void;
  reject: (failure: unknown) => void;
}

/**
 * Renders a picture with an edit applied. If the edit changes colours, `save` renders the same drawing off-screen and
 * captures it.
 */
export function EditedPicture({ ref, picture, edit, width, height }: EditedPictureProps) {
  const [saving, setSaving] = useState<Saving | null>(null);
  useImperativeHandle(ref, () => ({
    async save(wanted) {
      if (wanted.colors.join() === ownColors) return reshape(picture, wanted);
      const { full, format } = picture;
      const copy = await pictures.resize(full as string, { maxSide: longestDrawing, format });
      return new Promise((resolve, reject) => setSaving({ edit: wanted, copy, resolve, reject }));
    },
  }));
  return (
    <>
      <Drawing uri={picture.preview} {...{ picture, edit, width, height }} />
      {saving && <FullDrawing picture={picture} saving={saving} onDone={() => setSaving(null)} />}
    </>
  );
}

interface FullDrawingProps {
  picture: OpenPicture;
  saving: Saving;
  onDone: () => void;
}

function FullDrawing({ picture, saving: { edit, copy, resolve, reject }, onDone }: FullDrawingProps) {
  const sheet = useRef<View>(null);
  const scale = copy.width / picture.width;
  const pixels = { width: Math.round(edit.area.width * scale), height: Math.round(edit.area.height * scale) };
  const size = { width: pixels.width / PixelRatio.get(), height: pixels.height / PixelRatio.get() };

  const captureSoon = () =>
    setTimeout(() => {
      const options = { ...pixels, format: picture.format, quality: 0.95 };
      capture.view(sheet.current, options).then(resolve, reject).finally(onDone);
    }, DRAWING_TIME);

  return (
    <View ref={sheet} collapsable={false} style={[styles.sheet, size]}>
      <Drawing uri={copy.uri} picture={picture} edit={edit} {...size} onLoad={captureSoon} />
    </View>
  );
}

const styles = StyleSheet.create({ sheet: { position: 'absolute', left: -10000, top: 0 } });
