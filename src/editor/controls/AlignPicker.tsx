/*
 * Shows alignments as a row of pictures that behave like radio buttons, and reports a tapped one
 * under the control's `name`. The list comes from the caller or is put together from the
 * horizontal and vertical options. The component keeps no state: the marked option follows from
 * `value`, so a tap shows only once the caller passes the new value back.
 */
import { type ImageSourcePropType, StyleSheet, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { TintedImage } from '@/platform/TintedImage';
import center from '~assets/images/pe_toolbar_align_center.png';
import left from '~assets/images/pe_toolbar_align_left.png';
import right from '~assets/images/pe_toolbar_align_right.png';
import verticalLeft from '~assets/images/pe_toolbar_align_vertical_left.png';
import verticalRight from '~assets/images/pe_toolbar_align_vertical_right.png';

import { type ControlProps, ControlRow } from './ControlRow';

export interface Alignment {
  /**
   * Reported to onChange as it stands, and also the React key, so it must be unique within a list.
   */
  value: string;
  /**
   * The picker doesn't display it but passes it on as the accessible name of the picture.
   */
  label: string;
  picture: ImageSourcePropType;
}

interface Props extends ControlProps<string> {
  /** Hides the options for vertical text. */
  disableVertical?: boolean;
  /** The offered alignments. All of them by default. */
  aligns?: Alignment[];
}

export const horizontal: Alignment[] = [
  { value: 'left', label: '左对齐', picture: left },
  { value: 'center', label: '居中', picture: center },
  { value: 'right', label: '右对齐', picture: right },
];
export const vertical: Alignment[] = [
  { value: 'vertical_left', label: '竖排，从左到右', picture: verticalLeft },
  { value: 'vertical_right', label: '竖排，从右到左', picture: verticalRight },
];

/** Documents from other apps write "vertical-left" instead of "vertical_left". */
const nameOf = (align?: string) => align?.replace('-', '_');

/** Chooses the alignment of a text, and whether it is vertical. */
export function AlignPicker({ name, subject, value, disableVertical, aligns: given, onChange }: Props) {
  // A given list wins over disableVertical, even if it contains vertical options.
  const aligns = given ?? (disableVertical === true ? horizontal : [...horizontal, ...vertical]);
  return (
    <ControlRow subject={subject}>
      <View role="radiogroup" aria-label={subject} style={styles.aligns}>
        {aligns.map(({ value: align, label, picture }) => {
          // Both sides are normalised, so a stored "vertical-left" marks the option
          // "vertical_left". Without a value no option is marked. A tap reports the option's own
          // spelling.
          const selected = nameOf(align) === nameOf(value);
          return (
            <Touchable
              key={align}
              role="radio"
              aria-label={label}
              aria-checked={selected}
              style={styles.align}
              onPress={() => onChange?.({ [name]: align }, true)}
            >
              <TintedImage source={picture} tintColor={selected ? '#fff' : '#4d4d4d'} style={styles.picture} />
            </Touchable>
          );
        })}
      </View>
    </ControlRow>
  );
}

/**
 * Options may shrink below 44, so that all of them still fit next to the label in a narrow row.
 */
const styles = StyleSheet.create({
  aligns: { flex: 1, flexDirection: 'row', justifyContent: 'space-around' },
  align: { flexShrink: 1, width: 44, height: 40, alignItems: 'center', justifyContent: 'center' },
  picture: { width: 24, height: 24 },
});
