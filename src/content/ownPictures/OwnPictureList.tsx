import { useEffect } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';

import type { OwnPicture } from '@/api/ownPictures';
import { BasePage } from '@/kit/BasePage';
import { Reload } from '@/kit/Reload';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Config } from '@/services/Config';
import type { Navigator } from '@/services/navigation/Navigator';
import { toast } from '@/services/tools/feedback';
import { pictureSource } from '@/templates/pictures';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import addIcon from '~assets/images/pe_toolbar_add.png';

import { kinds, pickPicture, titleOf, useOwnPictures } from './kinds';

interface Props {
  /** Takes the one that is tapped, and leads from the list to the next screen. Without it the list is there to be looked after. */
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

/** With so many there is no more asking for another one. */
const enough = 8;

/** Somebody's own codes, logos or stickers, as the route says: to choose from, and to add to. */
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
          {pictures.map((picture, place) => (
            <Touchable
              key={picture.id}
              aria-label={titleOf(kind, picture, place)}
              style={styles.item}
              onPress={() => onChoose?.(picture, navigator)}
              onLongPress={() => picture.id > 0 && askToRemove(picture)}
            >
              <View style={styles.tile}>
                <Image source={pictureSource(picture.url)} resizeMode="contain" style={styles.picture} />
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

/** Once in the life of the app, when there is something to delete. */
async function tellOnce(key: string) {
  // Who can't be asked whether they know has to do without.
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
  // Between white and black: pictures of both stand on it.
  tile: { height: side, alignItems: 'center', justifyContent: 'center', borderRadius: 8, backgroundColor: '#5c5f67' },
  adding: { backgroundColor: Theme.backgroundLight },
  picture: { width: side - 20, height: side - 20 },
  add: { width: 32, height: 32 },
  name: { marginTop: 8, fontSize: 12, textAlign: 'center', color: Theme.common.fontColorLight },
});
