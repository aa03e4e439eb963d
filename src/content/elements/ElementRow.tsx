/*
 * Draws a titled, paged block of element tiles, four to a line. The row works out the number of
 * pages and gives each page its slice of the records it already has; a page with an empty slice
 * requests its own records and shows placeholders until they arrive. Arrows and swipes both end in
 * the pager's page change callback, which sets the page that the arrows are checked against. The
 * row of recent elements reuses the same block, but refreshes its stored records first in the
 * background.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import type { ElementRecord } from '@/api/catalogue';
import { IconFonts } from '@/kit/IconFonts';
import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useLoad } from '@/kit/useLoad';
import { Element } from '@/models/Element';
import { RetriedImage } from '@/platform/RetriedImage';
import { pictureSource } from '@/templates/pictures';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { Pager, type PagerHandle } from '@/widgets/Pager';

const perPage = 12;

interface Props {
  title: string;
  /** The elements of the first page, or all elements if `total` is undefined. */
  elements: ElementRecord[];
  /** The number of elements in the category. Undefined if `elements` already contains all of them. */
  total?: number;
  /** Loads one of the later pages. Page numbers start at 0, and `elements` contains page 0. */
  load: (page: number) => Promise<ElementRecord[]>;
  onChoose: (element: ElementRecord) => void;
}

/** The elements of a category, twelve per page. Later pages load when the user swipes to them. */
export function ElementRow({ title, elements, total, load, onChoose }: Props) {
  const pager = useRef<PagerHandle>(null);
  const [shown, setShown] = useState(0);
  const count = total ?? elements.length;
  // The count comes from the category's total, not from the records at hand, so pages exist before
  // they are loaded. With a total of 30 there are 3 pages, and the last one expects 30 - 24 = 6
  // elements.
  const pages = Math.ceil(count / perPage);
  // The first records set the height for all pages: 5 elements give 2 lines, and 12 or more give
  // 3. Without any elements this is 0, and the pager is left out.
  const lines = Math.min(Math.ceil(elements.length / 4), 3);

  const arrow = (by: 1 | -1) => {
    // With 3 pages, the forward arrow stops at index 2 because 2 + 1 is not below 3. The arrow
    // doesn't set the index itself but waits for the pager to report the turn.
    const canTurn = shown + by >= 0 && shown + by < pages;
    return (
      <Touchable
        aria-label={by > 0 ? `${title}下一页` : `${title}上一页`}
        aria-disabled={!canTurn}
        onPress={() => canTurn && pager.current?.turnBy(by)}
      >
        <Icons.Ionicons
          name={by > 0 ? 'ios-arrow-forward' : 'ios-arrow-back'}
          size={18}
          color={canTurn ? '#fff' : Colors.paleBlack}
        />
      </Touchable>
    );
  };

  return (
    <View>
      <View style={styles.head}>
        <Text style={styles.title}>{total === undefined ? title : `${title} (${total})`}</Text>
        {pages > 1 && (
          <View style={styles.arrows}>
            {arrow(-1)}
            {arrow(1)}
          </View>
        )}
      </View>
      {lines > 0 && (
        // Only the visible page is rendered, because the pictures of all pages would need too much memory.
        <Pager ref={pager} neighbours={0} style={{ height: lines * step + gap }} onPageChange={setShown}>
          {Array.from({ length: pages }, (_, page) => (
            <Page
              key={page}
              known={elements.slice(page * perPage, (page + 1) * perPage)}
              count={Math.min(count - page * perPage, perPage)}
              load={() => load(page)}
              onChoose={onChoose}
            />
          ))}
        </Pager>
      )}
    </View>
  );
}

interface PageProps {
  known: ElementRecord[];
  count: number;
  load: () => Promise<ElementRecord[]>;
  onChoose: (element: ElementRecord) => void;
}

function Page({ known, count, load, onChoose }: PageProps) {
  const { value, isLoading, reload } = useLoad(async () => (known.length > 0 ? known : load()), known.length);
  // Known records are read directly instead of from the load result. They appear without waiting
  // for the promise, and updated records from LatestRow show up even if their number stays the
  // same.
  const elements = known.length > 0 ? known : (value ?? []);
  if (elements.length > 0) {
    return (
      <View style={styles.page}>
        {elements.map((element) => (
          <Tile key={element.id} element={element} onChoose={onChoose} />
        ))}
      </View>
    );
  }
  // Reached while the page has no records to show. The empty tiles keep the expected layout under
  // the cover, which holds the spinner during loading and the retry button afterwards.
  return (
    <View style={styles.page}>
      {Array.from({ length: count }, (_, index) => (
        <View key={index} style={styles.tile} />
      ))}
      <View style={styles.cover}>
        {isLoading ? (
          <ActivityIndicator size="small" color="#fff" />
        ) : (
          <Touchable style={styles.retry} onPress={reload}>
            <Text style={styles.retryText}>获取组件失败了，点击重新加载</Text>
          </Touchable>
        )}
      </View>
    </View>
  );
}

function Tile({ element, onChoose }: { element: ElementRecord; onChoose: (element: ElementRecord) => void }) {
  const { preview, type, name } = element.content ?? {};
  // A preview takes precedence over the icon. An element with neither a preview nor one of the two
  // icon types renders nothing, so the tiles after it move up.
  let drawing: ReactNode;
  if (preview) drawing = <RetriedImage source={pictureSource(preview)} resizeMode="contain" style={styles.picture} />;
  else if (type === 'qr' || type === 'logo')
    drawing = <IconFonts name={type} size={Math.min(side - 24, 55)} color="#fff" />;
  else return null;
  return (
    <Touchable aria-label={element.name ?? name} style={styles.tile} onPress={() => onChoose(element)}>
      {drawing}
      {type === 'logo' && !preview && (
        <Text maxScale={1} style={styles.caption}>
          LOGO
        </Text>
      )}
    </Touchable>
  );
}

/** The recently chosen elements, updated with the current records from the service. */
export function LatestRow({ elements, onChoose }: Pick<Props, 'elements' | 'onChoose'>) {
  const [current, setCurrent] = useState(elements);
  useEffect(() => {
    const elementIds = elements.flatMap(({ id }) => id ?? []);
    Element.getElements({ elementIds }).then(
      ({ elements: found }) => {
        // The lookup keeps the order of recent use, whatever order the service answers in. Ids are
        // compared as strings, so 5 and "5" match. Fields from the service override the stored
        // ones, and a record that the service doesn't return stays as it was.
        const byId = new Map(found.map((element) => [String(element.id), element]));
        setCurrent(elements.map((element) => ({ ...element, ...byId.get(String(element.id)) })));
      },
      // If the request fails, the stored records are shown unchanged.
      () => undefined,
    );
  }, [elements]);
  // Without a total, the records count as complete, so each page has a filled slice and never
  // calls load.
  return <ElementRow title="最近使用" elements={current} load={async () => []} onChoose={onChoose} />;
}

const gap = 5;
/**
 * The 55 is made up of 40 for the page's side padding and 15 for three gaps. At a screen width of
 * 390, 335 / 4 is rounded down to 83; a larger tile would wrap the fourth one onto the next line.
 */
const side = Math.floor((Screen.width - 55) / 4);
const step = side + gap;

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    height: 44,
    paddingHorizontal: 20,
  },
  title: { fontSize: 14, color: Theme.common.fontColor },
  arrows: { flexDirection: 'row', gap: 24 },
  page: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'flex-start',
    gap,
    width: Screen.width,
    paddingHorizontal: 20,
  },
  tile: { width: side, height: side, alignItems: 'center', justifyContent: 'center', backgroundColor: '#1c1e25' },
  picture: { width: side - 20, height: side - 20 },
  caption: { position: 'absolute', bottom: 6, fontSize: 10, color: Theme.common.fontColor },
  cover: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  retry: { padding: 14, borderRadius: 6, backgroundColor: '#2b2d30' },
  retryText: { fontSize: 13, color: Theme.common.fontColor },
});
