import { Image, ImageBackground, StyleSheet, Switch } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import help from '~assets/images/btn_help.png';
import banner from '~assets/images/nft_bg.png';

interface Props {
  enableNFT: boolean;
  onToggle: () => void;
  onHelp?: () => void;
}

/** The banner was designed for a screen that is 375 points wide. */
const scale = (Screen.width - 30) / 345;

/** The switch to record the origin of the pictures. */
export function MintingPanel({ enableNFT, onToggle, onHelp }: Props) {
  return (
    <ImageBackground source={banner} style={styles.banner}>
      {onHelp && (
        <Touchable style={styles.help} hitSlop={12} aria-label="什么是作品存证" onPress={onHelp}>
          <Image source={help} style={styles.helpPicture} />
        </Touchable>
      )}
      <Switch
        aria-label="作品存证"
        value={enableNFT}
        onValueChange={onToggle}
        trackColor={{ false: '#ccc', true: Colors.goldenYellow }}
        thumbColor="#fff"
        {...({ activeThumbColor: '#fff' } as object)}
        style={styles.switch}
      />
    </ImageBackground>
  );
}

const styles = StyleSheet.create({
  banner: { width: Screen.width - 30, height: 70 * scale, marginHorizontal: 15, marginVertical: 10 },
  help: { position: 'absolute', top: 15, left: 157.5 * scale },
  helpPicture: { width: 17, height: 17 },
  switch: {
    position: 'absolute',
    right: 8 * scale,
    bottom: 8 * scale,
    transform: Screen.isIOS ? [{ scale: 0.8 }] : [],
  },
});
