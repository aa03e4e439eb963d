import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { Navigator } from '@/services/navigation/Navigator';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import likesLantern from '~assets/images/mood_wall_index_likes.png';
import musicLantern from '~assets/images/mood_wall_music.png';
import own from '~assets/images/mood_wall_my.png';
import write from '~assets/images/mood_wall_publish.png';
import others from '~assets/images/mood_wall_reload.png';

import { paper, writing } from './look';
import { useStatistics } from './useStatistics';

interface Props {
  navigator: Navigator;
  isMuted: boolean;
  onMusic: () => void;
  /** Called when the user wants to see other moods. */
  onReload: () => void;
}

/** The controls over the wall: music, counts and new likes at the top, buttons at the bottom. */
export function WallControls({ navigator, isMuted, onMusic, onReload }: Props) {
  const {
    mood_count: moods,
    participants,
    not_read_likes_count: likes,
    not_read_comments_count: comments,
  } = useStatistics();
  const open = (route: 'moodWallPublish' | 'moodWallMy' | 'moodWallMyLikes') => () =>
    navigator.push(User.isLogin ? route : 'preLogin');
  const showLikes = open('moodWallMyLikes');
  return (
    <View style={styles.layer} pointerEvents="box-none">
      <View style={styles.header} pointerEvents="box-none">
        <Button label={isMuted ? '播放音乐' : '关闭音乐'} picture={musicLantern} onPress={onMusic}>
          {isMuted && <View style={styles.mute} />}
        </Button>
        <View style={styles.counts}>
          <Text style={styles.count}>当前心情：{moods}条</Text>
          <Text style={styles.count}>参与人数：{participants}人</Text>
        </View>
        <Button label="收到的同感" picture={likesLantern} onPress={showLikes} />
      </View>
      {likes > 0 && (
        <Touchable style={styles.news} onPress={showLikes}>
          <Text style={styles.newsText}>收到{likes}个同感</Text>
        </Touchable>
      )}
      <View style={styles.footer} pointerEvents="box-none">
        <Button label="写心情" picture={write} onPress={open('moodWallPublish')} />
        <Button label="换一批" picture={others} onPress={onReload} />
        <Button label="我的" picture={own} onPress={open('moodWallMy')}>
          {comments > 0 && (
            <View style={styles.badge}>
              <Text style={styles.badgeText}>{comments > 99 ? '99+' : comments}</Text>
            </View>
          )}
        </Button>
      </View>
    </View>
  );
}

interface ButtonProps {
  label: string;
  picture: ImageSourcePropType;
  onPress: () => void;
  children?: React.ReactNode;
}

function Button({ label, picture, onPress, children }: ButtonProps) {
  return (
    <Touchable aria-label={label} onPress={onPress}>
      <Image source={picture} />
      {children}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill },
  header: { flexDirection: 'row', justifyContent: 'center', alignItems: 'center', paddingTop: 5 },
  counts: {
    width: Screen.width - 196,
    paddingVertical: 8,
    borderRadius: 12,
    alignItems: 'center',
    backgroundColor: paper,
  },
  count: { fontSize: 12, lineHeight: 18, color: writing },
  mute: {
    position: 'absolute',
    left: 20,
    top: 42,
    width: 30,
    height: 2,
    backgroundColor: '#000000',
    transform: [{ rotate: '45deg' }],
  },
  news: {
    position: 'absolute',
    top: 82,
    alignSelf: 'center',
    width: 190,
    height: 30,
    borderRadius: 4,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: paper,
    boxShadow: '0 2px 8px rgba(0,0,0,.3)',
  },
  newsText: { fontSize: 17, color: writing },
  footer: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: Screen.isIPhoneX ? 30 : 10,
    flexDirection: 'row',
    justifyContent: 'space-evenly',
  },
  badge: {
    position: 'absolute',
    right: 6,
    top: 0,
    minWidth: 20,
    paddingHorizontal: 5,
    borderRadius: 7.5,
    alignItems: 'center',
    backgroundColor: Colors.red,
  },
  badgeText: { fontSize: 12, color: '#fff' },
});
