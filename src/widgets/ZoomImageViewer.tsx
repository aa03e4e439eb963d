import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { hasShape } from '@/kit/pictureShape';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { PictureSize } from '@/platform/contracts';
import { screenCopy } from '@/platform/pictureCopies';
import { pictures } from '@/platform/pictures';
import { PlainImage } from '@/platform/PlainImage';
import { textShadow } from '@/platform/textShadow';
import { Tools } from '@/services/Tools';

import { ActionSheet, type ActionSheetHandle } from './ActionSheet';
import { Pager, type PagerHandle } from './Pager';
import { Share } from './Share';
import { letsPagerScroll } from './zoom/FingerArea';
import type { PageTurner } from './zoom/PictureMotion';
import { pagesToTurn } from './zoom/placement';
import { savePicture } from './zoom/SavePicture';
import { sharePicture } from './zoom/sharePicture';
import { ZoomPicture } from './zoom/ZoomPicture';

interface Props extends PictureSize {
  /** The pictures. Changes of `imageUrls` or `index` aren't supported while the viewer is open. */
  imageUrls: PictureRecord[];
  index?: number;
  /** False disables the menu that a long press opens. */
  enableDownload?: boolean;
  allowShare?: boolean;
  /** The toast that a long press shows if `enableDownload` is false. */
  refusal?: string;
  isNFT?: boolean;
  /** Called when the user taps a picture. */
  onCancel: () => void;
  /** Called as soon as another picture is mostly visible, also during a swipe. */
  onChange?: (index: number) => void;
}

/** A viewer with one picture per page. The user can zoom, save and share the pictures. */
export function ZoomImageViewer(props: Props) {
  const { imageUrls, index = 0, enableDownload = true, allowShare, refusal, isNFT, onCancel, onChange } = props;
  const frame = { width: props.width, height: props.height };
  const [shown, setShown] = useState(index);
  const [first] = useState(index);
  const pager = useRef<PagerHandle>(null);
  const menu = useRef<ActionSheetHandle>(null);
  const share = useRef<Share>(null);
  const [pages] = useState<PageTurner>(() => ({
    drag: (distance) => pager.current?.drag(distance),
    letGo: (distance, speed) => pager.current?.turnBy(pagesToTurn(distance, speed)),
  }));

  function save(url: string) {
    Tools.toast('正在保存…');
    void savePicture({ uri: url, isNFT });
  }

  function openMenu(url: string) {
    const sharing = { subject: '分享图片', onPress: () => void sharePicture(url, share) };
    const saving = { subject: '保存到相册', onPress: () => save(url) };
    menu.current?.toggleActionSheet('show', allowShare ? [sharing, saving] : [saving]);
  }

  const refuse = refusal ? () => Tools.toast(refusal) : undefined;
  return (
    <View style={[frame, styles.viewer]}>
      <Pager
        ref={pager}
        startPage={index}
        width={frame.width}
        style={frame}
        canSwipe={letsPagerScroll}
        onPageChange={setShown}
        onFrontChange={onChange}
      >
        {imageUrls.map((picture, page) => (
          <Page
            key={page}
            // The copies of the other pictures may not have been loaded yet, and loading them would use additional data.
            picture={page === first ? picture : { ...picture, placeholder: undefined }}
            frame={frame}
            isShown={page === shown}
            pages={pages}
            onPress={onCancel}
            onLongPress={enableDownload ? openMenu : refuse}
          />
        ))}
      </Pager>
      {imageUrls.length > 1 && (
        <Text style={[styles.counter, frame.width > frame.height && styles.counterAside]}>
          {shown + 1}/{imageUrls.length}
        </Text>
      )}
      <ActionSheet ref={menu} />
      <Share ref={share} />
    </View>
  );
}

interface PageProps {
  picture: PictureRecord;
  frame: PictureSize;
  isShown: boolean;
  pages: PageTurner;
  onPress: () => void;
  onLongPress?: (url: string) => void;
}

/**
 * A page of the viewer. It only shows the placeholder until the size of the picture is known, but a tap already closes
 * the viewer.
 */
function Page({ picture, frame, onLongPress, ...handlers }: PageProps) {
  const size = usePictureSize(picture);
  // The width is that of the first render, so that no other copy is loaded when the user rotates the phone.
  const [screenWidth] = useState(Math.min(frame.width, frame.height));
  if (!size) {
    return (
      <Touchable style={frame} onPress={handlers.onPress}>
        {picture.placeholder && <PlainImage source={{ uri: picture.placeholder }} style={frame} />}
      </Touchable>
    );
  }
  return (
    <ZoomPicture
      // The key resets the zoom when the size of the frame changes.
      key={`${frame.width} ${frame.height}`}
      uri={picture.url}
      copy={screenCopy(picture.url, size, screenWidth)}
      placeholder={picture.placeholder}
      size={size}
      frame={frame}
      onLongPress={() => onLongPress?.(picture.url)}
      {...handlers}
    />
  );
}

interface PictureRecord extends Partial<PictureSize> {
  url: string;
  /** The address of a smaller copy that is visible until the picture has loaded. */
  placeholder?: string;
}

/** Returns the size in the picture's record, or measures the picture if that size is missing or implausible. */
function usePictureSize({ url, width, height }: PictureRecord): PictureSize | undefined {
  const [measured, setMeasured] = useState<PictureSize>();
  const isKnown = hasShape({ width, height });
  useEffect(() => {
    if (!isKnown) pictures.measure(url).then(setMeasured, () => undefined);
  }, [url, isKnown]);
  return isKnown ? { width: width!, height: height! } : measured;
}

const styles = StyleSheet.create({
  viewer: { overflow: 'hidden' },
  counter: {
    position: 'absolute',
    top: 40,
    right: 20,
    fontSize: 16,
    color: '#fff',
    ...textShadow({ color: 'rgba(0,0,0,.3)', radius: 1, y: 0.5 }),
  },
  counterAside: { top: 20, right: 30 },
});
