import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { EditorField } from '@/api/catalogue';
import { chosenFont } from '@/content/fonts/fontChoices';
import { FontStrip } from '@/content/fonts/FontStrip';
import { Pager } from '@/widgets/Pager';
import { PagerDots } from '@/widgets/PagerDots';

import { useMarkupBench } from '../MarkupBench';
import { FieldControl } from './FieldControl';
import { fieldsFor, type MenuKey, pagesOf } from './menu';
import { SwipeTip } from './SwipeTip';

export const pageHeight = 85;

interface Props {
  item: MenuKey;
  fields: EditorField[];
}

/** The controls of one item of the menu. */
export function MenuPages({ item, fields }: Props) {
  if (item === 'fonts') return <Fonts field={fieldsFor(item, fields).at(-1)!} />;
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

function Pages({ children }: { children: ReactNode[] }) {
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

function Fonts({ field: { default: font, supportedFonts } }: { field: EditorField }) {
  const bench = useMarkupBench();
  // The app's own fonts are known by their families.
  const value = chosenFont(typeof font === 'object' && font.isLocal ? { ...font, id: font.family } : font);
  const fonts = supportedFonts?.map((each) => (each.isLocal ? { ...each, id: each.family! } : each));
  return (
    <View style={styles.fonts}>
      <FontStrip
        fonts={fonts}
        value={value}
        onChoose={(chosen) =>
          bench.setValues({ font: chosen, isTraditionalChinese: chosen.traditionalChinese ?? false })
        }
      />
    </View>
  );
}

const styles = StyleSheet.create({
  pager: { height: pageHeight },
  page: { height: pageHeight - 5, justifyContent: 'center' },
  dots: { bottom: 1 },
  fonts: { height: pageHeight, justifyContent: 'center' },
});
