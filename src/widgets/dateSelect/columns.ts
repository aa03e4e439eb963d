/** The wheels of the date sheet for each kind of date: their entries, and the date that each entry selects. */
import dayjs from 'dayjs';

export type DateMode = 'date' | 'week' | 'month' | 'datetime';

export interface Column {
  /** The accessibility label of the wheel. */
  label: string;
  entries: string[];
  /** The index of the selected entry, or -1 if the selected date isn't among the entries. */
  chosen: number;
  choose(index: number): Date;
  /** The width of the wheel relative to the other wheels. Defaults to 1. */
  share?: number;
}

const earliestYear = 1900;
/** How many years can be selected for weeks and months, which only need recent dates. */
const recentYears = 5;

const numbered = (count: number, unit: string, first = 1) =>
  Array.from({ length: count }, (_, index) => `${first + index}${unit}`);

function dayColumns(chosen: Date, latest: Date): Column[] {
  const [day, lastDay] = [dayOf(chosen), dayOf(latest)];
  const { months, days } = limitsOf(day, lastDay);
  const choose = (change: Partial<Day>) => {
    const date = dateOf(fitDay({ ...day, ...change }, lastDay));
    date.setHours(chosen.getHours(), chosen.getMinutes());
    return date;
  };
  return [
    {
      label: '年',
      entries: numbered(lastDay.year - earliestYear + 1, '年', earliestYear),
      chosen: day.year - earliestYear,
      choose: (index) => choose({ year: earliestYear + index }),
    },
    {
      label: '月',
      entries: numbered(months, '月'),
      chosen: day.month - 1,
      choose: (index) => choose({ month: index + 1 }),
    },
    { label: '日', entries: numbered(days, '日'), chosen: day.day - 1, choose: (index) => choose({ day: index + 1 }) },
  ];
}

function timeColumns(chosen: Date): Column[] {
  const choose = (hours: number, minutes: number) => {
    const date = new Date(chosen);
    date.setHours(hours, minutes, 0, 0);
    return date;
  };
  const [hours, minutes] = [chosen.getHours(), chosen.getMinutes()];
  return [
    { label: '时', entries: numbered(24, '时', 0), chosen: hours, choose: (index) => choose(index, minutes) },
    { label: '分', entries: numbered(60, '分', 0), chosen: minutes, choose: (index) => choose(hours, index) },
  ];
}

const addDays = (date: Date, days: number) => new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);

const mondayOf = (date: Date) => addDays(date, -((date.getDay() + 6) % 7));

/** Returns the Mondays of all weeks of a year that have already begun. A week belongs to the year of its Sunday. */
export function weeksOf(year: number, now: Date): Date[] {
  const weeks: Date[] = [];
  let monday = mondayOf(new Date(year, 0, 1));
  while (monday <= now && addDays(monday, 6).getFullYear() === year) {
    weeks.push(monday);
    monday = addDays(monday, 7);
  }
  return weeks;
}

const dayText = (date: Date) => dayjs(date).format('MM月DD日');

function yearColumn(year: number, now: Date, begin: (year: number) => Date): Column {
  const first = now.getFullYear() - recentYears + 1;
  return {
    label: '年',
    entries: numbered(recentYears, '年', first),
    chosen: year - first,
    choose: (index) => begin(first + index),
  };
}

function weekColumns(chosen: Date, _latest: Date, now: Date): Column[] {
  const year = addDays(mondayOf(chosen), 6).getFullYear();
  const weeks = weeksOf(year, now);
  const begin = (of: number) => mondayOf(of === now.getFullYear() ? now : new Date(of, 0, 1));
  return [
    yearColumn(year, now, begin),
    {
      label: '周',
      share: 1.6,
      entries: weeks.map((monday) => `${dayText(monday)}-${dayText(addDays(monday, 6))}`),
      chosen: weeks.findIndex((monday) => monday.getTime() === mondayOf(chosen).getTime()),
      choose: (index) => weeks[index],
    },
  ];
}

function monthColumns(chosen: Date, _latest: Date, now: Date): Column[] {
  const year = chosen.getFullYear();
  const isThisYear = year === now.getFullYear();
  return [
    yearColumn(year, now, (of) => new Date(of, of === now.getFullYear() ? now.getMonth() : 0, 1)),
    {
      label: '月',
      entries: numbered(isThisYear ? now.getMonth() + 1 : 12, '月'),
      chosen: chosen.getMonth(),
      choose: (index) => new Date(year, index, 1),
    },
  ];
}

/** Returns the wheels for each kind of date, from left to right. */
export const columnsOf: Record<DateMode, (chosen: Date, latest: Date, now: Date) => Column[]> = {
  date: dayColumns,
  datetime: (chosen, latest) => [...dayColumns(chosen, latest), ...timeColumns(chosen)],
  week: weekColumns,
  month: monthColumns,
};

/** A calendar day. `month` counts from 1. */
interface Day {
  year: number;
  month: number;
  day: number;
}

const dayOf = (date: Date): Day => ({
  year: date.getFullYear(),
  month: date.getMonth() + 1,
  day: date.getDate(),
});

/** Returns the beginning of the day in the device's time zone. */
const dateOf = ({ year, month, day }: Day) => new Date(year, month - 1, day);

/** Returns how many months of the year and how many days of the month can be selected, up to `latest`. */
function limitsOf({ year, month }: Day, latest: Day) {
  const isLastYear = year === latest.year;
  const months = isLastYear ? latest.month : 12;
  const days = isLastYear && month === latest.month ? latest.day : new Date(year, month, 0).getDate();
  return { months, days };
}

/** Returns the nearest day that exists and isn't after `latest`: 31 February becomes the last day of February. */
export function fitDay(wanted: Day, latest: Day): Day {
  const month = Math.min(wanted.month, limitsOf(wanted, latest).months);
  const day = Math.min(wanted.day, limitsOf({ ...wanted, month }, latest).days);
  return { year: wanted.year, month, day };
}
