/**
 * The browser scrolls; the library behind keeps the rows round the visible ones. The whole length can
 * be scrolled from the start, although most heights are guesses until their rows are seen.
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

  /** Where a list is to be that lies below another screen: browsers scroll only what is seen. */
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

  // A list inside another scrolling view doesn't know which of its rows are seen.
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
          // The first row stands where an empty list has its end, whose height of nothing would count for it.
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
  // Rows of no height at the very top count as scrolled past: when they are filled, the list would move on.
  header: { minHeight: 0.1 },
});
