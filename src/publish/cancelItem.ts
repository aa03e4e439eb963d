import { Colors } from '@/theme/Colors';

/** The cancel button at the left of the navigation bar, for screens with a "done" button at the right. */
export const cancelItem = { text: '取消', textStyle: { color: Colors.grey } };
