interface Token {
  item: { id?: string | number };
  isViewable: boolean;
}

/**
 * Notifies cards when they become visible in a list or leave the screen. They count their views and play their videos
 * accordingly.
 */
export function tellSeen(changed: Token[], list: string): void {
  for (const { item, isViewable } of changed) {
    if (item.id !== undefined) EventEmitter.emit(`works-item-viewable-${item.id}`, isViewable, list);
  }
}
