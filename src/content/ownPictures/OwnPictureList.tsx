import { useEffect } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';

import type { OwnPicture } from '@/api/ownPictures';
import { BasePage } from '@/kit/BasePage';
import { Reload } from '@/kit/Reload';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { RetriedImage } from '@/platform/RetriedImage';
import { Config } from '@/services/Config';
import type { Navigator } from '@/services/navigation/Navigator';
import { toast } from '@/services/tools/feedback';
import { pictureSource } from '@/templates/pictures';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import addIcon from '~assets/images/pe_toolbar_add.png';

import { kinds, pickPicture, titleOf, useOwnPictures } from './kinds';

interface Props {
  /**
   * Called with the tapped picture, and with the navigator that closes the list or opens the next screen. Without this
   * callback, the user can only add and delete pictures.
   */
  onChoose?: (picture: OwnPicture, list: Navigator) => void;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    qrList: Props;
    logoList: Props;
    customStickers: Props;
  }
}

const lists = {
  qrList: { kind: 'qr', title: '二维码', tipKey: 'qr-list-tip' },
  logoList: { kind: 'logo', title: 'LOGO', tipKey: 'logo-list-tip' },
  customStickers: { kind: 'sticker', title: '自定义贴纸', tipKey: 'sticker-list-tip' },
} as const;

/** The button to add another picture is hidden once there are this many. */
const enough = 8;

/**
 * A screen with the user's own QR codes, logos or stickers, depending on its route. The user can choose, add and delete
 * pictures.
 */
export default function OwnPictureList({ routeName, onChoose }: Props & { routeName: keyof typeof lists }) {
  const { kind, title, tipKey } = lists[routeName];
  const { heading, subject, uploader } = kinds[kind];
  const navigator = useNavigator();
  const { pictures, isLoading, hasFailed, reload, askToRemove } = useOwnPictures(kind);
  const hasOwn = pictures.some(({ id }) => id > 0);
  useEffect(() => {
    if (hasOwn) void tellOnce(tipKey);
  }, [hasOwn, tipKey]);

  function add() {
    if (!User.isLogin) return navigator.push('preLogin');
    if (kind === 'qr') navigator.push(uploader, { onReload: reload });
    else pickPicture(navigator, (image, editor) => editor.replace(uploader, { image, onReload: reload }));
  }

  return (
    <BasePage navItems={{ title: { text: title } }} statusBarStyle="default" isLoading={isLoading}>
      <ScrollView contentContainerStyle={styles.page}>
        <Text style={styles.heading}>{heading}</Text>
        {hasFailed && <Reload onReload={reload} />}
        <View style={styles.grid}>
          {pictures.map((picture, index) => (
            <Touchable
              key={picture.id}
              aria-label={titleOf(kind, picture, index)}
              style={styles.item}
              onPress={() => onChoose?.(picture, navigator)}
              onLongPress={() => picture.id > 0 && askToRemove(picture)}
            >
              <View style={styles.tile}>
                <RetriedImage source={pictureSource(picture.url)} resizeMode="contain" style={styles.picture} />
              </View>
              <Text numberOfLines={1} style={styles.name}>
                {picture.subject || ' '}
              </Text>
            </Touchable>
          ))}
          {!hasFailed && pictures.length < enough && (pictures.length > 0 || !isLoading) && (
            <Touchable aria-label={`添加${subject}`} style={styles.item} onPress={add}>
              <View style={[styles.tile, styles.adding]}>
                <Image source={addIcon} style={styles.add} />
              </View>
            </Touchable>
          )}
        </View>
      </ScrollView>
    </BasePage>
  );
}

/** Shows a hint that a long press deletes a picture, only once after the app was installed. */
async function tellOnce(key: string) {
  // If local storage can't be read, the hint stays hidden. Otherwise it might appear every time.
  if (await Config.getItem(key).catch(() => 'unknown')) return;
  toast('长按图片可删除', { position: 'center', opacity: 1 });
  await Config.setItem(key, 'true').catch(() => undefined);
}

const gap = 15;
const side = Math.floor((Screen.width - 40 - 2 * gap) / 3);

const styles = StyleSheet.create({
  page: { padding: 20, paddingBottom: 60 },
  heading: { marginBottom: 16, fontSize: 15, fontWeight: 'bold', color: Theme.common.fontColor },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap },
  item: { width: side },
  // Both black and white pictures are visible on this grey background.
  tile: { height: side, alignItems: 'center', justifyContent: 'center', borderRadius: 8, backgroundColor: '#5c5f67' },
  adding: { backgroundColor: Theme.backgroundLight },
  picture: { width: side - 20, height: side - 20 },
  add: { width: 32, height: 32 },
  name: { marginTop: 8, fontSize: 12, textAlign: 'center', color: Theme.common.fontColorLight },
});
