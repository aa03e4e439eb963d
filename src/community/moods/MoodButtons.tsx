/*
 * Provides the buttons for liking a mood and commenting on it. A like goes to the service first,
 * and the answer is then written to the shared mood record, from which the new heart and count
 * reach the button as props. Opening the comments is left to the caller.
 */
import { Image, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import type { MoodRecord } from '@/api/moods';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { ask, reasonOf } from '@/models/ask';
import { API } from '@/services/endpoints';
import { Navigator } from '@/services/navigation/Navigator';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { useSend } from '@/widgets/form/useSend';
import unliked from '~assets/images/mood_wall_like.png';
import liked from '~assets/images/mood_wall_liked.png';
import comment from '~assets/images/mood_wall_write_comment.png';

import { writing } from './look';
import { changeMood } from './moods';

interface LikeProps {
  mood: MoodRecord;
  style?: StyleProp<ViewStyle>;
  /** Called after the user has added or removed a like. */
  onLiked?: () => void;
}

/** Likes a mood ("I feel the same"). The button only changes after the service has stored the like. */
export function LikeButton({ mood, style, onLiked }: LikeProps) {
  const { send } = useSend();
  const { id, likes, is_like: isLiked } = mood;

  async function like() {
    // Type 1 adds a like and type 2 removes it, depending on the state that was last rendered.
    const { result } = await ask(API.moodWall.likes, { id, type: isLiked ? 2 : 1 });
    // Takes the total from the answer instead of adding 1 to the old one, so likes by others in
    // the meantime are included. A failed request throws before this line, which leaves the record
    // unchanged and skips `onLiked`.
    changeMood(id, { is_like: !isLiked, likes: result.likes });
    onLiked?.();
    Tools.UMeng.Event('MoodWallLike');
  }
  const tell = (failure: unknown) => Tools.toast(reasonOf(failure, '点赞出了点问题，请重试'), { position: 'center' });
  // Signed-out users go to the login page and nothing is sent. A count of 0 is hidden, though the
  // label still reads it out.
  return (
    <Touchable
      aria-label={`同感 ${likes}`}
      aria-selected={isLiked}
      style={[styles.button, style]}
      onPress={() => (User.isLogin ? void send(like, tell) : new Navigator().push('preLogin'))}
    >
      <Image source={isLiked ? liked : unliked} style={styles.hearts} />
      {likes > 0 && <Text style={styles.count}>{likes}</Text>}
    </Touchable>
  );
}

/** Buttons to like a mood and to comment on it. */
export function MoodButtons({ mood, onComments }: { mood: MoodRecord; onComments: () => void }) {
  // Both buttons take their numbers from `mood`, so the caller has to pass the current record.
  return (
    <View style={styles.row}>
      <LikeButton mood={mood} style={pill} />
      <Touchable aria-label={`评论 ${mood.comments}`} style={[styles.button, pill]} onPress={onComments}>
        <Image source={comment} style={styles.comment} />
        {mood.comments > 0 && <Text style={styles.count}>{mood.comments}</Text>}
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'center', gap: 24 },
  button: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  pill: { width: 88, height: 36, borderRadius: 18, backgroundColor: Colors.goldenYellow },
  hearts: { width: 27, height: 20 },
  comment: { width: 19, height: 21 },
  count: { marginLeft: 6, fontSize: 12, color: writing },
});

/**
 * Shared so that other buttons can have the same shape. The components above may use it because
 * they read it only when they render, after the module has been evaluated.
 */
export const { pill } = styles;
