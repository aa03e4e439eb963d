import { useEffect, useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Reload } from '@/kit/Reload';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useAppEvent } from '@/kit/useAppEvent';
import { useLoad } from '@/kit/useLoad';
import { changeSetting, useSetting } from '@/kit/useSetting';
import { useUserId } from '@/models/useRecords';
import { RetriedImage } from '@/platform/RetriedImage';
import type { NoParams } from '@/services/navigation/routes';
import { Tools } from '@/services/Tools';
import { toast } from '@/services/tools/feedback';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { cannotBePlayed } from '@/widgets/MusicPlayer';
import cardMode from '~assets/images/mood_wall_card.png';
import danmuMode from '~assets/images/mood_wall_danmu.png';

import { DanmuRow } from './DanmuRow';
import { moodGround, moodKinds, moodMusic } from './look';
import { MoodCards } from './MoodCards';
import { loadWall } from './moods';
import { useWallMusic } from './useWallMusic';
import { WallControls } from './WallControls';

declare module '@/services/navigation/routes' {
  interface Routes {
    moodWallIndex: NoParams;
  }
}

const ROWS = 4;
/** The distance from the top of the wall to its first row, and the height that isn't available to rows, in points. */
const FIRST_ROW = 114;
const AROUND = 234 + (Screen.isIPhoneX ? 20 : 0);

const tuneOf = (kind: number) => ({ kind, variant: Math.random() < 0.5 ? 1 : 2 });
const anyTune = () => tuneOf(moodKinds[Math.floor(Math.random() * moodKinds.length)]);

/** The mood wall: short messages about how users feel today, which float across the screen or are shown as cards. */
export default function MoodWallIndex() {
  const navigator = useNavigator();
  const mode = useSetting<'danmu' | 'card'>('mood-wall-list-mode', 'danmu');
  const isMuted = useSetting<boolean>('mood-wall-music-muted', false);
  const [tune, setTune] = useState(anyTune);
  /** Whether the user has just turned the music on. Only then are they told if it can't be played. */
  const isAwaited = useRef(false);
  useWallMusic(moodMusic(tune.kind, tune.variant), isMuted === false, () => {
    if (isAwaited.current) toast(cannotBePlayed);
    isAwaited.current = false;
  });
  function toggleMusic() {
    isAwaited.current = isMuted === true;
    void changeSetting('mood-wall-music-muted', () => isMuted === false);
  }

  const [ask, setAsk] = useState({ which: 'latest' as 'latest' | 'random', turn: 0 });
  const change = (which: typeof ask.which) => setAsk(({ turn }) => ({ which, turn: turn + 1 }));
  // The user id is part of the key, because the response contains the user's own likes.
  const question = `${ask.turn} ${useUserId()}`;
  const { value: ids, isLoading, hasFailed, reload } = useLoad(() => loadWall(ask.which), question);

  useEffect(() => Tools.UMeng.Event('MoodWallIndex'), []);
  useAppEvent('mood-wall-published', (kind) => {
    setTune(tuneOf(kind));
    change('latest');
  });

  const room = (Screen.bodyHeight - AROUND) / ROWS;
  const toggle = mode && (
    <ModeToggle mode={mode} onChange={(other) => changeSetting('mood-wall-list-mode', () => other)} />
  );
  return (
    <BasePage navItems={{ title: { text: '心情墙' }, rightItem: { component: toggle } }} isLoading={isLoading}>
      <View style={styles.wall}>
        <Ground kind={tune.kind} />
        {ids && mode === 'card' && <MoodCards key={question} ids={ids} navigator={navigator} />}
        {ids &&
          mode === 'danmu' &&
          Array.from({ length: ROWS }, (_, row) => (
            <DanmuRow
              key={`${question} ${row}`}
              ids={ids.filter((_id, index) => index % ROWS === row)}
              top={FIRST_ROW + row * room}
              room={room}
              navigator={navigator}
            />
          ))}
        {hasFailed && <Reload style={styles.failed} onReload={reload} />}
        <WallControls
          navigator={navigator}
          isMuted={isMuted === true}
          onMusic={toggleMusic}
          onReload={() => change('random')}
        />
      </View>
    </BasePage>
  );
}

/** A button that switches between floating messages and cards. */
function ModeToggle({ mode, onChange }: { mode: 'danmu' | 'card'; onChange: (mode: 'danmu' | 'card') => void }) {
  const isDanmu = mode === 'danmu';
  return (
    <Touchable style={styles.mode} onPress={() => onChange(isDanmu ? 'card' : 'danmu')}>
      <Image source={isDanmu ? cardMode : danmuMode} style={styles.modeIcon} />
      <Text style={styles.modeName}>{isDanmu ? '卡片模式' : '弹幕模式'}</Text>
    </Touchable>
  );
}

const TILE = 240;

/** The background of the wall, a picture that is repeated as tiles. */
function Ground({ kind }: { kind: number }) {
  const count = Math.ceil(Screen.width / TILE) * Math.ceil(Screen.bodyHeight / TILE);
  return (
    <View style={[styles.ground, { width: Math.ceil(Screen.width / TILE) * TILE }]} pointerEvents="none">
      {Array.from({ length: count }, (_, index) => (
        <RetriedImage key={index} source={moodGround(kind)} style={styles.tile} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  wall: { flex: 1, overflow: 'hidden' },
  failed: { backgroundColor: 'transparent' },
  ground: { position: 'absolute', flexDirection: 'row', flexWrap: 'wrap' },
  tile: { width: TILE, height: TILE },
  mode: { alignItems: 'center', paddingHorizontal: 12 },
  modeIcon: { width: 22, height: 22 },
  modeName: { fontSize: 8, color: Theme.common.fontColor },
});
