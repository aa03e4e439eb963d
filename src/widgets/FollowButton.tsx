import { type ReactElement, useRef, useState } from 'react';
import { ActivityIndicator, type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native';

import type { UserRecord } from '@/api/people';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useFollowed, useUserId } from '@/models/useRecords';
import { UserFollow } from '@/models/UserFollow';
import { Navigator } from '@/services/navigation/Navigator';
import { Colors } from '@/theme/Colors';

interface Props {
  followUser: Pick<UserRecord, 'user_id' | 'username'> & Partial<UserRecord>;
  /** Shows that the person isn't followed yet, and takes no taps. */
  skipPress?: boolean;
  /** The user has followed the person here, left them, or begun to write to them. */
  onUse?: () => void;
  /** Before "关注". */
  icon?: ReactElement;
  showUsername?: boolean;
  /** "关注" when absent. */
  followText?: string;

  // what is there for somebody who is followed; nothing when none of these is set
  showUnFollow?: boolean;
  unfollowedText?: string;
  showSendMessage?: boolean;
  sendMessageText?: string;
  /** And nothing for somebody who isn't. */
  showSendMessageOnly?: boolean;

  containerStyle?: StyleProp<ViewStyle>;
  followedContainerStyle?: StyleProp<ViewStyle>;
  followedBoxStyle?: StyleProp<ViewStyle>;
  sendMessageBoxStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  unfollowTextStyle?: StyleProp<TextStyle>;
  /** These two are added for "发消息". */
  followedTextStyle?: StyleProp<TextStyle>;
  sendMessageTextStyle?: StyleProp<TextStyle>;
}

/** Follows a person, and then leaves them or writes to them. Nobody sees it beside their own name. */
export function FollowButton(props: Props) {
  const { followUser, showUsername, showUnFollow, showSendMessage, showSendMessageOnly, textStyle } = props;
  const { followedContainerStyle, followedBoxStyle = followedContainerStyle } = props;
  const { sendMessageBoxStyle = followedContainerStyle } = props;
  const { user_id: followId, username } = followUser;
  const isFollowed = useFollowed(followId);
  const isOwn = useUserId() === followId;
  const isAsking = useRef(false);
  const [isWaiting, setWaiting] = useState(false);

  /** A failure has been told by the request; the button then shows what still holds. */
  async function change(ask: () => Promise<unknown>) {
    if (isAsking.current) return;
    if (!User.isLogin) {
      new Navigator().push('preLogin');
      return;
    }
    isAsking.current = true;
    setWaiting(true);
    await ask().catch(() => undefined);
    isAsking.current = false;
    setWaiting(false);
  }

  function write() {
    props.onUse?.();
    new Navigator().push('chat', { toUser: followUser });
  }

  if (isOwn || (!isFollowed && showSendMessageOnly)) return null;

  const name = showUsername ? username : '';
  const lines = showUsername ? 1 : undefined;
  const spinner = isWaiting && <ActivityIndicator size="small" color={Colors.grey} />;
  if (!isFollowed) {
    const content = spinner || (
      <>
        {props.icon}
        <Text style={textStyle} numberOfLines={lines}>
          {props.followText ?? '关注'}
          {name}
        </Text>
      </>
    );
    if (props.skipPress) return <View style={props.containerStyle}>{content}</View>;
    return (
      <Touchable
        style={props.containerStyle}
        onPress={() => void change(() => UserFollow.follow({ followId }).then(props.onUse))}
      >
        {content}
      </Touchable>
    );
  }
  if (!showUnFollow && !showSendMessage && !showSendMessageOnly) return null;
  return (
    <View style={followedContainerStyle}>
      {showUnFollow && (
        <Touchable
          style={followedBoxStyle}
          onPress={() => void change(() => UserFollow.unFollow({ followId }).then(props.onUse))}
        >
          {spinner || (
            <Text style={[textStyle, props.unfollowTextStyle]} numberOfLines={lines}>
              {props.unfollowedText ?? '取消关注'}
              {name}
            </Text>
          )}
        </Touchable>
      )}
      {(showSendMessage || showSendMessageOnly) && (
        <Touchable style={sendMessageBoxStyle} onPress={write}>
          <Text style={[textStyle, props.followedTextStyle, props.sendMessageTextStyle]}>
            {props.sendMessageText ?? '发消息'}
          </Text>
        </Touchable>
      )}
    </View>
  );
}
