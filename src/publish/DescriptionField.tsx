import type { Ref } from 'react';
import { Image, View } from 'react-native';

import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';
import { MentionInput, type WrittenText } from '@/widgets/MentionInput';
import pencil from '~assets/images/edit5.png';

interface Props {
  ref: Ref<MentionInput>;
  /** What was written before, with its mentions in markup. */
  initialText?: string;
  isEmpty: boolean;
  onChange: (written: WrittenText) => void;
  onMentionTrigger?: () => void;
}

/** What the author says of a work. */
export const DescriptionField = ({ ref, isEmpty, ...field }: Props) => (
  <View style={styles.description}>
    <MentionInput ref={ref} placeholder={'\u3000添加正文...'} textStyle={styles.text} style={styles.field} {...field} />
    {isEmpty && <Image source={pencil} style={styles.pencil} />}
  </View>
);

const styles = StyleSheet.create({
  description: { marginHorizontal: 15, marginVertical: 6 },
  field: { minHeight: 90, maxHeight: 200, backgroundColor: Theme.background },
  text: { fontSize: 15, lineHeight: 24, color: Theme.common.fontColor },
  pencil: { position: 'absolute', top: 6, left: 0, width: 12, height: 12 },
});
