/** Takes one entry out of a list and puts it in at another place. */
export function moveEntry<Entry>(list: Entry[], from: number, to: number): Entry[] {
  const others = list.filter((_, place) => place !== from);
  return [...others.slice(0, to), list[from], ...others.slice(to)];
}
