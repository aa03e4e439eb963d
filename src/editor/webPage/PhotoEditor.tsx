/*
 * Shows a web page that edits one picture and exchanges messages with it. When the page reports
 * init, the picture is sent to it, as a web address or a data URL; when it delivers the result,
 * that is written to a file, handed to the caller's selectImage, and the screen closes. isReady
 * keeps the web view transparent until the picture has been posted, and isBusy shows the spinner
 * meanwhile and during an export. Choosing another picture raises count, which loads the page
 * again and so starts the same exchange anew.
 */
import { useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Icons } from '@/kit/Icons';
import { Reload } from '@/kit/Reload';
import { useBack, useClose, useNavigator } from '@/kit/screenHooks';
import { Touchable } from '@/kit/Touchable';
import type { PickerCallbacks, PictureReference } from '@/models/pickedPictures';
import { alerts } from '@/platform/alerts';
import { deployment } from '@/platform/deployment';
import { files } from '@/platform/files';
import { pictures } from '@/platform/pictures';
import { WebPage } from '@/platform/WebPage';
import type { WebPageHandle } from '@/platform/WebPage.types';
import { Constants } from '@/services/Constants';
import { toast } from '@/services/tools/feedback';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { useSend } from '@/widgets/form/useSend';

import { readMessage } from './pageMessages';

interface Props {
  /** The picture to edit. Its URL is in `image` or `uri`. */
  currentImage: Partial<PictureReference> & { image?: string };
  _parent?: PickerCallbacks;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    photoEditor: Props;
  }
}

/** The longest side of photos that are sent to the web page, in pixels. Larger photos are scaled down. */
const largest = 2000;

/**
 * Returns an address that the page can load: a remote one as it is, a local file as a data URL.
 * Throws without a picture, which sendPicture turns into a toast.
 */
async function addressForPage({ image, uri, width = 0, height = 0 }: Props['currentImage']): Promise<string> {
  const address = image || uri;
  if (!address) throw new Error('no picture');
  if (address.startsWith('http') && !files.isLocal(address)) return address;
  // If both dimensions are missing, the maximum is 0 and the photo isn't scaled. A photo of 4000 ×
  // 3000 is scaled down because 4000 exceeds 2000; one of 2000 × 1500 is sent at its own size.
  const isLarge = Math.max(width, height) > largest;
  const small = isLarge ? (await pictures.resize(address, { maxSide: largest, format: 'JPEG' })).uri : address;
  return `data:image/jpg;base64,${await files.readBase64(small)}`;
}

/** Saves the exported picture as a file: as a data URL, it would make documents that contain it huge. */
async function keepPicture(data: string): Promise<PictureReference> {
  // The match can't be null here: readMessage lets an image-data message through only if it begins
  // as a jpeg, jpg, png or webp data URL in base64.
  const [, type, base64] = /^data:image\/(\w+);base64,(.*)$/s.exec(data)!;
  const folder = `${Constants.cachePath}/images`;
  const uri = `${folder}/${Date.now()}.${type.replace('jpeg', 'jpg')}`;
  await files.makeFolder(folder);
  await files.writeBase64(uri, base64);
  return { uri, ...(await pictures.measure(uri)) };
}

/** A photo editor that is a web page, embedded in the app. */
export default function PhotoEditor({ currentImage, _parent }: Props) {
  const navigator = useNavigator();
  const close = useClose();
  const { send } = useSend();
  const page = useRef<WebPageHandle>(null);
  /** `count` is part of the page's URL, so that the page reloads for each new picture. */
  const [{ picture, count }, setPicture] = useState({ picture: currentImage, count: 0 });
  const [isBusy, setBusy] = useState(true);
  const [isReady, setReady] = useState(false);
  const [hasFailed, setFailed] = useState(false);
  const address = `${deployment.get('photoEditorPage')}/index.html?idx=${count}`;

  function askToLeave() {
    alerts.show('确认放弃保存图片吗？', '您在本页面对图片所做的更改将不被保存', [
      { text: '取消' },
      { text: '确认离开', onPress: () => navigator.pop() },
    ]);
    return true;
  }
  useBack(askToLeave);

  async function sendPicture() {
    try {
      const image = await addressForPage(picture);
      page.current?.postMessage(JSON.stringify({ type: 'set-image', image }), new URL(address).origin);
      // Comes after the post, so that the web view stays transparent while the picture is still
      // being read or resized.
      setReady(true);
    } catch {
      toast('图片打不开，请换一张');
    }
    setBusy(false);
  }

  function fail() {
    setBusy(false);
    setFailed(true);
  }

  // The spinner stays until the reloaded page sends init and sendPicture has finished, or until
  // loading fails again.
  function reload() {
    setBusy(true);
    setFailed(false);
    page.current?.reload();
  }

  /** Ignores a second message with the picture, which the page may send while the first is still being saved. */
  function takePicture(data: string) {
    const take = async () => {
      // Saving comes first: if it throws, the caller isn't told of a picture and the screen stays
      // open for another try.
      const made = await keepPicture(data);
      _parent?.selectImage?.(made);
      close();
    };
    return send(take, () => {
      setBusy(false);
      toast('图片保存失败了，请重试');
    });
  }

  function selectImage(chosen: PictureReference) {
    setBusy(true);
    setReady(false);
    // Builds on the known state: count 0 becomes 1, the address ends in idx=1, and the init of the
    // newly loaded page sends the chosen picture.
    setPicture((known) => ({ picture: chosen, count: known.count + 1 }));
  }

  function onMessage(text: string, sender: string) {
    // Undefined for messages that readMessage rejects; none of the conditions below then holds.
    const message = readMessage(text, sender, address);
    if (message?.type === 'init') void sendPicture();
    if (message?.type === 'exporting') setBusy(true);
    if (message?.type === 'export-failed') setBusy(false);
    if (message?.type === 'image-data') void takePicture(message.data);
    if (message?.type === 'back') close();
    if (message?.type === 'change-image') {
      navigator.push('imagePicker', { from: 'template', _parent: { selectImage } });
    }
  }

  return (
    <BasePage navBarHidden statusBarHidden>
      <View style={styles.page}>
        <View style={[styles.web, !isReady && styles.hidden]}>
          <WebPage ref={page} uri={address} onMessage={onMessage} onFailure={fail} />
        </View>
        {hasFailed && <Reload onReload={reload} style={StyleSheet.absoluteFill} />}
        <Touchable aria-label="关闭" style={styles.close} onPress={askToLeave}>
          <Icons.Ionicons name="md-close" size={26} color={Theme.common.fontColor} />
        </Touchable>
        {isBusy && (
          <View pointerEvents="none" style={styles.busy}>
            <ActivityIndicator size="large" color={Theme.common.fontColor} />
          </View>
        )}
      </View>
    </BasePage>
  );
}

const top = Screen.isIPhoneX ? 30 : 0;

const styles = StyleSheet.create({
  page: { flex: 1, paddingTop: top, backgroundColor: Theme.background },
  web: { flex: 1 },
  hidden: { opacity: 0 },
  close: { position: 'absolute', left: 4, top, width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
  busy: {
    position: 'absolute',
    top: 150,
    alignSelf: 'center',
    width: 100,
    height: 100,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
