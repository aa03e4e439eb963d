import { Animated, Image, StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Reload } from '@/kit/Reload';
import { useNavigator } from '@/kit/screenHooks';
import { useLoad } from '@/kit/useLoad';
import type { PictureReference } from '@/models/pickedPictures';
import { alerts } from '@/platform/alerts';
import type { PictureSize } from '@/platform/contracts';
import { pictures } from '@/platform/pictures';
import type { Navigator } from '@/services/navigation/Navigator';
import { Screen } from '@/theme/Screen';
import { useSend } from '@/widgets/form/useSend';
import { FingerArea } from '@/widgets/zoom/FingerArea';

import { areaOf, boxOf, fillingScale, isEnlarged, WINDOW } from './cropArea';
import { CropMotion } from './CropMotion';

interface Props {
  /** `origURL` is the URL of the original picture, if `uri` is a smaller copy. */
  image: PictureReference & { origURL?: string };
  /**
   * Receives the cropped picture as a new file, or the original picture if nothing was cropped. `onPicture` has to open
   * the next screen itself. After `setImage`, this screen closes.
   */
  _parent:
    { setImage(image: PictureReference): void } | { onPicture(image: PictureReference, editor: Navigator): void };
  /** "cover": the picture must always fill the crop window. */
  resizeMode?: 'cover';
  /**
   * The length in pixels to which the longer side of the whole picture is scaled. The cropped part is scaled by the
   * same factor.
   */
  resizeSize?: number;
  picType?: 'JPEG' | 'PNG';
  _type?: string;
  title?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    imageEditor: Props;
  }
}

/**
 * The longest side of the displayed picture, in pixels. Larger pictures can't be moved smoothly, so a smaller copy is
 * displayed instead.
 */
const largestShown = 1600;

async function open(uri: string, given: PictureSize) {
  const size = await pictures.measure(uri).catch(() => given);
  const isLarge = Math.max(size.width, size.height) > largestShown;
  const shown = isLarge ? (await pictures.resize(uri, { maxSide: largestShown, quality: 85 })).uri : uri;
  return { uri, size, shown };
}

/** A screen on which users crop a picture by moving and scaling it behind a square window. */
export default function ImageEditor({ image, _parent, resizeMode, resizeSize, picType = 'PNG', title }: Props) {
  const navigator = useNavigator();
  const isCover = resizeMode === 'cover';
  const uri = image.origURL ?? image.uri;
  const {
    value: picture,
    isLoading,
    hasFailed,
    reload,
  } = useLoad(async () => {
    const opened = await open(uri, image);
    return { ...opened, motion: new CropMotion(opened.size, isCover ? fillingScale(opened.size) : 1) };
  }, uri);
  const { send, isSending } = useSend();

  function handOver(framed: PictureReference) {
    if ('onPicture' in _parent) return _parent.onPicture(framed, navigator);
    // If the user has left this screen while the picture was being cropped, the picture isn't used.
    if (navigator.pop()) _parent.setImage(framed);
  }

  function onRight() {
    if (!picture) return;
    const { size, motion } = picture;
    motion.finish();
    if (!isEnlarged(motion.placement)) return handOver({ ...image, ...size });
    const area = areaOf(size, motion.placement);
    const scale = (resizeSize ?? Math.max(size.width, size.height)) / Math.max(size.width, size.height);
    const scaleTo = {
      width: Math.max(Math.floor(area.width * scale), 1),
      height: Math.max(Math.floor(area.height * scale), 1),
    };
    void send(
      async () => handOver(await pictures.crop(uri, area, { format: picType, quality: 92, scaleTo })),
      () => alerts.show('出错了', '处理图片出错了，请重试'),
    );
  }

  return (
    <BasePage
      navItems={{ title: { text: title }, rightItem: { text: '确定' }, onRight }}
      isLoading={isLoading || isSending}
    >
      {hasFailed && <Reload onReload={reload} />}
      {picture && (
        <FingerArea listener={picture.motion} style={styles.ground}>
          <Animated.View
            style={[
              placeOf(picture.size),
              {
                transform: [
                  { translateX: picture.motion.x },
                  { translateY: picture.motion.y },
                  { scale: picture.motion.scale },
                ],
              },
            ]}
          >
            <Image source={{ uri: picture.shown }} style={styles.whole} />
          </Animated.View>
          <View pointerEvents="none" style={styles.shade}>
            <View style={styles.window} />
          </View>
        </FingerArea>
      )}
    </BasePage>
  );
}

/** The distance between the top of the page and the crop window, in points. */
const TOP = 150;
/** The width of the dark border around the crop window, in points. The border covers the rest of the screen. */
const SHADE = Screen.height;

/** Returns the position of the picture at scale 1, in the centre of the crop window. */
function placeOf(picture: PictureSize) {
  const { width, height } = boxOf(picture);
  return {
    position: 'absolute',
    width,
    height,
    left: (Screen.width - width) / 2,
    top: TOP + (WINDOW - height) / 2,
  } as const;
}

const styles = StyleSheet.create({
  ground: { flex: 1, overflow: 'hidden', backgroundColor: '#000' },
  whole: { width: '100%', height: '100%' },
  shade: {
    position: 'absolute',
    top: TOP - SHADE,
    left: (Screen.width - WINDOW) / 2 - SHADE,
    borderWidth: SHADE,
    borderColor: 'rgba(0, 0, 0, 0.6)',
  },
  window: { width: WINDOW, height: WINDOW, borderWidth: 1, borderColor: '#fff' },
});
