import { useEffect, useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { album } from '@/platform/album';
import { capture } from '@/platform/capture';
import type { PictureSize } from '@/platform/contracts';
import { isDrawable } from '@/platform/pictureCopies';
import { pictures } from '@/platform/pictures';
import { Permissions } from '@/services/Permissions';
import { alert, toast } from '@/services/tools/feedback';
import { Screen } from '@/theme/Screen';
import recordMark from '~assets/images/wm_nft.png';
import appMark from '~assets/images/wm_normal.png';

interface Props {
  uri: string;
  size: PictureSize;
  /** Signs the picture as one whose origin is on record. */
  isNFT?: boolean;
  /** What a failure is told with. */
  failure?: string;
  onEnd: () => void;
}

/** Saves a picture with the app's name in its corner. It is drawn out of sight, and the drawing becomes the file. */
export function SavePicture({ uri, size, isNFT, failure = '保存出了点问题，请重试', onEnd }: Props) {
  const drawing = useRef<View>(null);
  const [file, setFile] = useState<string>();
  const loaded = useRef(0);
  /** Android otherwise shrinks files of more than 2048 pixels. Phones with little memory can't do without. */
  const [isWhole, setWhole] = useState(isDrawable(size));

  function fail() {
    alert(failure);
    onEnd();
  }

  /** The picture is there, or the mark in its corner. */
  async function takeLoaded() {
    if (++loaded.current < 2) return;
    try {
      const picture = await capture.view(drawing.current, { ...size, format: 'JPEG' });
      await album.save(picture.uri, 'photo');
      toast(`已保存到${album.savedTo}`);
      onEnd();
    } catch {
      fail();
    }
  }

  useEffect(() => {
    // A refusal has been explained to the user.
    Permissions.requestPhotos().then(() => pictures.cache(uri).then(setFile, fail), onEnd);
    // Saved once, however often its owner is drawn.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, []);

  if (!file) return null;
  // As large as the file: phones would enlarge a smaller drawing.
  const [width, height] = [size.width / Screen.pixelRatio, size.height / Screen.pixelRatio];
  const part = width / Screen.width;
  const mark = { left: 15 * part, bottom: 15 * part, width: (isNFT ? 88 : 61) * part, height: (isNFT ? 9 : 10) * part };
  return (
    <View ref={drawing} collapsable={false} style={[styles.drawing, { width, height }]}>
      <Image
        key={String(isWhole)}
        source={{ uri: file }}
        style={StyleSheet.absoluteFill}
        fadeDuration={0}
        resizeMethod={isWhole ? 'none' : 'resize'}
        onLoad={takeLoaded}
        onError={() => (isWhole ? setWhole(false) : fail())}
      />
      <Image
        source={isNFT ? recordMark : appMark}
        style={[styles.mark, mark]}
        fadeDuration={0}
        onLoad={takeLoaded}
        onError={fail}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  drawing: { position: 'absolute', left: -10000 },
  mark: { position: 'absolute' },
});
