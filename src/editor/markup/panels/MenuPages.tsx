/*
 * Renders the controls for one item of the menu in a row of fixed height. Fonts get a list of
 * their own, while the fields of other items are spread over pages that the user can swipe
 * through. Only the visible page and the chosen font tab are kept here; the values come in with
 * the fields, and changes go to the bench.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { EditorField } from '@/api/catalogue';
import { chosenFont } from '@/content/fonts/fontChoices';
import { FontStrip } from '@/content/fonts/FontStrip';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { Pager } from '@/widgets/Pager';
import { PagerDots } from '@/widgets/PagerDots';

import { useMarkupBench } from '../MarkupBench';
import { FieldControl } from './FieldControl';
import { fieldsFor, type MenuKey, pagesOf } from './menu';
import { SwipeTip } from './SwipeTip';

/**
 * `EditorMenu` gives the same height to the view around the pages, so both change together.
 */
export const pageHeight = 85;

/**
 * `fields` may contain fields of other items too, since `fieldsFor` and `pagesOf` pick those that
 * belong to `item`.
 */
interface Props {
  item: MenuKey;
  fields: EditorField[];
}

/** Renders the controls of a menu item. */
export function MenuPages({ item, fields }: Props) {
  if (item === 'fonts') return <Fonts fields={fieldsFor(item, fields)} />;
  // No page may be empty, because the name of its first field serves as its key.
  const pages = pagesOf(item, fields);
  return (
    <Pages>
      {pages.map((page) => (
        <View key={page[0].name} style={styles.page}>
          {page.map((field) => (
            <FieldControl key={field.name} field={field} />
          ))}
        </View>
      ))}
    </Pages>
  );
}

/**
 * Expects an array with one element per page, whose length decides whether there is anything to
 * swipe. With a single page, the dots and the tip are left out.
 */
function Pages({ children }: { children: ReactNode[] }) {
  // Follows the pager and only moves the dots; setting it doesn't turn the page.
  const [page, setPage] = useState(0);
  const count = children.length;
  return (
    <View style={styles.pager}>
      <Pager canSwipe={count > 1} onPageChange={setPage}>
        {children}
      </Pager>
      {count > 1 && <PagerDots count={count} page={page} style={styles.dots} />}
      {count > 1 && <SwipeTip name="editor-toolbar-tips-first" text="左右滑动设置更多选项" />}
    </View>
  );
}

/**
 * The list of fonts. If a component has several data entries for fonts, such as one for the title and one for the line
 * below it, each has its own tab.
 */
function Fonts({ fields }: { fields: EditorField[] }) {
  const bench = useMarkupBench();
  const [index, setIndex] = useState(0);
  // The index can be too high if the fields change while the list is shown: with tab 1 chosen and
  // only one field left, `fields[1]` is undefined and the first field is used. There must be at
  // least one field.
  const { name, default: font, supportedFonts } = fields[index] ?? fields[0];
  // Fonts that are bundled with the app are identified by their font family.
  const value = chosenFont(typeof font === 'object' && font.isLocal ? { ...font, id: font.family } : font);
  // Bundled fonts get the same id here as in `value` above, so that the chosen font can be found
  // in the list. Without `supportedFonts`, this stays undefined.
  const fonts = supportedFonts?.map((each) => (each.isLocal ? { ...each, id: each.family! } : each));
  // The key gives each tab a new `FontStrip`, so nothing that the strip keeps is carried over to
  // another data entry.
  return (
    <View style={styles.fonts}>
      {fields.length > 1 && (
        <View role="tablist" style={styles.entries}>
          {fields.map(({ subject }, at) => (
            <Touchable
              key={at}
              role="tab"
              aria-selected={at === index}
              style={styles.entry}
              onPress={() => setIndex(at)}
            >
              <Text maxScale={1} numberOfLines={1} style={[styles.subject, at === index && styles.chosen]}>
                {subject || `字体${at + 1}`}
              </Text>
            </Touchable>
          ))}
        </View>
      )}
      <FontStrip
        key={index}
        fonts={fonts}
        value={value}
        isBehind={fields.length > 1}
        onChoose={(chosen) => bench.setFont(name, chosen)}
      />
    </View>
  );
}

/**
 * A page is 5 points lower than the pager, which leaves some room for the dots at the bottom.
 */
const styles = StyleSheet.create({
  pager: { height: pageHeight },
  page: { height: pageHeight - 5, justifyContent: 'center' },
  dots: { bottom: 1 },
  fonts: { flexDirection: 'row', alignItems: 'center', height: pageHeight },
  entries: { height: pageHeight, maxWidth: 90, paddingVertical: 4 },
  entry: { flex: 1, justifyContent: 'center', paddingHorizontal: 12 },
  subject: { fontSize: 12, color: Theme.common.fontColorLight },
  chosen: { color: Colors.goldenYellow },
});
