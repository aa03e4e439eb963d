import { memo } from 'react';
import { type ImageStyle, type StyleProp, type ViewStyle } from 'react-native';

import type { UserRecord } from '@/api/people';
import { Touchable } from '@/kit/Touchable';
import { PlainImage } from '@/platform/PlainImage';
import { Navigator } from '@/services/navigation/Navigator';
import blank from '~assets/images/empty.png';
import badge from '~assets/images/icon_vip.png';

interface Props {
  /** Also a work's record that carries its author's fields. The user's page gets it as it is. */
  user?: Partial<UserRecord>;
  /** The side of the picture. */
  width: number;
  borderRadius?: number;
  /** The size from which the badge's own is reckoned; 0.3 of the width when absent. */
  vIconSize?: number;
  vIconStyle?: StyleProp<ImageStyle>;
  hideVIcon?: boolean;
  avatarStyle?: StyleProp<ImageStyle>;
  style?: StyleProp<ViewStyle>;
  /** What a tap does in place of opening the user's page. */
  showUserIndex?: () => void;
}

/** Opens a person's page, also over somebody else's. */
export const showUser = (user?: Partial<UserRecord>) => {
  // Somebody anonymous has no page, and who has closed the account none any more.
  if (user && user.user_id !== 0) new Navigator().push('userIndex', { _user: user });
};

/** A person's picture, with a badge for a verified account. A tap opens their page. */
export const UserAvatar = memo(function UserAvatar({
  user,
  width,
  borderRadius = 200,
  vIconSize = 0.3 * width,
  vIconStyle,
  hideVIcon,
  avatarStyle,
  style = { paddingLeft: Math.min(10, 0.2 * width) },
  showUserIndex = () => showUser(user),
}: Props) {
  const badgeSize = vIconSize > 10 ? 1.25 * vIconSize : 1.5 * vIconSize;
  const frame: ViewStyle = {
    width: 1.2 * width,
    height: 1.32 * width,
    paddingLeft: 0.05 * width,
    justifyContent: 'center',
    overflow: 'hidden',
  };
  return (
    <Touchable style={[frame, style]} aria-label={user?.username} onPress={showUserIndex}>
      <PlainImage
        fit="cover"
        source={user?.avatar ? { uri: user.avatar } : blank}
        style={[{ width, height: width, borderRadius }, avatarStyle]}
      />
      {user?.isV && !hideVIcon && (
        <PlainImage
          source={badge}
          style={[
            { position: 'absolute', right: 0, bottom: 0.25 * badgeSize, width: badgeSize, height: badgeSize },
            vIconStyle,
          ]}
        />
      )}
    </Touchable>
  );
});
