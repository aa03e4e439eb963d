import { Image, StyleSheet, View } from 'react-native';

import { Theme } from '@/theme/Theme';
import { MentionInput } from '@/widgets/MentionInput';
import pencil from '~assets/images/edit5.png';

import type { PublishForm } from './usePublishForm';

/** The text field for the description of a work, in which users can be mentioned. */
export const DescriptionField = ({ choices, decide, textField, mention }: PublishForm) => (
  <View style={styles.description}>
    <MentionInput
      ref={textField}
      initialText={choices.description}
      placeholder={'\u3000添加正文...'}
      textStyle={styles.text}
      style={styles.field}
      onChange={({ text, mentions }) => decide({ description: text, mentions })}
      onMentionTrigger={mention}
    />
    {!choices.description && <Image source={pencil} style={styles.pencil} />}
  </View>
);

const styles = StyleSheet.create({
  description: { marginHorizontal: 15, marginVertical: 6 },
  field: { minHeight: 90, maxHeight: 200, backgroundColor: Theme.background },
  text: { fontSize: 15, lineHeight: 24, color: Theme.common.fontColor },
  pencil: { position: 'absolute', top: 6, left: 0, width: 12, height: 12 },
});
