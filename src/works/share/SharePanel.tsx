import { type ReactNode, useEffect, useRef, useState } from 'react';
import {
  ActivityIndicator,
  Animated,
  Image,
  type ImageSourcePropType,
  ScrollView,
  StyleSheet,
  View,
} from 'react-native';

import type { WorksRecord } from '@/api/works';
import { Icons } from '@/kit/Icons';
import { renderOffScreen } from '@/kit/OffScreen';
import { useCloseOverlay } from '@/kit/overlayHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useUserId } from '@/models/useRecords';
import { album } from '@/platform/album';
import type { ShareTarget } from '@/platform/contracts';
import { RetriedImage } from '@/platform/RetriedImage';
import { Navigator } from '@/services/navigation/Navigator';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { AppRow } from '@/widgets/share/ShareRow';
import { savePicture } from '@/widgets/zoom/SavePicture';
import downloadIcon from '~assets/images/btn_download.png';
import blockIcon from '~assets/images/btn_filter.png';
import forwardIcon from '~assets/images/btn_forward.png';
import reportIcon from '~assets/images/btn_report.png';

import { blockAuthor, reportWorks } from '../strangers';
import { Poster } from './Poster';
import { sendWorks } from './sendWorks';
import { type PosterFile, SharePoster, type SharePosterHandle } from './SharePoster';
import { getShareTitle } from './shareTexts';

interface Props {
  /** The work to share, save or repost. */
  item: WorksRecord;
  /** The work from which the panel was opened, which can be reported: `item` itself or a repost of it. */
  opened: WorksRecord;
  /** The index of the visible picture, which is used for the poster and the download. */
  currentImageIndex?: number;
  /** `onRefresh` is called when the viewer has blocked the author of `opened`. */
  parent?: { onRefresh?(): void };
}

/** Milliseconds until the user can share again. Some apps never report that sharing has ended. */
const OPENING_TIME = 5000;

const slide = (place: Animated.Value, toValue: number) =>
  Animated.timing(place, { toValue, duration: 200, useNativeDriver: true });

/** Slides a view up from the bottom of the screen. `leave` slides it out again, then calls `onEnd`. */
function useRise(height: number) {
  const [place] = useState(() => new Animated.Value(height));
  useEffect(() => {
    slide(place, 0).start();
    return () => place.stopAnimation();
  }, [place]);
  const leave = (onEnd: () => void) => slide(place, height).start(({ finished }) => finished && onEnd());
  return { style: { transform: [{ translateY: place }] }, leave };
}

/**
 * The panel to share a work as a poster or a link, save its picture, repost or report it, or block its author.
 * `shareWorks(works)` opens it.
 */
export function SharePanel({ item, opened, currentImageIndex: index = 0, parent }: Props) {
  const { images = [] } = item;
  const { user } = opened;
  const picture = images[index];
  const hasPoster = picture !== undefined && !images[0].video;
  const isOwn = useUserId() === user?.user_id;
  /** Private works can't be reposted. */
  const canForward = item.public !== false;
  const closeOverlay = useCloseOverlay();
  const panel = useRef<View>(null);
  const poster = useRef<SharePosterHandle>(null);
  const savingPoster = useRef<Promise<void>>(undefined);
  const isSharing = useRef(false);
  const [form, setForm] = useState<'picture' | 'link'>(hasPoster ? 'picture' : 'link');
  const [hasPreview, showPreview] = useState(false);
  const [isSaving, setSaving] = useState(false);
  const [isSavingPoster, setSavingPoster] = useState(false);
  const { style, leave } = useRise(600);

  useEffect(() => {
    if (images.some(({ image }) => image.includes('.gif'))) Tools.toast('动图分享时将会变成静态图');
  }, [images]);

  useEffect(() => {
    if (!hasPoster) return undefined;
    const remove = renderOffScreen(<SharePoster ref={poster} item={item} currentImageIndex={index} />);
    // If the user closes the panel while the poster is being saved, its drawing and its file stay until then.
    return () => void Promise.resolve(savingPoster.current).then(remove);
  }, [hasPoster, item, index]);

  const close = () => leave(closeOverlay);
  const closeAnd = (action: () => void) => () => leave(() => closeOverlay() && action());

  async function send(target: ShareTarget) {
    let file: PosterFile | undefined;
    if (form === 'picture') file = await poster.current!.takeViewShot();
    // Closing the panel cancels the share.
    if (!panel.current) return;
    await sendWorks(target, item, file);
  }

  /** Shares the work, unless the previous share is still opening. */
  function share(target: ShareTarget) {
    if (isSharing.current) return;
    isSharing.current = true;
    const end = () => {
      clearTimeout(waiting);
      isSharing.current = false;
    };
    const waiting = setTimeout(end, OPENING_TIME);
    Tools.toast('正在打开分享，请稍候');
    Tools.UMeng.Event(form === 'picture' ? 'ShareLong' : 'ShareLink');
    send(target).then(end, (failure: Error) => {
      end();
      if (panel.current) Tools.toast(failure.message);
    });
  }

  function download() {
    setSaving(true);
    void savePicture({ uri: picture.image, isNFT: item.isNFT, failure: '图片下载失败了' }).then(() => setSaving(false));
  }

  async function savePoster() {
    setSavingPoster(true);
    Tools.UMeng.Event('ShareSavePreview');
    try {
      const { uri } = await poster.current!.takeViewShot();
      await album.save(uri, 'photo');
      Tools.toast(`图片已经保存到${album.savedTo}`, {
        position: 'center',
      });
    } catch (failure) {
      Tools.toast((failure as Error).message || '生成图片出了点问题，请稍候重试');
    }
    savingPoster.current = undefined;
    setSavingPoster(false);
  }

  const side = (Screen.width - 64) / 2;
  return (
    <View ref={panel} style={styles.layer}>
      <Touchable accessible={false} style={styles.rest} onPress={close} />
      <Animated.View style={[styles.sheet, style]}>
        <Touchable aria-label="关闭" style={styles.close} onPress={close}>
          <Icons.Ionicons name="md-close" size={20} color={Colors.grey} />
        </Touchable>
        <View style={styles.forms}>
          {hasPoster && (
            <Form
              caption="海报分享(点击预览)"
              side={side}
              isChosen={form === 'picture'}
              onPress={() => (form === 'picture' ? showPreview(true) : setForm('picture'))}
            >
              <RetriedImage source={{ uri: picture.mediumThumb }} style={styles.picture} resizeMode="contain" />
            </Form>
          )}
          <Form caption="链接分享" side={side} isChosen={form === 'link'} onPress={() => setForm('link')}>
            <View style={styles.link}>
              <RetriedImage source={{ uri: picture?.mediumThumb }} style={styles.thumb} />
              <Text style={styles.linkText} numberOfLines={2}>
                {getShareTitle(item)}
              </Text>
            </View>
          </Form>
        </View>
        <AppRow onPress={share} />
        {(hasPoster || canForward || !isOwn) && <View style={styles.line} />}
        <View style={styles.actions}>
          {hasPoster && <Action icon={downloadIcon} label="下载" isBusy={isSaving} onPress={download} />}
          {canForward && (
            <Action
              icon={forwardIcon}
              label="转发"
              onPress={closeAnd(() => new Navigator().push(User.isLogin ? 'worksForward' : 'preLogin', { item }))}
            />
          )}
          {!isOwn && (
            <>
              <Action icon={reportIcon} label="举报" onPress={closeAnd(() => reportWorks(opened))} />
              <Action
                icon={blockIcon}
                label="屏蔽"
                onPress={closeAnd(() => user && blockAuthor(user, parent?.onRefresh))}
              />
            </>
          )}
        </View>
      </Animated.View>
      {hasPreview && (
        <Preview
          isBusy={isSavingPoster}
          onClose={() => showPreview(false)}
          onSave={() => (savingPoster.current ??= savePoster())}
        >
          <Poster works={item} index={index} />
        </Preview>
      )}
    </View>
  );
}

interface FormProps {
  caption: string;
  side: number;
  isChosen: boolean;
  onPress: () => void;
  children: ReactNode;
}

const Form = ({ caption, side, isChosen, onPress, children }: FormProps) => (
  <Touchable aria-selected={isChosen} aria-label={caption} onPress={onPress}>
    <View style={[styles.form, { width: side, height: side }, isChosen && styles.chosen]}>{children}</View>
    <Text style={styles.caption}>{caption}</Text>
  </Touchable>
);

interface ActionProps {
  icon: ImageSourcePropType;
  label: string;
  isBusy?: boolean;
  onPress: () => void;
}

const Action = ({ icon, label, isBusy, onPress }: ActionProps) => (
  <Touchable style={styles.action} onPress={onPress}>
    {isBusy ? (
      <ActivityIndicator size="small" color={Colors.grey} style={styles.icon} />
    ) : (
      <Image source={icon} style={styles.icon} />
    )}
    <Text style={styles.label}>{label}</Text>
  </Touchable>
);

interface PreviewProps {
  /** Whether the poster is being saved. */
  isBusy: boolean;
  onClose: () => void;
  onSave: () => void;
  children: ReactNode;
}

/** A full-screen preview of the poster. A tap on it closes the preview. */
function Preview({ isBusy, onClose, onSave, children }: PreviewProps) {
  const { style, leave } = useRise(Screen.height + 100);
  return (
    <Animated.View style={[styles.preview, style]}>
      <ScrollView contentContainerStyle={styles.scrolled} showsVerticalScrollIndicator={false}>
        <Touchable accessible={false} style={styles.poster} onPress={() => leave(onClose)}>
          {children}
        </Touchable>
      </ScrollView>
      <Touchable style={styles.save} onPress={onSave}>
        {isBusy ? (
          <ActivityIndicator size="small" color={buttonColor} />
        ) : (
          <Icons.Ionicons name="md-download" size={18} color={buttonColor} />
        )}
        <Text style={styles.saveText}>保存海报</Text>
      </Touchable>
    </Animated.View>
  );
}

const { fontColor, borderColor } = Theme.common;
const { fontColor: buttonColor } = Theme.editor.button;
const notch = Screen.isIOSNotch ? 20 : 0;

const styles = StyleSheet.create({
  layer: { flex: 1, backgroundColor: '#00000040', overflow: 'hidden' },
  rest: { flex: 1 },
  sheet: {
    paddingBottom: 16 + notch,
    borderTopLeftRadius: 14,
    borderTopRightRadius: 14,
    backgroundColor: Theme.backgroundLight,
  },
  close: { alignSelf: 'flex-end', width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  forms: { flexDirection: 'row', justifyContent: 'center', gap: 14, marginBottom: 22 },
  form: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    borderWidth: 1,
    borderColor,
    overflow: 'hidden',
    backgroundColor: Theme.background,
  },
  chosen: { borderColor: Colors.goldenYellow },
  caption: { marginTop: 10, fontSize: 12, textAlign: 'center', color: Colors.grey },
  picture: { width: '100%', height: '100%' },
  link: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 12 },
  thumb: { width: 35, height: 35, marginRight: 8 },
  linkText: { flex: 1, fontSize: 14, lineHeight: 19, color: fontColor },
  line: { height: 1, marginVertical: 18, backgroundColor: borderColor },
  actions: { flexDirection: 'row', paddingHorizontal: 20 },
  action: { width: (Screen.width - 40) / 4, alignItems: 'center' },
  icon: { width: 56, height: 56 },
  label: { marginTop: 10, fontSize: 12, lineHeight: 17, color: Colors.grey },

  preview: { position: 'absolute', top: 0, bottom: 0, left: 0, right: 0, backgroundColor: Theme.background },
  scrolled: { flexGrow: 1 },
  poster: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingTop: Screen.statusBarHeight + 20,
    paddingBottom: 100 + notch,
  },
  save: {
    position: 'absolute',
    bottom: 28 + notch,
    alignSelf: 'center',
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 26,
    borderRadius: 22,
    backgroundColor: Colors.goldenYellow,
  },
  saveText: { marginLeft: 8, fontSize: 16, color: buttonColor },
});
