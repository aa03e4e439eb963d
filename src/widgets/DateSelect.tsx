import { Siblings } from '@/services/Siblings';

import { DateSelectSheet } from './dateSelect/DateSelectSheet';

export const DateSelect = {
  /** Asks for a day, `latest` at most; the wheels begin at `start`. Not called when the user cancels. */
  selectDate(onSelect: (date: Date) => void, latest: Date, start: Date): void {
    Siblings.show(<DateSelectSheet start={start} latest={latest} onSelect={onSelect} />);
  },
};
