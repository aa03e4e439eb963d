/** What goes wrong on the walk: each fault once, with the place where it was met first. */
export const failures: string[] = [];

export const walk = { place: 'the start' };

export function fail(fault: string): void {
  if (!failures.some((known) => known.endsWith(fault))) failures.push(`${walk.place}: ${fault}`);
}
