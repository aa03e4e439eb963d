/*
 * Shows the controls for one of the two texts of a composition: one component for its look, the
 * other for its words. Both display values from the `composition` prop but pass `onChange` a
 * function that derives the next composition from the previous one, so a change never rests on the
 * composition of an earlier render. Alignment goes through `aligned`, because it can affect both
 * texts; colour and font are merged into the named text alone.
 */
import { View } from 'react-native';

import { AlignPicker } from '@/editor/controls/AlignPicker';
import { ColorRow } from '@/editor/controls/ColorRow';
import { FontList } from '@/editor/controls/FontList';
import { TextField } from '@/editor/controls/TextField';
import { Sentence } from '@/models/Sentence';
import { Fonts } from '@/services/Fonts';

import { type Composition, type TextName, usualColor, type WrittenText } from './composition';

interface Props {
  name: TextName;
  composition: Composition;
  onChange: (change: (composition: Composition) => Composition) => void;
}

/**
 * Changes the alignment of a text. Vertical writing always applies to both texts, and they then return to their default
 * positions.
 */
function aligned(composition: Composition, name: TextName, align: string): Composition {
  const { content, author } = composition;
  // Horizontal alignments aren't in this table, so `upright` becomes undefined for them, which is
  // how a composition marks horizontal text.
  const upright = ({ vertical_left: 'left', vertical_right: 'right' } as const)[align];
  const afresh = { at: undefined, length: undefined };
  // Positions and lengths are dropped only if the direction changes, since they were set for the
  // other layout. Choosing "vertical_right" again returns the same composition, and the texts stay
  // where the user has moved them.
  const turned =
    upright === composition.upright
      ? composition
      : { ...composition, upright, content: { ...content, ...afresh }, author: { ...author, ...afresh } };
  // Vertical writing leaves `align` of both texts as it was. A horizontal choice sets it for the
  // named text only, even if it has just ended the vertical writing of both.
  return upright ? turned : { ...turned, [name]: { ...turned[name], align: align as WrittenText['align'] } };
}

/** The controls for the style of the selected text. */
export function TextLook({ name, composition, onChange }: Props) {
  const { upright, imageStyle } = composition;
  const { align, color, font } = composition[name];
  const change = (changed: Partial<WrittenText>) =>
    onChange((before) => ({ ...before, [name]: { ...before[name], ...changed } }));
  return (
    <View>
      {imageStyle !== 5 && (
        <AlignPicker
          name="align"
          subject="排列"
          disableVertical={imageStyle === 4}
          value={upright ? `vertical_${upright}` : align}
          onChange={({ align: chosen = 'left' }) => onChange((before) => aligned(before, name, chosen))}
        />
      )}
      <ColorRow name="color" subject="颜色" value={color ?? usualColor(composition)} onChange={change} />
      <FontList isScroll showSubject subject="字体" value={font ?? Fonts.getDefaultFont()} onChange={change} />
    </View>
  );
}

/** The field for the content of the selected text. */
export function TextWords({ name, composition, onChange }: Props) {
  const { sentence } = composition;
  // The field for the author shows author and source together. Typed text is therefore stored
  // whole as the author, and the source is emptied so that the old one doesn't remain beside it.
  const isContent = name === 'content';
  return (
    <TextField
      key={name}
      name="text"
      subject={isContent ? '句子' : '出处'}
      multiline={isContent}
      value={(isContent ? sentence?.content : new Sentence(sentence).getAuthorSource()) ?? ''}
      onSentence={(chosen) => onChange((before) => ({ ...before, sentence: chosen }))}
      onChange={({ text }) =>
        onChange((before) => ({
          ...before,
          sentence: { ...before.sentence, ...(isContent ? { content: text } : { author: text, source: '' }) },
        }))
      }
    />
  );
}
