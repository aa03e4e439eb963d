import type { ReactElement } from 'react';
import { ActivityIndicator, type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native';

import type { UserRecord } from '@/api/people';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useFollowed, useUserId } from '@/models/useRecords';
import { UserFollow } from '@/models/UserFollow';
import { Navigator } from '@/services/navigation/Navigator';
import { Colors } from '@/theme/Colors';

import { useSend } from './form/useSend';

interface Props {
  followUser: Pick<UserRecord, 'user_id' | 'username'> & Partial<UserRecord>;
  /** Only shows "关注" for users who aren't followed yet, and ignores taps. */
  skipPress?: boolean;
  /** Called after the user has followed or unfollowed the person with this button, or has opened a chat with them. */
  onUse?: () => void;
  /** Called before the button opens another screen, which is the chat or, for guests, the sign-in. */
  onLeave?: () => void;
  /** An icon before the button's text "关注". */
  icon?: ReactElement;
  showUsername?: boolean;
  /** The button's text for people who aren't followed yet. Defaults to "关注". */
  followText?: string;

  // What the button shows for people who are already followed. It is hidden for them if none of these props is set.
  showUnFollow?: boolean;
  unfollowedText?: string;
  showSendMessage?: boolean;
  sendMessageText?: string;
  /** Shows the message button for people who are followed, and nothing for others. */
  showSendMessageOnly?: boolean;

  containerStyle?: StyleProp<ViewStyle>;
  followedContainerStyle?: StyleProp<ViewStyle>;
  followedBoxStyle?: StyleProp<ViewStyle>;
  sendMessageBoxStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  unfollowTextStyle?: StyleProp<TextStyle>;
  /** `followedTextStyle` and `sendMessageTextStyle` are added to the style of the text "发消息". */
  followedTextStyle?: StyleProp<TextStyle>;
  sendMessageTextStyle?: StyleProp<TextStyle>;
}

/**
 * A button that follows a person. For people who are already followed, it can offer to unfollow them or to send them a
 * message. It is hidden for the signed-in user's own account.
 */
export function FollowButton(props: Props) {
  const { followUser, showUsername, showUnFollow, showSendMessage, showSendMessageOnly, textStyle } = props;
  const { followedContainerStyle, followedBoxStyle = followedContainerStyle } = props;
  const { sendMessageBoxStyle = followedContainerStyle } = props;
  const { user_id: followId, username } = followUser;
  const isFollowed = useFollowed(followId);
  const isOwn = useUserId() === followId;
  const { send, isSending } = useSend();

  /**
   * Runs one request at a time. If it fails, the request itself has shown the error, and the button returns to its
   * previous state.
   */
  function change(ask: () => Promise<void>) {
    if (User.isLogin) return void send(ask, () => undefined);
    props.onLeave?.();
    new Navigator().push('preLogin');
  }

  function write() {
    props.onUse?.();
    props.onLeave?.();
    new Navigator().push('chat', { toUser: followUser });
  }

  if (isOwn || (!isFollowed && showSendMessageOnly)) return null;

  const name = showUsername ? username : '';
  const lines = showUsername ? 1 : undefined;
  const spinner = isSending && <ActivityIndicator size="small" color={Colors.grey} />;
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
        onPress={() => change(() => UserFollow.follow({ followId }).then(props.onUse))}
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
          onPress={() => change(() => UserFollow.unFollow({ followId }).then(props.onUse))}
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
