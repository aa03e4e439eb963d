import { Component, type ReactNode } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { DragArea } from './DragArea';
import type { DragListener, Point } from './DragArea.types';

interface Props<Item> {
  items: Item[];
  /** Returns the unique key of an item. */
  keyOf: (item: Item) => string;
  columns: number;
  /** The width of a cell in points. It is also the height if there is no `height`. */
  side: number;
  height?: number;
  renderItem: (item: Item, index: number) => ReactNode;
  /** An additional cell at the end, which can't be dragged. */
  footer?: ReactNode;
  onDragStart?: () => void;
  /** Called with the items in their new order. */
  onDragRelease: (items: Item[]) => void;
}

interface State {
  /** The item that is being dragged: its original index, and the index that it would get if it were dropped now. */
  drag?: { from: number; to: number };
}

/**
 * A grid whose cells can be reordered by dragging. When items are added or removed, the others move to their new
 * positions.
 */
export class SortableGrid<Item> extends Component<Props<Item>, State> implements DragListener {
  override state: State = {};

  /** The animated positions of the cells, by the keys of their items. */
  private positions = new Map<string, Animated.ValueXY>();

  override componentDidUpdate(last: Props<Item>, { drag: lastDrag }: State) {
    const { items, keyOf } = this.props;
    const { drag } = this.state;
    if (items === last.items && drag === lastDrag) return;
    const held = drag && items[drag.from];
    this.order.forEach((item, index) => {
      if (item === held) return;
      const toValue = this.placeAt(index);
      Animated.timing(this.positions.get(keyOf(item))!, { toValue, duration: 180, useNativeDriver: true }).start();
    });
  }

  /** The items in the order in which the cells are currently shown, even during a drag. */
  private get order(): Item[] {
    const { items } = this.props;
    const { drag } = this.state;
    return drag ? moveEntry(items, drag.from, drag.to) : items;
  }

  private placeAt(index: number): Point {
    const { columns, side, height = side } = this.props;
    return { x: (index % columns) * side, y: Math.floor(index / columns) * height };
  }

  private indexAt({ x, y }: Point): number {
    const { columns, side, height = side } = this.props;
    const column = Math.max(0, Math.min(Math.floor(x / side), columns - 1));
    return Math.max(0, Math.floor(y / height)) * columns + column;
  }

  private positionOf(key: string, index: number): Animated.ValueXY {
    const position = this.positions.get(key) ?? new Animated.ValueXY(this.placeAt(index));
    this.positions.set(key, position);
    return position;
  }

  take = (point: Point) => {
    const from = this.indexAt(point);
    if (from >= this.props.items.length) return;
    this.setState({ drag: { from, to: from } });
    this.props.onDragStart?.();
  };

  move = (distance: Point) => {
    const { drag } = this.state;
    if (!drag) return;
    const { items, keyOf, side, height = side } = this.props;
    const start = this.placeAt(drag.from);
    const moved = { x: start.x + distance.x, y: start.y + distance.y };
    this.positions.get(keyOf(items[drag.from]))!.setValue(moved);
    const to = Math.min(this.indexAt({ x: moved.x + side / 2, y: moved.y + height / 2 }), items.length - 1);
    if (to !== drag.to) this.setState({ drag: { ...drag, to } });
  };

  drop = () => {
    if (!this.state.drag) return;
    this.props.onDragRelease(this.order);
    this.setState({ drag: undefined });
  };

  override render() {
    const { items, keyOf, columns, side, height = side, renderItem, footer } = this.props;
    const { drag } = this.state;
    const cell = { width: side, height };
    const rows = Math.ceil((items.length + (footer ? 1 : 0)) / columns);
    const end = this.placeAt(items.length);
    return (
      <DragArea listener={this} style={{ width: columns * side, height: Math.max(rows, 1) * height }}>
        {items.map((item, index) => {
          const key = keyOf(item);
          const isHeld = index === drag?.from;
          const transform = this.positionOf(key, index).getTranslateTransform();
          return (
            <Animated.View
              key={key}
              style={[
                styles.cell,
                cell,
                { transform: isHeld ? [...transform, { scale: 1.1 }] : transform },
                isHeld && styles.held,
              ]}
            >
              {renderItem(item, index)}
            </Animated.View>
          );
        })}
        {!!footer && <View style={[styles.cell, cell, { left: end.x, top: end.y }]}>{footer}</View>}
      </DragArea>
    );
  }
}

/** Returns a copy of the list in which one entry has moved to another index. */
function moveEntry<Entry>(list: Entry[], from: number, to: number): Entry[] {
  const others = list.filter((_, index) => index !== from);
  return [...others.slice(0, to), list[from], ...others.slice(to)];
}

const styles = StyleSheet.create({
  cell: { position: 'absolute' },
  held: { zIndex: 1, opacity: 0.85 },
});
