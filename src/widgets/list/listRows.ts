/** What lists read of a record; the rest is the screen's. */
export interface ListItem {
  key?: string;
  id?: string | number;
  /** Display height in points, for lists of two columns. */
  height?: number;
  /** Takes the whole width of a list of two columns. */
  itemFullSpan?: boolean;
}

/** What tells a record from the others of its list, or undefined when nothing does. */
export type Identity = string | number | undefined;

export function identity({ key, id }: ListItem): Identity {
  return key ?? id;
}

export function rowKey(item: ListItem, index: number): string {
  return item.key ?? `item${item.id ?? index}`;
}
