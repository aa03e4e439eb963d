/** What begins anew every few weeks, such as events: there is always one running, however old a data folder is. */

export interface Round {
  startsAt: number;
  endsAt: number;
}

const midnight = (time: number, days = 0) => {
  const date = new Date(time * 1000);
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days).getTime() / 1000;
};

/**
 * The rounds of so many days that have begun since the last one ended. Without a last one it is `earlier` of
 * them and one that has been running for a third of its time.
 */
export function roundsSince(lastEnd: number | null | undefined, days: number, earlier: number, now: number): Round[] {
  const rounds: Round[] = [];
  let startsAt = lastEnd ?? midnight(now, -Math.floor(days / 3) - earlier * days);
  while (startsAt <= now) {
    const endsAt = midnight(startsAt, days);
    rounds.push({ startsAt, endsAt });
    startsAt = endsAt;
  }
  // After a long sleep the latest are enough.
  return rounds.slice(-earlier - 1);
}
