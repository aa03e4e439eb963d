/**
 * Renders the control of a field. The controls are those of the photo editor's panels, with the limits that the field
 * defines.
 */
import type { ComponentType } from 'react';
import { StyleSheet } from 'react-native';

import type { EditorField, ShapeChoice } from '@/api/catalogue';

import { type Alignment, AlignPicker, horizontal, vertical } from '../../controls/AlignPicker';
import { allColors } from '../../controls/allColors';
import { ColorRow } from '../../controls/ColorRow';
import { opacityDigits, opacityOf, plainColor } from '../../controls/colorValue';
import { PictureStrip } from '../../controls/PictureStrip';
import { ValueSlider } from '../../controls/ValueSlider';
import { useDelayedEdit } from '../../workbench/bench';
import type { Values } from '../document';
import { useMarkupBench } from '../MarkupBench';
import { mostOf } from '../size';
import { type Control, controlOf } from './menu';
import { NamedColors } from './NamedColors';
import { choiceValues } from './shapeChoice';

interface Props {
  field: EditorField;
}

const controls: Record<Control, ComponentType<Props>> = {
  size: SizeControl,
  color: ColorControl,
  align: AlignControl,
  list: ListControl,
};

export function FieldControl({ field }: Props) {
  const Shown = controls[controlOf(field)!];
  return <Shown field={field} />;
}

const fine = ['组件大小', '透明度'];

/** The limits for size controls that define none. Values up to 1 are fractions, larger ones are font sizes. */
const usualBounds = (value: unknown) => (Number(value) > 1 ? { min: 10, max: 58 } : { min: 0, max: 1 });

/** A value becomes an undo step after this time, even if the slider is still being held. In milliseconds. */
const longestSlide = 60_000;

function SizeControl({ field }: Props) {
  const bench = useMarkupBench();
  const { type, name, subject = '', default: value } = field;
  // The slider reports its last value when it disappears. By then, another component may have been selected.
  const selection = bench.selection()!;
  const change = (values: Values, isFinal: boolean) =>
    bench.setNumber(selection, values, isFinal, type !== 'align-space');
  // Phones don't report the end of a slide if the slider disappears before (`dropHandlers.ts` of
  // react-native-gesture-handler), or if the app is closed from the background.
  const finish = useDelayedEdit((values: Values) => change(values, true), longestSlide);
  const usual = field.min || field.max ? { min: 0, max: 1 } : usualBounds(value);
  const most = mostOf(field, bench.size()) ?? usual.max;
  const isFine = fine.includes(subject) || most <= 1;
  return (
    <ValueSlider
      name={name}
      subject={subject}
      value={Number(value) || 0}
      minValue={field.min ?? usual.min}
      maxValue={most}
      sliderStep={field.sliderStep}
      step={isFine ? 0.1 : 1}
      subjectStyle={styles.subject}
      onChange={(values, isFinal) => {
        finish.set(values);
        if (isFinal) finish.flush();
        else change(values, false);
      }}
    />
  );
}

const inPercent = (opacity: number) => Math.round(opacity / 2.55);

/** The minimum opacity, from 0 to 255. Text below it is practically invisible. */
const leastOpacity = 20;

function ColorControl({ field }: Props) {
  const bench = useMarkupBench();
  const { name, subject, colors, colorType, opacity, opacityMin = leastOpacity, opacityMax = 255 } = field;
  const value = String(field.default ?? '');
  // A fully transparent colour isn't marked as selected.
  const isUnseen = opacityOf(value) === 0;
  if (colorType) {
    const digits = opacity === undefined ? '' : opacityDigits(opacityOf(value) || inPercent(opacity) || 100);
    return (
      <NamedColors
        value={isUnseen ? '' : plainColor(value)}
        onChoose={(color, index) => bench.setNamedColor(name, color + digits, index)}
      />
    );
  }
  return (
    <ColorRow
      name={name}
      subject={subject}
      value={isUnseen ? undefined : value}
      usualColor={plainColor(value)}
      usualOpacity={isUnseen ? 0 : inPercent(opacity ?? 255)}
      includeOpacity={opacity !== undefined}
      leastOpacity={inPercent(opacityMin)}
      mostOpacity={inPercent(opacityMax)}
      opacityLeap={10}
      colors={colors}
      moreColors={allColors}
      subjectStyle={styles.subject}
      // `null`: there was no colour before the user tried some, so the preview is discarded.
      onChange={(values, isFinal) => (values[name] === null ? bench.dropShown() : bench.setValues(values, isFinal))}
    />
  );
}

const [fromLeft, fromRight] = vertical;

/** The alignments by the icon names that fields use for them. */
const alignIcons: Record<string, Alignment | undefined> = {
  'format-align-left': horizontal[0],
  'format-align-center': horizontal[1],
  'format-align-right': horizontal[2],
  'text-direction': fromLeft,
  'text-direction-right': fromRight,
};

const allAligns = [...horizontal, { ...fromLeft, value: 'vertical-left' }, { ...fromRight, value: 'vertical-right' }];

function alignsOf({ aligns, ...field }: EditorField): Alignment[] {
  const offered =
    aligns?.flatMap(({ icon, align }) => (alignIcons[icon] ? { ...alignIcons[icon], value: align } : [])) ?? allAligns;
  if (field.vertical === false) return offered.slice(0, 3);
  return field.horizontal === false ? offered.slice(3) : offered;
}

function AlignControl({ field }: Props) {
  const bench = useMarkupBench();
  const { name, subject, default: value } = field;
  return (
    <AlignPicker name={name} subject={subject} value={value} aligns={alignsOf(field)} onChange={bench.setValues} />
  );
}

function ListControl({ field }: Props) {
  const bench = useMarkupBench();
  const { name, list = [], default: value, canChangeColor } = field;
  const shown = bench.shownValues();
  const chosen = list.findIndex(
    ({ image, index }) => image === value && (index === undefined || index === Number(shown.index ?? index)),
  );
  const choose = (choice: ShapeChoice) => bench.setValues(choiceValues(name, choice, shown, list[chosen]));
  return (
    <PictureStrip
      pictures={list}
      chosen={chosen}
      tintColor={canChangeColor === false ? undefined : '#fff'}
      onChoose={choose}
    />
  );
}

const styles = StyleSheet.create({ subject: { flexBasis: '23%' } });
