import { formatDate } from '@/services/tools/dates';
import { DateSelect } from '@/widgets/DateSelect';

/** Lets the user choose a date up to today. The date picker starts at `known`. */
export function chooseDay(known: string | null | undefined, onChoose: (day: string) => void): void {
  const [year, month, day] = (known ?? '').split('-').map(Number);
  const start = year && month && day ? new Date(year, month - 1, day) : new Date(1990, 0, 1);
  DateSelect.selectDate((date) => onChoose(formatDate(date)), 'date', new Date(), start);
}
