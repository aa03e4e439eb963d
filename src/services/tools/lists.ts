interface Identified {
  id?: unknown;
  Id?: unknown;
}

/**
 * Appends a page of records to a list, which is changed in place. Leaves out records that the list already contains.
 */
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

/**
 * Splits a list into rows of `size` items. The last row may be shorter. Null and undefined items are removed from their
 * row, which is then shorter, too.
 */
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
