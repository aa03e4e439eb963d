/*
 * Provides the buttons beside the text field of a message bar. They keep no state: the parent says
 * whether the emoji panel is open or a message is being posted, and receives the taps. All of them
 * share one button style, so they line up and can replace each other without moving the row.
 */
import { ActivityIndicator, Image, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import addIcon from '~assets/images/chat_add.png';
import emojiIcon from '~assets/images/chat_emoji.png';
import keyboardIcon from '~assets/images/chat_keyboard.png';

interface EmojiButtonProps {
  isOpen: boolean;
  onOpen: () => void;
  onKeyboard: () => void;
}

/**
 * `isOpen` selects the label, the image and the callback together. They have to agree, as the
 * button shows what the next tap will open, not what is open now.
 */
export function EmojiButton({ isOpen, onOpen, onKeyboard }: EmojiButtonProps) {
  return (
    <Touchable aria-label={isOpen ? '键盘' : '表情'} style={styles.button} onPress={isOpen ? onKeyboard : onOpen}>
      <Image source={isOpen ? keyboardIcon : emojiIcon} style={styles.icon} />
    </Touchable>
  );
}

interface SendButtonProps {
  isPosting: boolean;
  /** Shows the button as plain text, without a background. */
  isPlain?: boolean;
  onPress: () => void;
}

export function SendButton({ isPosting, isPlain, onPress }: SendButtonProps) {
  // The spinner replaces the button while a message is being posted, so a second tap can't send it
  // again. It has no `onPress` and uses the button's style to keep the height of 45 points.
  if (isPosting) return <ActivityIndicator color={Colors.grey} style={styles.button} />;
  return (
    <Touchable style={styles.button} onPress={onPress}>
      <View style={!isPlain && styles.box}>
        <Text maxScale={1} style={isPlain ? styles.plainWord : styles.word}>
          发送
        </Text>
      </View>
    </Touchable>
  );
}

export function AddButton({ onPress }: { onPress: () => void }) {
  return (
    <Touchable aria-label="添加图片" style={styles.button} onPress={onPress}>
      <Image source={addIcon} style={styles.icon} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  button: { minWidth: 40, height: 45, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 32, height: 32 },
  box: { paddingHorizontal: 6, paddingVertical: 5, borderRadius: 5, backgroundColor: Colors.goldenYellow },
  word: { fontSize: 13, color: '#000000' },
  plainWord: { fontSize: 16, color: Colors.goldenYellow },
});
