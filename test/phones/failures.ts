/** The errors found by the phone tests. Each one is listed once, with the place where it first occurred. */
export const failures: string[] = [];

export const walk = { place: 'the start' };

export function fail(fault: string): void {
  if (!failures.some((known) => known.endsWith(fault))) failures.push(`${walk.place}: ${fault}`);
}
