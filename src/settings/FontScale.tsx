import { useState } from 'react';
import { StyleSheet, Text as PlatformText, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { withLastLine } from '@/platform/lastLine';
import { Fonts } from '@/services/Fonts';
import type { NoParams } from '@/services/navigation/routes';
import { StoreActions } from '@/store/actions';
import { AppStore } from '@/store/AppStore';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { SliderTrack } from '@/widgets/slider/SliderTrack';

declare module '@/services/navigation/routes' {
  interface Routes {
    fontScale: NoParams;
  }
}

/** The steps of the slider. `label` is written above a step, in the font size `size`. */
const steps = [
  { scale: 0.9, label: '小', size: 11.2 },
  { scale: 1, label: '标准', size: 14 },
  { scale: 1.1, label: '', size: 16.8 },
  { scale: 1.15, label: '', size: 19.6 },
  { scale: 1.2, label: '', size: 22.4 },
  { scale: 1.25, label: '大', size: 25.2 },
];
const last = steps.length - 1;
const standard = 1;

/** Sets the font size of the whole app, with a preview while the user drags the slider. */
export default function FontScale() {
  const [place, setPlace] = useState(() => {
    const step = steps.findIndex(({ scale }) => scale === globalThis.fontScale);
    return (step < 0 ? standard : step) / last;
  });
  const nearest = Math.round(place * last);
  const { scale } = steps[nearest];

  function choose(step: number) {
    setPlace(step / last);
    const { scale: fontScale } = steps[step];
    Fonts.setFontScale(fontScale);
    AppStore.dispatch(StoreActions.textActions.setFontScale({ fontScale }));
  }

  const preview = withLastLine([styles.text, { fontSize: 14 * scale, lineHeight: 20 * scale }]);
  return (
    <BasePage navItems={{ title: { text: '设置字体大小' } }} statusBarStyle="default">
      <View style={styles.body}>
        <View style={styles.box}>
          <PlatformText allowFontScaling={false} style={preview}>
            拖动下面的滑块，可设置字体大小
          </PlatformText>
        </View>
        <View style={styles.box}>
          <PlatformText allowFontScaling={false} style={preview}>
            设置后，会改变QuilletApp界面的字体的大小。如有问题，请在“意见反馈”里和我们联系。
          </PlatformText>
        </View>
      </View>
      <View style={styles.footer}>
        <View style={styles.labels}>
          {steps.map(({ scale: step, label, size }) => (
            <View key={step} style={styles.mark}>
              <PlatformText allowFontScaling={false} style={[styles.text, { fontSize: size }]}>
                {label}
              </PlatformText>
              <View style={styles.tick} />
            </View>
          ))}
        </View>
        <View style={styles.slider}>
          <SliderTrack
            place={place}
            label="字体大小"
            value={steps[nearest].label || `${Math.round(scale * 100)}%`}
            onMove={setPlace}
            onRelease={(reached) => choose(Math.round(reached * last))}
            onStep={(direction) => choose(Math.min(Math.max(nearest + direction, 0), last))}
          />
        </View>
      </View>
    </BasePage>
  );
}

const styles = StyleSheet.create({
  body: { flex: 1, padding: 16, backgroundColor: Theme.background },
  box: { marginBottom: 16, padding: 16, borderRadius: 8, backgroundColor: Theme.backgroundLight },
  text: { color: Theme.common.fontColor },
  footer: { paddingTop: 20, paddingBottom: Screen.isIPhoneX ? 50 : 30, backgroundColor: Theme.backgroundLight },
  labels: { flexDirection: 'row', justifyContent: 'space-between', height: 50, paddingHorizontal: 4 },
  mark: { width: 50, alignItems: 'center', justifyContent: 'flex-end' },
  tick: { width: 1, height: 8, marginTop: 6, backgroundColor: Colors.grey },
  slider: { height: 40, marginHorizontal: 18 },
});
