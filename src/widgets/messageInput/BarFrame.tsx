import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { keepFocus } from '@/platform/focus';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { barHeight, barTop, footHeight } from './barLayout';

interface Props {
  /** Over the foot of the screen's body; otherwise where its holder puts it. */
  isOver: boolean;
  navBarHidden?: boolean;
  textHeight: number;
  /** What the keyboard or the panel covers. */
  offset: number;
  buttons: ReactNode;
  panel: ReactNode;
  /** The field. */
  children: ReactNode;
}

/** The bar and what lies below it. */
export function BarFrame({ isOver, navBarHidden, textHeight, offset, buttons, panel, children }: Props) {
  const place = isOver && [styles.over, { top: barTop(textHeight, offset, navBarHidden) }];
  return (
    <Touchable accessible={false} {...keepFocus} style={[styles.bar, place]}>
      <View style={[styles.row, { height: barHeight(textHeight) }]}>
        <View style={styles.box}>{children}</View>
        {buttons}
      </View>
      <View style={{ height: offset + footHeight }}>{panel}</View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  bar: { backgroundColor: Theme.backgroundLight },
  over: { position: 'absolute', left: 0, right: 0 },
  row: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    paddingLeft: 15,
    paddingRight: 10,
    paddingVertical: 7,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderColor: Theme.common.borderColor,
  },
  box: {
    flex: 1,
    alignSelf: 'center',
    minHeight: 40,
    justifyContent: 'center',
    marginRight: 5,
    paddingHorizontal: 10,
    paddingVertical: Screen.isAndroid ? 3 : 6,
    borderRadius: 8,
    backgroundColor: Theme.commentForm.inputBackground,
  },
});
