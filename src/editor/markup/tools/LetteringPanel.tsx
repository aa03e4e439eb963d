/*
 * Fetches the elements tagged 花字 and shows them as pages of picture tiles. `keptLetterings` makes
 * the loading function, which the caller has to keep between renders and pass in as `load`. The
 * panel gives it to `useLoad`, drops records without content, cuts the rest into pages and draws
 * them in `Pager`. The pager reports its current page through `onPageChange`, which decides how
 * the two arrows look, while the arrows turn the pages through the pager's ref. A tap on a tile
 * only passes the definition to `onChoose`, so closing the panel and adding the element are up to
 * the caller.
 */
import { useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import type { ComponentDefinition, ElementRecord } from '@/api/catalogue';
import { Icons } from '@/kit/Icons';
import { Reload } from '@/kit/Reload';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useLoad } from '@/kit/useLoad';
import { RetriedImage } from '@/platform/RetriedImage';
import { API } from '@/services/endpoints';
import { pictureSource } from '@/templates/pictures';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { Pager, type PagerHandle } from '@/widgets/Pager';

import { SHEET_HEIGHT } from '../../workbench/EditorSheet';

/**
 * Four columns times the three rows that `height` is computed for. Change these numbers together,
 * or the tiles of a page no longer fill the space below the header exactly.
 */
const perPage = 12;
const columns = 4;

/** Returns a function that requests the decorated texts, and caches them while the editor is open. */
export function keptLetterings(): () => Promise<ElementRecord[]> {
  // Holds the promise rather than its result, so that calls made while the first request is still
  // running share that request.
  let kept: Promise<ElementRecord[]> | undefined;
  return () =>
    (kept ??= post({ url: API.elements.listByTag, data: { tag: '花字', pageSize: 200 }, alertOnError: false }).then(
      ({ elements }) => Object.values(elements ?? {}),
      (error) => {
        // Forgets a failed request, so that the next call sends a new one. Otherwise reloading
        // would get the same rejection again.
        kept = undefined;
        throw error;
      },
    ));
}

interface Props {
  load: () => Promise<ElementRecord[]>;
  onChoose: (element: ComponentDefinition) => void;
}

/** A panel of decorated texts. The user adds one to the picture and then edits its text. */
export function LetteringPanel({ load, onChoose }: Props) {
  const { value = [], isLoading, hasFailed, reload } = useLoad(load);
  const pager = useRef<PagerHandle>(null);
  const [page, setPage] = useState(0);
  // The `content!` assertions below rely on this filter, and the number in the title counts only
  // these elements.
  const shown = value.filter(({ content }) => content);
  // For example, 30 elements give three pages of 12, 12 and 6. No elements give no pages, so the
  // pager isn't drawn and both arrows are grey.
  const pages = Array.from({ length: Math.ceil(shown.length / perPage) }, (_, at) =>
    shown.slice(at * perPage, (at + 1) * perPage),
  );

  const turner = (label: string, icon: 'ios-arrow-back' | 'ios-arrow-forward', step: number) => {
    const canTurn = pages[page + step] !== undefined;
    return (
      <Touchable
        aria-label={label}
        aria-disabled={!canTurn}
        style={styles.turner}
        onPress={() => pager.current?.turnBy(step)}
      >
        <Icons.Ionicons name={icon} size={20} color={canTurn ? '#fff' : '#5f5f5f'} />
      </Touchable>
    );
  };
  return (
    <View style={styles.panel}>
      <View style={styles.header}>
        <Text maxScale={1} style={styles.title}>
          {shown.length > 0 ? `花字（${shown.length}）` : '花字'}
        </Text>
        {turner('上一页', 'ios-arrow-back', -1)}
        {turner('下一页', 'ios-arrow-forward', 1)}
      </View>
      {isLoading && <ActivityIndicator size="large" color={Theme.common.fontColor} style={styles.waiting} />}
      {hasFailed && <Reload onReload={reload} />}
      {pages.length > 0 && (
        <Pager ref={pager} onPageChange={setPage}>
          {pages.map((elements, at) => (
            <View key={at} style={styles.page}>
              {elements.map(({ id, content }, index) => (
                <Touchable
                  key={id ?? index}
                  aria-label={content!.data?.text?.default ?? '花字'}
                  style={styles.tile}
                  onPress={() => onChoose(content!)}
                >
                  <RetriedImage
                    source={pictureSource(content!.preview ?? '')}
                    resizeMode="contain"
                    style={styles.picture}
                  />
                </Touchable>
              ))}
            </View>
          ))}
        </Pager>
      )}
    </View>
  );
}

const gap = 8;
/**
 * Rounded down so that four tiles fit in a row: on a screen 390 wide, (390 - 24 - 24) / 4 = 85.5
 * becomes 85. A wider tile would wrap the fourth one onto the next row. The 12 and the gap have to
 * match `styles.page`.
 */
const width = Math.floor((Screen.width - 2 * 12 - (columns - 1) * gap) / columns);
/** The height of a tile: three rows fit below the header. */
const height = Math.floor((SHEET_HEIGHT - 60 - 3 * gap) / 3);

const styles = StyleSheet.create({
  panel: { height: SHEET_HEIGHT - 10 },
  header: { flexDirection: 'row', height: 44, alignItems: 'center', paddingLeft: 15, paddingRight: 5 },
  title: { flex: 1, fontSize: 14, color: Theme.common.fontColor },
  turner: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  waiting: { marginTop: 80 },
  page: { flexDirection: 'row', flexWrap: 'wrap', gap, paddingHorizontal: 12 },
  tile: { width, height, alignItems: 'center', justifyContent: 'center', borderRadius: 6, backgroundColor: '#3a3b3f' },
  picture: { width: width - 10, height: height - 10 },
});
