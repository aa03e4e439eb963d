import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { FrontView } from '@/kit/FrontView';
import { Icons } from '@/kit/Icons';
import { outOfSight } from '@/kit/Kept';
import { RisingPanel } from '@/kit/RisingPanel';
import { Touchable } from '@/kit/Touchable';
import { Theme } from '@/theme/Theme';

interface Props {
  isOpen: boolean;
  onClose: () => void;
  /** The content to the left of the close button, such as a title. */
  head: ReactNode;
  children: ReactNode;
  /** A bar on top of the whole sheet, such as the text field for comments. */
  bar?: ReactNode;
}

const TOP = 210;
const HEAD = 44;

/**
 * A sheet over the video feed. A tap outside closes it. Its content stays mounted, so it keeps its state when the sheet
 * opens again.
 */
export function FeedSheet({ isOpen, onClose, head, children, bar }: Props) {
  const [isGone, setGone] = useState(!isOpen);
  if (isOpen && isGone) setGone(false);
  return (
    <FrontView isOpen={isOpen} style={[styles.layer, isGone && outOfSight]}>
      <Touchable accessible={false} style={styles.rest} onPress={onClose} />
      <RisingPanel isOpen={isOpen} style={styles.panel} onClosed={() => setGone(true)}>
        <View style={styles.head}>
          {head}
          <Touchable aria-label="关闭" style={styles.close} onPress={onClose}>
            <Icons.Ionicons name="ios-close" size={28} color={Theme.common.fontColor} />
          </Touchable>
        </View>
        {children}
      </RisingPanel>
      {isOpen && bar}
    </FrontView>
  );
}

const styles = StyleSheet.create({
  layer: { position: 'absolute', top: 0, bottom: 0, left: 0, right: 0, backgroundColor: '#000000a8' },
  rest: { height: TOP },
  panel: {
    flex: 1,
    borderTopLeftRadius: 14,
    borderTopRightRadius: 14,
    overflow: 'hidden',
    backgroundColor: Theme.backgroundLight,
  },
  head: { height: HEAD, justifyContent: 'center' },
  close: {
    position: 'absolute',
    right: 0,
    top: 0,
    width: 50,
    height: HEAD,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
