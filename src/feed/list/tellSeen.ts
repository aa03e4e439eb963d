interface Token {
  item: { id?: string | number };
  isViewable: boolean;
}

/** Tells cards which of them are in sight in which list: they count their readers, and their videos play. */
export function tellSeen(changed: Token[], list: string): void {
  for (const { item, isViewable } of changed) {
    if (item.id !== undefined) EventEmitter.emit(`works-item-viewable-${item.id}`, isViewable, list);
  }
}
