import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Lang } from '@/services/Lang';
import { Theme } from '@/theme/Theme';

import { Text } from './Text';
import { Touchable } from './Touchable';

export interface SheetOption {
  /** The option's label. An option without a label isn't shown. */
  subject?: string;
  onPress?: () => void;
  color?: string;
}

/** The heading above the options of a sheet. It is only shown if it has a `subject`. */
export interface SheetConfig {
  subject?: string;
  description?: string;
}

export interface SheetCardProps<Option extends SheetOption> {
  options: Option[];
  config?: SheetConfig;
  onChoose: (option: Option) => void;
  onCancel: () => void;
  /** Additional rows, shown above the options of the sheet. */
  children?: ReactNode;
}

/** The content of all option sheets: a box with the options, and a cancel button below it. */
export function SheetCard<Option extends SheetOption>(props: SheetCardProps<Option>) {
  const { options, config = {}, onChoose, onCancel, children } = props;
  const { subject, description } = config;
  return (
    <>
      <View style={styles.box}>
        {subject && (
          <View style={styles.header}>
            <Text style={styles.subject}>{subject}</Text>
            {description && <Text style={styles.description}>{description}</Text>}
          </View>
        )}
        {children}
        {options.map(
          (option, index) =>
            option.subject && (
              <Touchable key={`item:${index}`} style={styles.row} onPress={() => onChoose(option)}>
                <Text style={[styles.text, option.color && { color: option.color }]}>{option.subject}</Text>
              </Touchable>
            ),
        )}
      </View>
      <Touchable style={[styles.box, styles.cancel]} onPress={onCancel}>
        <Text style={styles.text}>{Lang.getLang().cancel}</Text>
      </Touchable>
    </>
  );
}

const { fontColor, background, borderColor } = Theme.actionSheet;

const styles = StyleSheet.create({
  box: { borderRadius: 12, overflow: 'hidden', backgroundColor: background },
  header: {
    alignItems: 'center',
    paddingVertical: 20,
    paddingHorizontal: 12,
    borderBottomWidth: 1,
    borderBottomColor: borderColor,
  },
  subject: { fontSize: 14, fontWeight: 'bold', color: fontColor },
  description: { marginTop: 12, fontSize: 12, color: fontColor },
  row: {
    height: 57,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 1,
    borderBottomColor: borderColor,
  },
  text: { fontSize: 20, color: fontColor },
  cancel: { marginTop: 10, height: 57, alignItems: 'center', justifyContent: 'center' },
});
