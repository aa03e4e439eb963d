import { Image, StyleSheet } from 'react-native';

import shade from '~assets/images/video_shade.png';

/** A dark gradient at the bottom of a picture or video, so that the text on it stays readable. */
export const Shade = () => <Image source={shade} resizeMode="stretch" style={styles.shade} />;

const styles = StyleSheet.create({
  shade: { position: 'absolute', left: 0, right: 0, bottom: 0, width: '100%', height: 420, pointerEvents: 'none' },
});
