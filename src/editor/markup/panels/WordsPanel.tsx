/** The panel in which the user edits the texts of the selected component and chooses among its options. */
import { useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import type { EditorField } from '@/api/catalogue';
import type { SentenceRecord } from '@/api/sentences';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

import { newText } from '../../component';
import { ControlRow } from '../../controls/ControlRow';
import { TextField } from '../../controls/TextField';
import { useDelayedEdit } from '../../workbench/bench';
import type { Selection, Values } from '../document';
import { useMarkupBench, useMarkupState, type MarkupBench } from '../MarkupBench';
import { authorLine } from '../moment';
import { fieldsOf, selectedComponent } from '../values';
import { isNewText } from '../verse';
import { fieldsFor } from './menu';

export function openWords(bench: MarkupBench): void {
  const selection = bench.selection();
  if (!selection || fieldsFor('texts', fieldsOf(selection, bench.state)).length === 0) return;
  bench.openPanel({ draw: () => <WordsPanel selection={selection} /> });
}

/**
 * Removes the sample texts of new elements from the text fields. The field for the main text gets the keyboard focus if
 * it receives `newText`.
 */
const fresh = (value: unknown) => {
  if (value === '作者/来源') return '';
  return isNewText(value) ? newText : value;
};

const isProse = ({ type, subType }: EditorField) => type === 'textarea' || subType === 'sentence-content';

/**
 * A delay in milliseconds that never passes while the panel is open, so that the text is only recorded as an undo step
 * when the panel closes.
 */
const untilClosed = 24 * 3600 * 1000;

/**
 * Shows the text on the picture while the user is typing. Only the button 取消 (cancel) discards it; a tap outside the
 * panel closes the panel and keeps the text.
 */
function WordsPanel({ selection }: { selection: Selection }) {
  const bench = useMarkupBench();
  const document = useMarkupState((state) => state.document);
  const moment = useMarkupState((state) => state.moment);
  const fields = fieldsFor('texts', fieldsOf(selection, { document, moment }));
  const data = selectedComponent(selection, { document, moment })?.definition.data ?? {};

  /** The values that were changed since the last undo step. */
  const changed = useRef<Values>({});
  const written = useDelayedEdit((values: Values) => {
    changed.current = {};
    bench.setValuesOf(selection, values);
  }, untilClosed);
  function write(change: Values) {
    changed.current = { ...changed.current, ...change };
    written.set(changed.current);
    bench.writeValues(selection, changed.current);
  }

  function cancel() {
    bench.edits.drop();
    bench.dropShown();
    bench.closePanel();
  }

  /** Called when the user chooses a verse from the library. The text field already contains the verse. */
  function takeVerse(verse: SentenceRecord) {
    if (selection.text) return;
    const source = fields.find(({ subType }) => subType === 'sentence-source')?.name ?? '';
    delete changed.current[source];
    // Without a `dataType`, a data entry doesn't follow the verse.
    const isPlain = data[source] !== undefined && !data[source].dataType;
    write({ verse, ...(isPlain && { [source]: authorLine(verse) }) });
  }

  const button = (label: string, color: string, onPress: () => void) => (
    <Touchable style={styles.button} onPress={onPress}>
      <Text maxScale={1} style={[styles.buttonText, { color }]}>
        {label}
      </Text>
    </Touchable>
  );
  return (
    <View style={styles.panel}>
      <View style={styles.header}>
        {button('取消', Theme.common.fontColor, cancel)}
        {button('确定', Colors.orangeyYellow, bench.closePanel)}
      </View>
      <ScrollView keyboardShouldPersistTaps="handled">
        {fields.map((field) => {
          const { name, subject, options } = field;
          const value = String(fresh(field.default));
          if (field.type === 'options') {
            return (
              <Options
                key={name}
                subject={subject}
                options={options}
                value={value}
                onChoose={(option) => write({ [name]: option })}
              />
            );
          }
          return (
            <TextField
              key={name}
              name={name}
              subject={subject}
              value={value}
              multiline={isProse(field)}
              takesSentence={isProse(field) && name !== 'sentenceAuthor'}
              height={isProse(field) && fields.length > 1 ? 96 : undefined}
              numeric={field.numeric}
              maxLength={data[name]?.maxLength}
              canClear
              onSentence={takeVerse}
              onChange={write}
            />
          );
        })}
      </ScrollView>
    </View>
  );
}

interface OptionsProps {
  subject?: string;
  options?: string[];
  value: string;
  onChoose: (option: string) => void;
}

const Options = ({ subject, options = [], value, onChoose }: OptionsProps) => (
  <ControlRow subject={subject}>
    <View role="radiogroup" aria-label={subject} style={styles.options}>
      {options.map((option) => (
        <Touchable
          key={option}
          role="radio"
          aria-checked={option === value}
          style={styles.option}
          onPress={() => onChoose(option)}
        >
          <Text maxScale={1} style={[styles.optionText, option === value && styles.chosen]}>
            {option}
          </Text>
        </Touchable>
      ))}
    </View>
  </ControlRow>
);

const styles = StyleSheet.create({
  panel: { flex: 1 },
  header: { flexDirection: 'row', justifyContent: 'space-between' },
  button: { height: 44, justifyContent: 'center', paddingHorizontal: 18 },
  buttonText: { fontSize: 16 },
  options: { flex: 1, flexDirection: 'row', gap: 8 },
  option: { minWidth: 44, height: 40, alignItems: 'center', justifyContent: 'center' },
  optionText: { fontSize: 15, color: Theme.common.fontColorLight },
  chosen: { fontWeight: 'bold', color: Colors.goldenYellow },
});
