/*
 * Requests 16 suggested people and lists them, each with a follow button of their own, above a
 * button that follows all of them in a single request. When that request succeeds, the page closes
 * and the rest of the app hears of it a second later. When it fails, the page stays and the button
 * comes back. A ref and a state both track the running request: the ref blocks repeated taps, the
 * state swaps the button for a spinner.
 */
import { useRef, useState } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Reload } from '@/kit/Reload';
import { useBack, useClose, useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useLoad } from '@/kit/useLoad';
import { UserFollow } from '@/models/UserFollow';
import { avatarCopy } from '@/platform/pictureCopies';
import { RetriedImage } from '@/platform/RetriedImage';
import type { NoParams } from '@/services/navigation/routes';
import { Colors } from '@/theme/Colors';
import { FollowButton } from '@/widgets/FollowButton';
import { AuthFormStyles as styles } from '@/widgets/form/AuthFormStyles';
import { FormButton } from '@/widgets/form/FormButton';

declare module '@/services/navigation/routes' {
  interface Routes {
    recommendUsers: NoParams;
  }
}

/** Suggests people to follow to newly registered users. */
export default function RecommendUsers() {
  const navigator = useNavigator();
  const close = useClose();
  // Until there is a value, `people` is an empty array, which keeps the button for following
  // everybody inactive. A failure replaces only the list; the heading and the footer stay.
  const { value: people = [], isLoading, hasFailed, reload } = useLoad(() => User.getRecommendUser({ nums: 16 }));
  const [isFollowing, setFollowing] = useState(false);
  // A ref changes at once, while `isFollowing` changes only with the next render. A quick second
  // tap would get past a check of the state.
  const isAsking = useRef(false);
  // The back key doesn't close this page. Users who don't want to follow anybody tap the close button.
  useBack(() => true);

  async function followAll() {
    if (isAsking.current || people.length === 0) return;
    isAsking.current = true;
    setFollowing(true);
    try {
      await UserFollow.follow({ followId: people.map(({ user_id }) => user_id), ignoreEvent: true });
      close();
      // The timer isn't cleared, so the event goes out although the page has been closed.
      // `FollowsFeed` listens for it to load its list again.
      setTimeout(() => EventEmitter.emit('user-follow'), 1000);
    } catch {
      // The request has already shown the error to the user.
      isAsking.current = false;
      // Only a failure unlocks the button. After a success the ref stays true, so taps while the
      // page closes send nothing.
      setFollowing(false);
    }
  }
  return (
    <BasePage navItems={{ leftItem: { icon: 'md-close' } }} isLoading={isLoading}>
      <View style={styles.headerBox}>
        <Text style={styles.headerText}>和TA们一起交流吧！</Text>
        <Text style={styles.headerText2}>为你推荐志趣相投的朋友</Text>
      </View>
      {hasFailed ? (
        <Reload onReload={reload} />
      ) : (
        <ScrollView contentContainerStyle={own.list}>
          {people.map((person) => (
            <Touchable
              key={person.user_id}
              style={styles.userBox}
              onPress={() => navigator.push('userIndex', { _user: person })}
            >
              <View style={styles.userAvtarBox}>
                <RetriedImage source={{ uri: avatarCopy(person.avatar) }} style={styles.userAvatar} />
              </View>
              <View style={[styles.userRight, own.row]}>
                <Text style={[styles.usernameText, own.name]} numberOfLines={1}>
                  {person.username}
                </Text>
                <FollowButton
                  followUser={person}
                  showUnFollow
                  containerStyle={styles.followBox}
                  followedBoxStyle={[styles.followBox, own.followed]}
                  textStyle={own.follow}
                />
              </View>
            </Touchable>
          ))}
        </ScrollView>
      )}
      <View style={styles.footerButtonBox}>
        {isFollowing ? (
          <ActivityIndicator size="small" color={Colors.grey} />
        ) : (
          <FormButton title="全部关注" isActive={people.length > 0} onPress={() => void followAll()} />
        )}
      </View>
    </BasePage>
  );
}

/**
 * In the style arrays above, these come after the shared form styles and therefore win where both
 * set the same property.
 */
const own = StyleSheet.create({
  list: { paddingBottom: 110 },
  row: { borderBottomColor: Colors.border },
  name: { flex: 1 },
  followed: { backgroundColor: Colors.grey },
  follow: { fontSize: 14, color: '#191a1d' },
});
