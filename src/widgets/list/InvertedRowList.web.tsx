/**
 * The list of chat messages in browsers. The first row is at the bottom. The list stays scrolled to the bottom when
 * rows are added or change their height, unless the user has scrolled up. When older rows are added at the top, the
 * visible rows don't move.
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

/** The list counts as scrolled to the bottom if it is closer to the bottom than this, in points. */
const NEAR = 40;

/** Detects whether the latest rows were added at the top (older messages) or at the bottom (new messages). */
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
    // When rows become higher, the distance to the bottom also increases. But `scrollTop` only decreases when the user
    // scrolls up.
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
