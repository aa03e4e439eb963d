import { Colors } from '@/theme/Colors';

/** At the left of the bar of a choice that is finished at its right. */
export const cancelItem = { text: '取消', textStyle: { color: Colors.grey } };
