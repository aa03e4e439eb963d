/*
 * Builds the emoji pages once, when the module is loaded, and renders them in a pager with dots
 * below. The list of code points is split into entries and cut into pages, and
 * `charFromEmojiObject` makes the visible character from an entry. The panel doesn't change any
 * text itself: it reports picked entries and taps on the delete key to its parent. Its only state
 * is the current page, which the dots show.
 */
import { useState } from 'react';
import { Image, StyleSheet, Text, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import deleteKey from '~assets/images/delete.png';

import { Pager } from '../Pager';
import { PagerDots } from '../PagerDots';

interface Props {
  height: number;
  /**
   * Receives the entry, not its character. `charFromEmojiObject` converts it to text.
   */
  onPick: (entry: EmojiEntry) => void;
  onDelete: () => void;
}

export interface EmojiEntry {
  /** The code points of the emoji in hexadecimal, joined by "-". */
  unified: string;
}

/** The emojis in the panel, one page per line. */
const emoji = `
  1F604 1F603 1F600 1F60A 1F609 1F60D 1F618 1F617 1F619 1F61C 1F61D 1F61B 1F633 1F601 1F614 1F60C 1F612 1F61E 1F623 1F622 1F602 1F62D 1F62A 1F625 1F630 1F605 1F613
  1F629 1F62B 1F628 1F631 1F620 1F621 1F624 1F616 1F606 1F60B 1F637 1F60E 1F634 1F635 1F632 1F61F 1F626 1F627 1F608 1F47F 1F62E 1F62C 1F610 1F615 1F62F 1F636 1F607
  1F60F 1F611 1F633 1F480 1F914 1F472 1F473 1F46E 1F477 1F482 1F476 1F466 1F467 1F468 1F469 1F474 1F475 1F47C 1F478 1F63A 1F638 1F639 1F63B 1F63C 1F63D 1F640 1F63F
  1F63E 1F479 1F47A 1F648 1F649 1F64A 1F47B 1F47D 1F4A9 1F525 2728 2B50 1F31F 1F4AB 1F4AF 1F4A2 1F4A5 1F4A7 1F4A6 1F4A4 1F4A8 1F442 1F440 1F443 1F445 1F444 1F44D
  1F44E 1F44C 270A 1F44A 270C 1F44B 270B 1F450 1F448 1F449 1F446 1F447 1F64C 1F91D 1F64F 261D 1F44F 1F4AA 1F6B6 1F3C3 1F483 1F46B 1F46A 1F46D 1F46C 1F48F 1F491
  1F46F 1F646 1F645-200D-2640-FE0F 1F481 1F64B 1F486 1F487 1F485 1F470 1F64E 1F64D 1F647 1F451 1F452 1F3A9 1F460 1F461 1F45E 1F45F 1F454 1F455 1F457 1F458 1F459 1F45A 1F3BD 1F456
  1F45B 1F45C 1F45D 1F4BC 1F453 1F380 1F302 1F484 1F494 2764 1F49B 1F49A 1F499 1F49C 1F498 1F496 1F497 1F493 1F49E 1F495 1F48B 1F48C 1F48D 1F48E 1F464 1F465 1F4AC
  1F463 1F4AD 1F3B6 1F383 1F384 1F387 1F388 1F389 1F38A 1F38B 1F380 1F381 2615 1F37E 1F377 1F379 1F37A 1F37B 1F366 1F369 1F382 1F370 1F36C 1F36D
`;

/**
 * Without `trim`, the line breaks at both ends would produce empty entries, for which
 * `String.fromCodePoint` throws a `RangeError`.
 */
const EmojiList: EmojiEntry[] = emoji
  .trim()
  .split(/\s+/)
  .map((unified) => ({ unified }));

/**
 * "1F645-200D-2640-FE0F" becomes four code points that are displayed as one emoji. The result can
 * therefore be longer than one or two UTF-16 units.
 */
export function charFromEmojiObject({ unified }: EmojiEntry): string {
  return String.fromCodePoint(...unified.split('-').map((code) => parseInt(code, 16)));
}

/**
 * The last row is filled with blank cells so that the delete key is in its seventh place. A page
 * of 24 emojis has 3 in its last row and gets 6 - 3 = 3 blanks. A full page of 27 has 6 there and
 * needs none.
 */
const ROW = 7;

/** The number of emojis on a page, without the delete key. */
const PAGE = 27;

/**
 * Pages are cut by count, and the line breaks in the list have no effect. An emoji added to an
 * early line moves all later ones along.
 */
const pages = Array.from({ length: Math.ceil(EmojiList.length / PAGE) }, (_, page) =>
  EmojiList.slice(page * PAGE, (page + 1) * PAGE),
);

/** A panel with pages of emojis. Each page has a delete key at the end of its last row. */
export function EmojiPanel({ height, onPick, onDelete }: Props) {
  const [page, setPage] = useState(0);
  // The width leaves room for seven cells but not for an eighth: on a screen 390 points wide, a
  // cell takes 50 and the page has 370 inside its padding. The margin lets four rows fit the
  // height. It is 7 at a height of 315, 2.5 at 260, and negative below 240, where the rows move
  // closer together.
  const cell = [styles.cell, { width: (Screen.width - 40) / ROW, marginVertical: Math.min(7, (height - 240) / 8) }];
  return (
    <View style={styles.panel}>
      <Pager style={{ height }} onPageChange={setPage}>
        {pages.map((entries, pageIndex) => (
          <View key={pageIndex} style={[styles.page, { width: Screen.width, height }]}>
            {entries.map((entry, index) => (
              <Touchable everyTap key={index} style={cell} onPress={() => onPick(entry)}>
                <Text allowFontScaling={false} style={styles.emoji}>
                  {charFromEmojiObject(entry)}
                </Text>
              </Touchable>
            ))}
            {Array.from({ length: ROW - 1 - (entries.length % ROW) }, (_, blank) => (
              <View key={`blank${blank}`} style={cell} />
            ))}
            <Touchable everyTap aria-label="删除" style={cell} onPress={onDelete}>
              <Image source={deleteKey} resizeMode="contain" style={styles.deleteKey} />
            </Touchable>
          </View>
        ))}
      </Pager>
      <PagerDots count={pages.length} page={page} style={styles.dots} />
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { borderTopWidth: StyleSheet.hairlineWidth, borderColor: Theme.common.borderColor },
  page: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    alignContent: 'flex-start',
    paddingHorizontal: 10,
    paddingTop: 15,
    paddingBottom: 40,
  },
  cell: { height: 40, alignItems: 'center', justifyContent: 'center' },
  emoji: { fontSize: 30, color: Theme.common.fontColor },
  deleteKey: { width: 28, height: 28 },
  dots: { bottom: 20 },
});
