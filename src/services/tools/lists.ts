interface Identified {
  id?: unknown;
  Id?: unknown;
}

/** Adds a further page to a list, which grows in place, without the records that it already holds. */
export function concatArray<Item extends object>(list: Item[], more?: Item[] | null): Item[] {
  if (!more?.length) return list;
  if (list.length === 0) return more;
  const ids = new Set(list.map((item: Identified) => item.id));
  const capitalIds = new Set(list.map((item: Identified) => item.Id));
  for (const item of more) {
    const { id, Id }: Identified = item;
    if ((id && ids.has(id)) || (Id && capitalIds.has(Id))) continue;
    ids.add(id);
    capitalIds.add(Id);
    list.push(item);
  }
  return list;
}

/** Rows of `size` items; the last may be shorter. Empty entries leave their place in the row. */
export function groupArray<Item>(list: Item[], size: number): NonNullable<Item>[][] {
  const groups = [];
  for (let start = 0; start < list.length; start += size) {
    groups.push(list.slice(start, start + size).filter((item) => item != null));
  }
  return groups;
}

export function arrayContains<Item>(list: Item[], value: Item): boolean {
  return list.includes(value);
}
