/*
 * Fills the wait with a picture, the sentence, its author if there is one, and a progress ring.
 * The percentage comes from a timer in `useProgress` and is not tied to the real search. It flows
 * into `ProgressRing`, which shows it as an arc and as a whole number. The timer runs until the
 * component is unmounted.
 */
import { useEffect, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import Svg, { Circle } from 'react-native-svg';

import { Text } from '@/kit/Text';
import type { SentenceRecord } from '@/models/records';
import { Sentence } from '@/models/Sentence';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import loginBackground from '~assets/images/login_background.png';

/** Shown while a photo for a sentence is looked for. */
export function PhotoSearch({ sentence }: { sentence?: SentenceRecord }) {
  const author = new Sentence(sentence).getAuthorSource();
  return (
    <View style={styles.page}>
      <View style={styles.picture}>
        <Image source={loginBackground} resizeMode="contain" style={styles.landscape} />
      </View>
      <View style={styles.words}>
        <Text style={styles.content}>{sentence?.content}</Text>
        {author && <Text style={styles.author}>{author}</Text>}
      </View>
      <ProgressRing percent={useProgress()} />
    </View>
  );
}

/**
 * The percentage that the steps approach. Each step covers 60% of what is left: 0, 58.8, 82.3,
 * 91.7 and so on.
 */
const end = 98;

/** Goes on in ever smaller and slower steps, and never arrives: nobody knows how long it takes. */
function useProgress(): number {
  const [percent, setPercent] = useState(0);
  useEffect(() => {
    let duration = 400;
    let timer: ReturnType<typeof setTimeout>;
    // The first step runs at once, the next after 400 ms, then 440 ms, 484 ms and so on. The
    // update takes a function because the effect runs only once: a `percent` read here would
    // remain 0.
    function step() {
      setPercent((known) => known + 0.6 * (end - known));
      timer = setTimeout(step, duration);
      duration *= 1.1;
    }
    step();
    // Each step stores its new timer in `timer`, so this cancels the pending one and ends the
    // chain.
    return () => clearTimeout(timer);
  }, []);
  return percent;
}

const radius = 20;
/**
 * The circumference, about 125.7. The single dash is as long as the whole circle, and the offset
 * hides the part not yet reached: at 58.8% it is 0.412 · 125.7, about 51.8.
 */
const around = 2 * Math.PI * radius;

/**
 * A circle's stroke starts at three o'clock, so `styles.circle` rotates the drawing by -90° to let
 * the arc start at the top. The label lies outside the rotated `Svg` and stays upright.
 */
function ProgressRing({ percent }: { percent: number }) {
  return (
    <View role="progressbar" aria-valuenow={Math.floor(percent)} style={styles.ring}>
      <Svg width={48} height={48} style={styles.circle}>
        <Circle cx={24} cy={24} r={radius} fill="none" stroke="#f0f0f0" strokeOpacity={0.2} strokeWidth={3} />
        <Circle
          cx={24}
          cy={24}
          r={radius}
          fill="none"
          stroke={Colors.goldenYellow}
          strokeWidth={3}
          strokeLinecap="round"
          strokeDasharray={[around]}
          strokeDashoffset={around * (1 - percent / 100)}
        />
      </Svg>
      <Text maxScale={1} style={styles.percent}>{`${Math.floor(percent)}%`}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', backgroundColor: Theme.background },
  picture: { width: Screen.width, height: Screen.width, alignItems: 'center', justifyContent: 'center' },
  landscape: { width: Screen.width - 40, height: Screen.width - 40 },
  words: { height: 140, marginHorizontal: 40, alignItems: 'center' },
  content: { fontSize: 14, lineHeight: 20, fontWeight: 'bold', textAlign: 'center', color: Theme.common.fontColor },
  author: { marginTop: 20, fontSize: 12, color: Theme.common.fontColorLight },
  ring: { position: 'absolute', bottom: 10, width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
  circle: { position: 'absolute', transform: [{ rotate: '-90deg' }] },
  percent: { fontSize: 10, color: Colors.blue },
});
