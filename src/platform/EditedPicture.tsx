import { memo, useImperativeHandle, useRef, useState } from 'react';
import { PixelRatio, StyleSheet, View } from 'react-native';
import Svg, { Defs, FeColorMatrix, Filter, G, Image } from 'react-native-svg';

import { capture } from './capture';
import type { PictureSize } from './contracts';
import type { EditedPictureProps, OpenPicture, PictureEdit } from './EditedPicture.types';
import { pictures } from './pictures';
import { system } from './system';

/** Phones hold several copies of the drawing in memory while they capture it, and Android draws no larger pictures sharply. */
const longestSide = system.os === 'android' ? 2048 : 3072;
const longestPreview = 1400;

/** A picture that has just loaded is drawn with the frames that follow. */
const DRAWING_TIME = 200;

export async function openPicture(uri: string): Promise<OpenPicture> {
  // Pictures that ship with the app have a name without an ending in Android's releases, and may be clear in places.
  const format = /\.(png|webp)($|\?)|^\w+$/i.test(uri) ? 'PNG' : 'JPEG';
  const file = uri.startsWith('http') ? await pictures.cache(uri) : uri;
  const { width, height, uri: full } = await pictures.resize(file, { maxSide: longestSide, format });
  const preview = await pictures.resize(full, { maxSide: longestPreview, format });
  return { width, height, format, full, preview: preview.uri };
}

interface DrawingProps extends Omit<EditedPictureProps, 'ref'> {
  uri: unknown;
  onLoad?: () => void;
}

const Drawing = memo(function Drawing({ uri, picture, edit, width, height, onLoad }: DrawingProps) {
  const { area, turns, isMirrored, colors } = edit;
  const turned = turns % 2 ? { width: picture.height, height: picture.width } : picture;
  const [rr, rg, rb, r, gr, gg, gb, g, br, bg, bb, b] = colors;
  const values = [rr, rg, rb, 0, r, gr, gg, gb, 0, g, br, bg, bb, 0, b, 0, 0, 0, 1, 0];
  const steps = [
    `translate(${turned.width / 2} ${turned.height / 2})`,
    `rotate(${turns * 90})`,
    `scale(${isMirrored ? -1 : 1} 1)`,
    `translate(${-picture.width / 2} ${-picture.height / 2})`,
  ];
  return (
    <Svg
      width={width}
      height={height}
      viewBox={`${area.x} ${area.y} ${area.width} ${area.height}`}
      preserveAspectRatio="none"
    >
      <Defs>
        <Filter id="colors" x="0%" y="0%" width="100%" height="100%">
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
  );
});

interface Saving {
  edit: PictureEdit;
  resolve: (file: PictureSize & { uri: string }) => void;
  reject: (failure: unknown) => void;
}

/** A picture as an edit makes it. Its file is the same drawing in full size, captured out of sight. */
export function EditedPicture({ ref, picture, edit, width, height }: EditedPictureProps) {
  const [saving, setSaving] = useState<Saving | null>(null);
  useImperativeHandle(ref, () => ({
    save: (wanted) => new Promise((resolve, reject) => setSaving({ edit: wanted, resolve, reject })),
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

function FullDrawing({ picture, saving: { edit, resolve, reject }, onDone }: FullDrawingProps) {
  const sheet = useRef<View>(null);
  const pixels = { width: Math.round(edit.area.width), height: Math.round(edit.area.height) };
  const size = { width: pixels.width / PixelRatio.get(), height: pixels.height / PixelRatio.get() };

  // Android doesn't tell that a picture is there if it still remembers it: a new address makes it load again.
  const [uri] = useState(() => `${picture.full}?${Date.now()}`);

  const captureSoon = () =>
    setTimeout(() => {
      const options = { ...pixels, format: picture.format, quality: 0.95 };
      capture.view(sheet.current, options).then(resolve, reject).finally(onDone);
    }, DRAWING_TIME);

  return (
    <View ref={sheet} collapsable={false} style={[styles.sheet, size]}>
      <Drawing uri={uri} picture={picture} edit={edit} {...size} onLoad={captureSoon} />
    </View>
  );
}

const styles = StyleSheet.create({ sheet: { position: 'absolute', left: -10000, top: 0 } });
