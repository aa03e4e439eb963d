import { Image, ScrollView, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { SelectorOption, SelectorResult, SelectorSection } from '@/models/selector';
import { Theme } from '@/theme/Theme';
import check from '~assets/images/check.png';

interface Props {
  sections: SelectorSection[];
  result: SelectorResult;
  onPress: (section: number, option: SelectorOption) => void;
}

/** Returns the initially selected option of each section. */
export const firstResult = (sections: SelectorSection[]): SelectorResult =>
  sections.map(({ options }) => options.findLast(({ selected }) => selected));

/**
 * Returns the selection after a tap in one of several lists. A second tap on the selected option of the first section
 * deselects it.
 */
export function withTap(result: SelectorResult, section: number, option: SelectorOption): SelectorResult {
  const isTakenBack = section === 0 && result[0]?.value === option.value;
  return result.map((chosen, index) => (index === section ? (isTakenBack ? undefined : option) : chosen));
}

/**
 * Lists of options, each with one selected option. The other lists are shown only while an option of the first is
 * selected.
 */
export function SelectorList({ sections, result, onPress }: Props) {
  const shown = result[0] ? sections : sections.slice(0, 1);
  return (
    <ScrollView style={styles.page}>
      {shown.map(({ section, options }, index) => (
        <View key={section} role="radiogroup" aria-label={section}>
          {sections.length > 1 && <Text style={styles.heading}>{section}</Text>}
          {options.map((option) => (
            <OptionLine
              key={String(option.value)}
              option={option}
              isChosen={result[index]?.value === option.value}
              onPress={() => onPress(index, option)}
            />
          ))}
        </View>
      ))}
    </ScrollView>
  );
}

interface LineProps {
  option: SelectorOption;
  isChosen: boolean;
  onPress: () => void;
}

function OptionLine({ option: { subject, description, component }, isChosen, onPress }: LineProps) {
  return (
    <Touchable
      role="radio"
      aria-checked={isChosen}
      aria-label={[subject, description].join(' ').trim()}
      style={styles.row}
      onPress={onPress}
    >
      <View style={styles.words}>
        {component ?? (
          <Text numberOfLines={1} style={styles.subject}>
            {subject}
          </Text>
        )}
        {description !== undefined && (
          <Text numberOfLines={1} style={styles.description}>
            {description}
          </Text>
        )}
      </View>
      {isChosen && <Image source={check} style={styles.check} />}
    </Touchable>
  );
}

const { fontColor, fontColorLight, borderColor } = Theme.common;

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  heading: { paddingHorizontal: 16, paddingTop: 20, paddingBottom: 8, fontSize: 13, color: fontColorLight },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 54,
    paddingHorizontal: 16,
    paddingVertical: 9,
    borderBottomWidth: 1,
    borderBottomColor: borderColor,
    backgroundColor: Theme.backgroundLight,
  },
  words: { flex: 1, gap: 3 },
  subject: { fontSize: 16, color: fontColor },
  description: { fontSize: 12, color: fontColorLight },
  check: { width: 24, height: 24, marginLeft: 10, tintColor: fontColor },
});
