/** The fields of a record that lists use. All other fields are only used by the screen. */
export interface ListItem {
  key?: string;
  id?: string | number;
  /** The height of the item in points. Only needed in two-column lists. */
  height?: number;
  /** The item takes up the full width of a two-column list. */
  itemFullSpan?: boolean;
}

/** The key or id that distinguishes a record from the others in its list, or undefined if it has neither. */
export type Identity = string | number | undefined;

export function identity({ key, id }: ListItem): Identity {
  return key ?? id;
}

export function rowKey(item: ListItem, index: number): string {
  return item.key ?? `item${item.id ?? index}`;
}
