import { Siblings } from '@/services/Siblings';

import type { DateMode } from './dateSelect/columns';
import { DateSelectSheet } from './dateSelect/DateSelectSheet';

/** What was chosen or looked at last: where a call without a start goes on. */
let selectedDate = new Date();

export const DateSelect = {
  /**
   * Asks for a day, a week (its Monday), a month (its first day) or a day with its time. Not called when
   * the user cancels; who confirms without a change gets the start back. `maximumDate` is for days.
   */
  selectDate(onSelect: (date: Date) => void, mode: DateMode = 'date', maximumDate?: Date, start = selectedDate): void {
    selectedDate = start;
    const change = (date: Date) => (selectedDate = date);
    Siblings.show(
      <DateSelectSheet
        mode={mode}
        start={start}
        latest={maximumDate ?? new Date(new Date().getFullYear() + 100, 11, 31)}
        onChange={change}
        onSelect={() => onSelect(selectedDate)}
      />,
    );
  },
};
