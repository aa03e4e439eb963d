import { useEffect, useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { renderOffScreen } from '@/kit/OffScreen';
import { album } from '@/platform/album';
import { capture } from '@/platform/capture';
import { capturedView } from '@/platform/capturedView';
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
  /** Marks the picture as a work with recorded provenance, instead of with the app's name. */
  isNFT?: boolean;
  /** The error message if the picture can't be saved. */
  failure?: string;
  onEnd: () => void;
}

/**
 * Saves a picture with the app's name in its corner. The picture and the name are rendered off-screen and captured to a
 * file.
 */
export function SavePicture({ uri, isNFT, failure = '保存出了点问题，请重试', onEnd }: Props) {
  const drawing = useRef<View>(null);
  const [file, setFile] = useState<PictureSize & { uri: string }>();
  const loaded = useRef(0);
  /**
   * By default, Android scales pictures of more than 2048 pixels down. Set to false if the phone doesn't have enough
   * memory for the full size.
   */
  const [hasMemory, setMemory] = useState(true);

  function fail() {
    alert(failure);
    onEnd();
  }

  /**
   * Downloads the picture and measures it. The size that its sender has specified can be wrong, and a larger picture
   * could exhaust the phone's memory.
   */
  async function fetchFile() {
    const path = await pictures.cache(uri);
    setFile({ ...(await pictures.measure(path)), uri: path });
  }

  /**
   * Called when the picture has loaded, and when the mark in its corner has loaded. Saves the picture after both calls.
   */
  async function takeLoaded({ width, height }: PictureSize) {
    if (++loaded.current < 2) return;
    try {
      const picture = await capture.view(drawing.current, { width, height, format: 'JPEG' });
      await album.save(picture.uri, 'photo');
      toast(`已保存到${album.savedTo}`);
      onEnd();
    } catch {
      fail();
    }
  }

  useEffect(() => {
    // If the user denies the permission, `Permissions` has already shown an explanation.
    Permissions.requestPhotos().then(() => fetchFile().catch(fail), onEnd);
    // Runs once, so that the picture isn't saved again in each render.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, []);

  if (!file) return null;
  // The view must have as many pixels as the file. Phones would enlarge a smaller capture.
  const [width, height] = [file.width / Screen.pixelRatio, file.height / Screen.pixelRatio];
  const isWhole = hasMemory && isDrawable(file);
  const onLoad = () => void takeLoaded(file);
  const part = width / Screen.width;
  const mark = { left: 15 * part, bottom: 15 * part, width: (isNFT ? 88 : 61) * part, height: (isNFT ? 9 : 10) * part };
  return (
    <View ref={drawing} {...capturedView} style={[styles.drawing, { width, height }]}>
      <Image
        key={String(isWhole)}
        source={{ uri: file.uri }}
        style={StyleSheet.absoluteFill}
        fadeDuration={0}
        resizeMethod={isWhole ? 'none' : 'resize'}
        onLoad={onLoad}
        onError={() => (isWhole ? setMemory(false) : fail())}
      />
      <Image
        source={isNFT ? recordMark : appMark}
        style={[styles.mark, mark]}
        fadeDuration={0}
        onLoad={onLoad}
        onError={fail}
      />
    </View>
  );
}

/** The pictures that are being saved, by their URI. */
const running = new Map<string, Promise<void>>();

/**
 * Saves a picture to the album and tells the user how it ended, even if they have closed the caller's view by then. A
 * picture that is already being saved isn't saved a second time.
 */
export function savePicture(picture: Omit<Props, 'onEnd'>): Promise<void> {
  const { uri } = picture;
  const known = running.get(uri);
  if (known) return known;
  let remove = () => {};
  const saving = new Promise<void>((onEnd) => {
    remove = renderOffScreen(<SavePicture {...picture} onEnd={onEnd} />);
  }).then(() => {
    remove();
    running.delete(uri);
  });
  running.set(uri, saving);
  return saving;
}

const styles = StyleSheet.create({
  drawing: { position: 'absolute', left: -10000 },
  mark: { position: 'absolute' },
});
