import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';

interface Props {
  /** The number of lines that are visible before the user expands the text. */
  numberOfLines: number;
  containerStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  children: ReactNode;
}

/** A text that shows its first lines, with a button to expand it. */
export function ExpandableText({ numberOfLines, containerStyle, textStyle, children }: Props) {
  const [isWhole, setWhole] = useState(false);
  const [seenHeight, setSeenHeight] = useState(0);
  const [wholeHeight, setWholeHeight] = useState(0);
  const isCut = wholeHeight > seenHeight + 1;
  return (
    <View style={containerStyle}>
      <Text
        style={textStyle}
        numberOfLines={isWhole ? undefined : numberOfLines}
        onLayout={({ nativeEvent }) => setSeenHeight(nativeEvent.layout.height)}
      >
        {children}
      </Text>
      {/* No platform reports the full height of a truncated text, so the whole text is also rendered invisibly and measured. */}
      <Text
        style={[textStyle, styles.measure]}
        aria-hidden
        onLayout={({ nativeEvent }) => setWholeHeight(nativeEvent.layout.height)}
      >
        {children}
      </Text>
      {(isWhole || isCut) && (
        <Touchable style={styles.button} onPress={() => setWhole(!isWhole)}>
          <Text style={styles.buttonText}>{isWhole ? '收起' : '展开'}</Text>
        </Touchable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  measure: { position: 'absolute', left: 0, right: 0, opacity: 0, pointerEvents: 'none' },
  button: { alignSelf: 'flex-start', paddingVertical: 4 },
  buttonText: { fontSize: 13, color: Colors.goldenYellow },
});
