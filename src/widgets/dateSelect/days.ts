/** A day of the calendar; `month` counts from 1. */
export interface Day {
  year: number;
  month: number;
  day: number;
}

export const dayOf = (date: Date): Day => ({
  year: date.getFullYear(),
  month: date.getMonth() + 1,
  day: date.getDate(),
});

/** At the day's beginning where the phone is. */
export const dateOf = ({ year, month, day }: Day) => new Date(year, month - 1, day);

/** How many months and days can be chosen beside the others, when nothing after `latest` can. */
export function limitsOf({ year, month }: Day, latest: Day) {
  const isLastYear = year === latest.year;
  const months = isLastYear ? latest.month : 12;
  const days = isLastYear && month === latest.month ? latest.day : new Date(year, month, 0).getDate();
  return { months, days };
}

/** The nearest day that there is: 31 February becomes the last of that month. */
export function fitDay(wanted: Day, latest: Day): Day {
  const month = Math.min(wanted.month, limitsOf(wanted, latest).months);
  const day = Math.min(wanted.day, limitsOf({ ...wanted, month }, latest).days);
  return { year: wanted.year, month, day };
}
