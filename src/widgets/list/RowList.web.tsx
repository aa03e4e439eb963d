/**
 * The list for browsers. The browser scrolls it natively, and the package virtua only keeps the rows around the visible
 * ones mounted. The user can scroll through the full length from the start, although the heights of rows that were
 * never rendered are estimates.
 */
import { Fragment, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Virtualizer, type VirtualizerHandle } from 'virtua';

import { Screen } from '@/theme/Screen';

import { InvertedRowList } from './InvertedRowList.web';
import { type ListItem, rowKey } from './listRows';
import { Row } from './Row';
import { RowBox } from './RowBox.web';
import type { RowListProps } from './RowList.types';
import { useListFrame } from './useListFrame.web';
import { useSeenRows } from './useSeenRows.web';

export function RowList<Item extends ListItem>(props: RowListProps<Item>) {
  return props.inverted ? <InvertedRowList {...props} /> : <DownwardRowList {...props} />;
}

function DownwardRowList<Item extends ListItem>(props: RowListProps<Item>) {
  const { ref, data, drawRow, header, footer, style, showsVerticalScrollIndicator, rowHeight } = props;
  const { scrollEnabled = true } = props;
  const frame = useRef<View & HTMLElement>(null);
  const content = useRef<View & HTMLElement>(null);
  const rows = useRef<VirtualizerHandle>(null);

  /**
   * The scroll position that was requested while another screen covered the list. Browsers can't scroll hidden
   * elements, so the position is applied when the list is visible again.
   */
  const awaited = useRef<number>(undefined);
  useImperativeHandle(ref, () => {
    function scrollTo(top: number, animated = true) {
      awaited.current = frame.current!.offsetWidth === 0 ? top : undefined;
      frame.current!.scrollTo({ top, behavior: animated ? 'smooth' : 'instant' });
    }
    return {
      scrollToOffset: ({ offset, animated }) => scrollTo(offset, animated),
      scrollToEnd: (options) => scrollTo(frame.current!.scrollHeight, options?.animated),
      scrollToIndex: ({ index, animated = true }) => rows.current?.scrollToIndex(index + 1, { smooth: animated }),
    };
  }, []);

  const look = useSeenRows(frame, rows, data, props.onViewableItemsChanged);
  const reportScroll = useListFrame(frame, content, props, () => {
    if (awaited.current !== undefined) frame.current!.scrollTo({ top: awaited.current, behavior: 'instant' });
    awaited.current = undefined;
  });
  function report() {
    reportScroll(frame.current!.scrollTop);
    look();
  }

  // A list inside another scroll view can't determine which of its rows are visible, so it renders all of them.
  const [keepsAll] = useState(!scrollEnabled);
  const entries = [
    <View key="header" style={styles.header}>
      {header}
    </View>,
    ...data.map((item, index) => <Row key={rowKey(item, index)} row={item} index={index} draw={drawRow} />),
    <Fragment key="footer">{footer}</Fragment>,
  ];
  const scrolling: object = {
    overflowY: scrollEnabled ? 'auto' : 'hidden',
    scrollbarWidth: showsVerticalScrollIndicator ? 'thin' : 'none',
  };
  return (
    <View ref={frame} style={[styles.frame, scrolling, style]} {...{ onScroll: report }}>
      <View ref={content} style={styles.content}>
        {keepsAll ? (
          entries
        ) : (
          // `keepMounted`: the first row of a list that was empty gets the index that the footer had. Unless the row is
          // mounted and measured, the virtualizer assumes the footer's height of 0 for it.
          <Virtualizer
            ref={rows}
            item={RowBox}
            scrollRef={frame}
            keepMounted={[0, 1]}
            itemSize={rowHeight}
            bufferSize={Screen.height}
            onResize={look}
          >
            {entries}
          </Virtualizer>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flexGrow: 1, flexShrink: 1 },
  content: { flexShrink: 0 },
  // The virtualizer treats an element without height at the top as scrolled past. When the header gets its content, the
  // list would scroll down.
  header: { minHeight: 0.1 },
});
