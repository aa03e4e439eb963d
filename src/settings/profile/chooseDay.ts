import { DateSelect } from '@/widgets/DateSelect';

const twoDigits = (number: number) => String(number).padStart(2, '0');

/** Where the phone is, as the service keeps days: "2001-02-28". */
const formatDay = (date: Date) => `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;

/** Asks for a day up to today. The wheels begin at the one that is known. */
export function chooseDay(known: string | null | undefined, onChoose: (day: string) => void): void {
  const [year, month, day] = (known ?? '').split('-').map(Number);
  const start = year && month && day ? new Date(year, month - 1, day) : new Date(1990, 0, 1);
  DateSelect.selectDate((date) => onChoose(formatDay(date)), 'date', new Date(), start);
}
