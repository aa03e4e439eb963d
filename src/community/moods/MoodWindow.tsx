import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Touchable } from '@/kit/Touchable';
import { Siblings } from '@/services/Siblings';

import { paper, writing } from './look';

interface Props {
  width: number;
  /** The content beside the close button. */
  header: ReactNode;
  children: ReactNode;
}

/** A dialogue with a white background, in the middle of the screen. */
export const MoodWindow = ({ width, header, children }: Props) => (
  <View style={styles.layer} pointerEvents="box-none">
    <View style={[styles.card, { width }]}>
      <View style={styles.header}>
        {header}
        <Touchable aria-label="关闭" hitSlop={10} onPress={() => Siblings.destroy()}>
          <Icons.Ionicons name="md-close" size={26} color={writing} />
        </Touchable>
      </View>
      {children}
    </View>
  </View>
);

const styles = StyleSheet.create({
  layer: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  card: { borderRadius: 8, backgroundColor: paper },
  header: {
    height: 50,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 15,
    borderBottomWidth: 1,
    borderBottomColor: '#0000001a',
  },
});
