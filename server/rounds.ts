/**
 * Periods for content that restarts every few weeks, such as events. One of them is always running, however old the
 * database is.
 */

export interface Round {
  startsAt: number;
  endsAt: number;
}

const midnight = (time: number, days = 0) => {
  const date = new Date(time * 1000);
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days).getTime() / 1000;
};

/**
 * Returns the rounds of `days` days that have started since `lastEnd`. If there was no previous round, returns
 * `earlier` finished rounds and a current one, a third of which is over.
 */
export function roundsSince(lastEnd: number | null | undefined, days: number, earlier: number, now: number): Round[] {
  const rounds: Round[] = [];
  let startsAt = lastEnd ?? midnight(now, -Math.floor(days / 3) - earlier * days);
  while (startsAt <= now) {
    const endsAt = midnight(startsAt, days);
    rounds.push({ startsAt, endsAt });
    startsAt = endsAt;
  }
  // After a long time without a start of the service, only the latest rounds are created.
  return rounds.slice(-earlier - 1);
}
