import { memo } from 'react';
import { type ImageStyle, type StyleProp, type ViewStyle } from 'react-native';

import type { UserRecord } from '@/api/people';
import { Touchable } from '@/kit/Touchable';
import { avatarCopy } from '@/platform/pictureCopies';
import { PlainImage } from '@/platform/PlainImage';
import { Navigator } from '@/services/navigation/Navigator';
import blank from '~assets/images/empty.png';
import badge from '~assets/images/icon_vip.png';

interface Props {
  /**
   * A user, or the record of a work that contains the fields of its author. The record is passed unchanged to the
   * user's page.
   */
  user?: Partial<UserRecord>;
  /** The width and height of the picture, in points. */
  width: number;
  borderRadius?: number;
  /**
   * The base size of the verification badge in points, which is drawn 1.25 or 1.5 times as large. Defaults to 30% of
   * `width`.
   */
  vIconSize?: number;
  vIconStyle?: StyleProp<ImageStyle>;
  hideVIcon?: boolean;
  avatarStyle?: StyleProp<ImageStyle>;
  style?: StyleProp<ViewStyle>;
  /** Called when the user taps the picture. By default, a tap opens the user's page. */
  showUserIndex?: () => void;
}

/** The largest width, in points, at which the small copy of a picture is as sharp as the picture itself. */
const WIDEST_COPY = 64;

/** Opens a user's page, even if the current screen is another user's page. */
export const showUser = (user?: Partial<UserRecord>) => {
  // Anonymous authors and closed accounts have the id 0 and no page.
  if (user && user.user_id !== 0) new Navigator().push('userIndex', { _user: user });
};

/** A user's profile picture, with a badge for verified accounts. A tap opens the user's page. */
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
  const copy = avatarCopy(user?.avatar);
  const address = width <= WIDEST_COPY ? copy : user?.avatar;
  return (
    <Touchable style={[frame, style]} aria-label={user?.username} onPress={showUserIndex}>
      {/* Most users come from a list, which has loaded the copy. It is visible until the large picture has loaded, and
          slightly smaller, so that its edge can't be seen around the picture. */}
      {copy !== address && (
        <PlainImage
          fit="cover"
          source={{ uri: copy }}
          style={{ position: 'absolute', margin: 1, width: width - 2, height: width - 2, borderRadius }}
        />
      )}
      <PlainImage
        fit="cover"
        source={address ? { uri: address } : blank}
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
