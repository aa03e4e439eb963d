import { useEffect, useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Touchable } from '@/kit/Touchable';
import { Config } from '@/services/Config';
import { Screen } from '@/theme/Screen';
import tips1 from '~assets/images/tips_1.png';
import tips2 from '~assets/images/tips_2.png';
import tips3 from '~assets/images/tips_3.png';
import tips4 from '~assets/images/tips_4.png';
import tips5 from '~assets/images/tips_5.png';
import tips6 from '~assets/images/tips_6.png';
import tips7 from '~assets/images/tips_7.png';
import tips8 from '~assets/images/tips_8.png';

import { useLayOver } from '../../workbench/showTips';

const storageKey = 'pe-editor-v2-first';

/** Shows tips when the user opens the editor for the first time, until the user has seen or closed them. */
export function EditorTips() {
  const [isFirst, setFirst] = useState(false);
  // The overlay opens only after its first picture has loaded, so that it never covers the editor without showing a
  // tip.
  const [hasLoaded, setLoaded] = useState(false);
  useEffect(() => {
    Config.getItem(storageKey).then(
      (seen) => setFirst(!seen),
      () => undefined,
    );
  }, []);
  function close() {
    setFirst(false);
    Config.setItem(storageKey, 'true').catch(() => undefined);
  }
  useLayOver(isFirst && hasLoaded, <EditorTipsOverlay onClose={close} />, close);
  return isFirst && <Image source={tips1} style={styles.unseen} onLoad={() => setLoaded(true)} />;
}

/** The width of the tips' pictures, in the same unit as their heights below. */
const pictureWidth = 2250;

/** The pictures of the tips, and their text for screen readers. */
const tips: { picture: ImageSourcePropType; height: number; words: string }[] = [
  { picture: tips1, height: 927, words: '在图上写一句话：点“加字”，再改成你想说的' },
  { picture: tips2, height: 927, words: '想不出写什么？“AI加字”看看画面，替你选一句诗' },
  { picture: tips3, height: 2559, words: '点一下文字，换内容、字体、大小、颜色和排列方向，再拖一拖，放到合适的地方' },
  { picture: tips4, height: 2280, words: '两指放大缩小。拖动、旋转、叠放都在选中之后' },
  { picture: tips5, height: 927, words: '换个画面比例：“构图”里还有圆窗、花窗和相框' },
  { picture: tips6, height: 927, words: '添些小东西：“贴纸”随手贴，“加图”叠照片' },
  { picture: tips7, height: 927, words: '修一修，盖个印：“修图”调照片，“水印”留名字' },
  { picture: tips8, height: 2433, words: '做好了？点右上角的“下一步”，发布给大家看，也可以同时存进相册' },
];

function EditorTipsOverlay({ onClose }: { onClose: () => void }) {
  const [active, setActive] = useState(0);

  function next() {
    if (active === tips.length - 1) onClose();
    else setActive(active + 1);
  }

  const scale = Screen.width / pictureWidth;
  return (
    <View style={styles.layer}>
      <Touchable aria-label={`${tips[active].words}。下一条提示`} style={StyleSheet.absoluteFill} onPress={next}>
        {/* Renders the pictures of all tips, so that the next tip appears without a delay. */}
        {tips.map(({ picture, height }, step) => (
          <Image
            key={step}
            source={picture}
            resizeMode="contain"
            style={[styles.picture, { width: Screen.width, height: height * scale }, step !== active && styles.waiting]}
          />
        ))}
      </Touchable>
      <Touchable aria-label="关闭提示" style={styles.close} onPress={onClose}>
        <Icons.Ionicons name="ios-close" size={30} color="#fff" />
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, backgroundColor: '#000000bb' },
  picture: { position: 'absolute', left: 0, bottom: Screen.isIOSNotch ? 16 : 0 },
  waiting: { opacity: 0 },
  unseen: { position: 'absolute', width: 1, height: 1, opacity: 0 },
  close: { position: 'absolute', right: 15, top: Screen.navBarHeight + 10 },
});
