import { tapData } from './tapPress.web';

/** In browsers the second tap is stopped before anything hears of it. */
export const tapProps = <OnPress>(onPress: OnPress, everyTap = false) => ({ onPress, dataSet: tapData(everyTap) });
