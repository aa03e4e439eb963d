/*
 * Draws a round avatar, with a placeholder where the author's picture can't be shown.
 */
import type { ImageStyle, StyleProp } from 'react-native';

import { avatarCopy } from '@/platform/pictureCopies';
import { PlainImage } from '@/platform/PlainImage';
import anonymous from '~assets/images/mood_wall_anonymous.png';

interface Props {
  of: { avatar?: string; is_anonymous: boolean };
  size: number;
  style?: StyleProp<ImageStyle>;
}

/** The avatar of a mood's author, or a placeholder for anonymous authors. */
export function MoodAvatar({ of: { avatar, is_anonymous: isAnonymous }, size, style }: Props) {
  // Anonymity wins even if the record contains an avatar. A missing or empty address also leads to
  // the placeholder.
  const source = isAnonymous || !avatar ? anonymous : { uri: avatarCopy(avatar) };
  return (
    <PlainImage fit="cover" source={source} style={[{ width: size, height: size, borderRadius: size / 2 }, style]} />
  );
}
