import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { keepFocus } from '@/platform/focus';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { barHeight, barTop, footHeight } from './barLayout';

interface Props {
  /** Places the bar over the bottom of the screen's body. Otherwise its parent determines its position. */
  isOver: boolean;
  navBarHidden?: boolean;
  textHeight: number;
  /** The height that the keyboard or a panel covers, in points. */
  offset: number;
  buttons: ReactNode;
  panel: ReactNode;
  /** The text field. */
  children: ReactNode;
}

/** The layout of the message bar: the text field and its buttons, and below them the open panel. */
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
