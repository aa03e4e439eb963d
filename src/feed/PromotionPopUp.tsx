/*
 * Shows a promotion above the current screen and takes it away again. `showPromotion` hands the
 * pop-up to `Siblings`, and both the close button and a tap on the linked picture end in
 * `Siblings.destroy`. Only the linked picture also reports an event and opens the promotion's
 * target. One particular promotion gets a taller layout with a scrolling picture and a separate
 * link below it.
 */
import { Image, ScrollView, StyleSheet, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { deployment } from '@/platform/deployment';
import { RetriedImage } from '@/platform/RetriedImage';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';
import closeIcon from '~assets/images/close.png';

import type { Promotion } from './list/promotion';
import { openTarget } from './targets';

/** Opens a pop-up with a promotion. It closes when the user taps its close button or follows its link. */
export function showPromotion(promotion: Promotion): void {
  Siblings.show(<PromotionPopUp promotion={promotion} />);
}

const close = () => Siblings.destroy();

function PromotionPopUp({ promotion }: { promotion: Promotion }) {
  const { subject, type, image } = promotion;
  // The pop-up goes away first, so it no longer covers whatever `openTarget` brings up.
  const open = () => {
    close();
    Tools.UMeng.Event('BannerPop');
    openTarget(promotion);
  };
  // Both conditions must hold. Here the picture is 800 high in a window of 450, so 350 are reached
  // by scrolling. A tap on it does nothing: only the picture below the box follows the link.
  if (type === 'wechat-mini' && subject === '新年送福') {
    // Without a configured picture, the promotion's own image is fitted into the 280 by 65 link.
    const invitation = deployment.get('newYearPicture');
    return (
      <View style={styles.page}>
        <View style={styles.box}>
          <ScrollView style={styles.window} showsVerticalScrollIndicator={false}>
            <RetriedImage source={{ uri: image }} style={styles.long} />
          </ScrollView>
          <Close style={styles.corner} />
        </View>
        <Touchable style={styles.below} aria-label={subject} onPress={open}>
          <RetriedImage source={{ uri: invitation || image }} style={styles.invitation} resizeMode="contain" />
        </Touchable>
      </View>
    );
  }
  return (
    <View style={styles.page}>
      <Touchable aria-label={subject} onPress={open}>
        <RetriedImage source={{ uri: image }} style={styles.picture} />
      </Touchable>
      <Close style={styles.below} />
    </View>
  );
}

function Close({ style }: { style: object }) {
  return (
    <Touchable style={style} aria-label="关闭" onPress={close}>
      <Image source={closeIcon} style={styles.icon} />
    </Touchable>
  );
}

/** Shrinks the pop-up in small windows, so that its close button stays visible. */
const scale = Math.min(1, Screen.width / 320, Screen.height / 560);

/**
 * `scale` is computed once, when the module loads. A window of 320 by 504 gives min(1, 1, 0.9) =
 * 0.9, so the 280 by 450 picture appears as 252 by 405.
 */
const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', transform: [{ scale }] },
  picture: { width: 280, height: 450, borderRadius: 10 },
  below: { marginTop: 20 },
  icon: { width: 30, height: 30 },
  box: { width: 300, height: 470 },
  window: { position: 'absolute', left: 10, bottom: 0, width: 280, height: 450 },
  long: { width: 280, height: 800 },
  corner: { position: 'absolute', top: 0, right: 0 },
  invitation: { width: 280, height: 65 },
});
