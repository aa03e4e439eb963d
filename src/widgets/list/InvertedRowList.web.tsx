/**
 * The rows of a chat: the first one stands at the foot, and there the list stays while rows come and change
 * their heights, unless somebody has scrolled back. Rows that come at its far end move none of the others.
 */
import { useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Virtualizer, type VirtualizerHandle } from 'virtua';

import { Screen } from '@/theme/Screen';

import { type ListItem, rowKey } from './listRows';
import { Row } from './Row';
import { RowBox } from './RowBox.web';
import type { RowListProps } from './RowList.types';
import { useListFrame } from './useListFrame.web';

/** Who is so near to the foot is at it. */
const NEAR = 40;

/** Tells rows that were added at the far end from those at the foot. */
class Growth {
  private farthest?: string;
  private rows: object[] = [];
  private isFar = false;

  isAtFarEnd(rows: ListItem[]): boolean {
    if (rows === this.rows) return this.isFar;
    const farthest = rows.length > 0 ? rowKey(rows.at(-1)!, rows.length - 1) : undefined;
    this.isFar = this.farthest !== undefined && farthest !== this.farthest;
    this.farthest = farthest;
    this.rows = rows;
    return this.isFar;
  }
}

export function InvertedRowList<Item extends ListItem>(props: RowListProps<Item>) {
  const { ref, data, drawRow, header, footer, style, showsVerticalScrollIndicator } = props;
  const frame = useRef<View & HTMLElement>(null);
  const content = useRef<View & HTMLElement>(null);
  const rows = useRef<VirtualizerHandle>(null);
  const place = useRef({ isAtFoot: true, top: 0 });
  const [growth] = useState(() => new Growth());

  const toFoot = () => {
    place.current.isAtFoot = true;
    frame.current!.scrollTop = frame.current!.scrollHeight;
  };
  useImperativeHandle(ref, () => {
    const scrollToOffset = ({ offset, animated = true }: { offset: number; animated?: boolean }) => {
      if (offset === 0) return toFoot();
      const { scrollHeight, clientHeight } = frame.current!;
      frame.current!.scrollTo({ top: scrollHeight - clientHeight - offset, behavior: animated ? 'smooth' : 'instant' });
    };
    return {
      scrollToOffset,
      scrollToEnd: (options) => scrollToOffset({ offset: frame.current!.scrollHeight, ...options }),
      scrollToIndex: ({ index, animated = true }) =>
        rows.current?.scrollToIndex(data.length - 1 - index, { align: 'end', smooth: animated }),
    };
  }, [data]);

  const reportScroll = useListFrame(frame, content, props, () => place.current.isAtFoot && toFoot());
  function report() {
    const { scrollTop, clientHeight, scrollHeight } = frame.current!;
    const offset = scrollHeight - clientHeight - scrollTop;
    if (offset <= NEAR) place.current.isAtFoot = true;
    // Rows that grow move the foot away, too, but nothing upwards.
    else if (scrollTop < place.current.top) place.current.isAtFoot = false;
    place.current.top = scrollTop;
    reportScroll(offset);
  }

  const scrolling: object = {
    overflowY: 'auto',
    overflowAnchor: 'none',
    scrollbarWidth: showsVerticalScrollIndicator ? 'thin' : 'none',
  };
  return (
    <View ref={frame} style={[styles.frame, scrolling, style]} {...{ onScroll: report }}>
      <View ref={content} style={styles.content}>
        <Virtualizer
          ref={rows}
          item={RowBox}
          scrollRef={frame}
          bufferSize={Screen.height}
          shift={growth.isAtFarEnd(data)}
          data={data}
        >
          {(_, fromTop) => {
            const index = data.length - 1 - fromTop;
            return <Row key={rowKey(data[index], index)} row={data[index]} index={index} draw={drawRow} />;
          }}
        </Virtualizer>
        {header}
        <View style={styles.footer}>{footer}</View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flexGrow: 1, flexShrink: 1 },
  content: { flexShrink: 0, marginTop: 'auto' },
  footer: { position: 'absolute', top: 0, left: 0, right: 0, pointerEvents: 'none' },
});
