/** Layouts for text on photos, as users create them with the editor. Lengths are pixels of the finished picture. */
import type { DocumentComponent, PhotoDocument } from '@/editor/photo/document/types';
import { textSize } from '@/editor/photo/kinds/artText/artText';
import type { ArtTextRecord, ArtTextStyle } from '@/editor/photo/kinds/artText/record';
import { sealTextColor } from '@/editor/photo/kinds/yinzhang/record';
import { type SuppliedFontId, suppliedFonts } from '@/services/suppliedFonts';

import { wholeStickers } from '../../server/samples/wholeStickers';
import type { Ground, Subject } from './subject';

const [ink, cream, gold] = ['#23262b', '#fffdf6', '#f3d9a0'];
const shadow = { shadowColor: '#00000090', shadowRadius: 14 };

type Font = 'Shouji' | 'Shufa' | 'Zhushi' | SuppliedFontId;
/**
 * Names of built-in fonts pass through unchanged, while the number of a supplied font is replaced
 * by its whole entry. That entry is stored in the document, which is why `withFontsOfToday` in
 * `make.ts` can later look it up by its `id` and renew it.
 */
const fontOf = (font: Font) => (typeof font === 'string' ? font : suppliedFonts((path) => path).find(({ id }) => id === font)!);

/**
 * Counts on across all pages laid out in one run, so that components of the same kind get
 * different ids. `signing` depends on this, because it refers to its verse by id.
 */
let number = 0;
const part = (name: string) => ({ id: `${name}-${++number}`, name, containerStyle: {}, rotate: 0 });

const image = (uri: string, x: number, y: number, width: number, height: number): DocumentComponent => ({
  ...part('image'),
  type: 'image',
  data: { uri, resizeMode: 'cover' },
  viewbox: { width, height },
  position: { x, y },
  style: { width, height },
  shadowStyle: {},
});

/**
 * The photo has the fixed id `image` instead of a numbered one, and can't be dragged. Its
 * `viewbox` is the photo's own size, whereas `style` is the frame on the page, so the two differ
 * wherever a layout shows only a part, as in `framed`.
 */
const photo = ({ photo }: Subject, x: number, y: number, width: number, height: number): DocumentComponent => ({
  ...image(photo.uri, x, y, width, height),
  id: 'image',
  isDefault: true,
  draggable: false,
  viewbox: { width: photo.width, height: photo.height },
});

/** A text whose box has the given corner or edge at the position: 0 is its left or upper edge, 1 the opposite one. */
function words(text: string, font: Font, style: ArtTextStyle, place: { x: number; y: number; atX?: number; atY?: number }) {
  const record: ArtTextRecord = {
    ...part('art-text'),
    name: 'art-text',
    type: 'art-text',
    data: { text, font: fontOf(font) },
    style: { color: cream, textAlign: 'left', ...style },
  };
  // The box has to be measured before it can be placed, because the size follows from the text,
  // font and style, and the position is that of the upper left corner.
  const { width, height } = textSize(record);
  const { x, y, atX = 0, atY = 0 } = place;
  // With x = 540, `atX` = 0.5 and a box 400 wide, the left edge is at 540 - 200 = 340, so the text
  // is centred on 540. The size is returned too, since layouts place names and seals relative to
  // it.
  return { ...record, position: { x: x - width * atX, y: y - height * atY }, size: { width, height } };
}
type Words = ReturnType<typeof words>;

/**
 * Drops `size`, which only serves to arrange the parts of a page and doesn't belong in the
 * document.
 */
const plain = ({ size: _size, ...record }: Words): DocumentComponent => record;

/** The name of the verse's author. */
const signing = (name: Words, { id }: Words) => ({ ...plain(name), signs: { id, dash: '' } }) as DocumentComponent;

/**
 * All seals share the same viewbox and font size, and only the container's side varies. The text
 * colour follows from the shape, so both must change together.
 */
const seal = (text: string, shapeIndex: number, x: number, y: number, side: number): DocumentComponent => ({
  ...part('yinzhang'),
  name: '印章',
  type: 'yinzhang',
  viewbox: { width: 100, height: 100 },
  data: { text, font: 'Zhuanti', shapeIndex },
  position: { x, y },
  style: { fontSize: 41, color: sealTextColor(shapeIndex) },
  containerStyle: { width: side, height: side },
});

const day = (date: string, dateType: 'Date2' | 'Date3', x: number, y: number, width: number, color: string): DocumentComponent => {
  // The two kinds of date have different proportions, and the height is derived from the width. In
  // `calendar`, a `Date2` 170 wide is 170 * 130 / 90 ≈ 246 high: from y = 60 it ends at about 306,
  // above the photo at 330.
  const viewbox = { width: 90, height: dateType === 'Date2' ? 130 : 90 };
  const style = { width, height: (width * viewbox.height) / viewbox.width, color };
  return { ...part('date'), name: '日期', type: 'date', dateType, viewbox, data: { date, taboo: '宜读诗' }, position: { x, y }, style, shadowStyle: {} };
};

const page = (width: number, height: number, backgroundColor: string, components: DocumentComponent[]): PhotoDocument => ({
  name: 'works',
  version: 'v2',
  width,
  height,
  originWidth: width,
  originHeight: height,
  backgroundColor,
  components,
});

/** Dark text on a light background and light text on a dark one. A glow improves the contrast on busy photos. */
function readable({ light, busy }: Ground): Pick<ArtTextStyle, 'color' | 'shadowColor' | 'shadowRadius'> {
  if (light < 0.52) return { color: cream, ...shadow };
  // Dark text gets its white glow only if the ground is busier than 0.1, whereas light text has
  // its shadow on any ground.
  return { color: ink, ...(busy > 0.1 && { shadowColor: '#ffffff', shadowRadius: 16 }) };
}

/**
 * The same variant goes through lists of different lengths, so the combinations change from work
 * to work. In `columns`, variant 5 takes entry 5 % 4 = 1 of the sizes, 84, and entry 5 % 7 = 5 of
 * the fonts, `Shufa`.
 */
const pick = <Entry>(list: readonly Entry[], { variant }: Subject) => list[variant % list.length];

/**
 * Verses without an author are signed with their source.
 */
const by = ({ author, source }: Subject) => author || source;

/**
 * The number of characters in the longest line, from which the layouts derive the largest font
 * size that still fits.
 */
const longest = (lines: string[]) => Math.max(...lines.map((line) => line.length));

/** Vertical columns from the right, with the author's name and a seal below. */
function columns(subject: Subject): PhotoDocument {
  const { width, height } = subject.photo;
  const { left, right } = subject.grounds;
  // The calmer side wins, with a small advantage for the right if it is very light or very dark.
  // At a brightness of 0.9, a right side with `busy` 0.23 counts as 0.23 - 0.04 = 0.19 and beats a
  // left side with 0.2.
  const isRight = right.busy + Math.abs(right.light - 0.5) * -0.1 <= left.busy;
  const ground = isRight ? right : left;
  const { phrases } = subject;
  // A column takes about 1.25 font sizes per character, plus 1.5 to spare. For nine characters on
  // a photo 900 high that allows 900 / 12.75 ≈ 71, which is below all the sizes in the list and
  // therefore used.
  const fontSize = Math.min(height / (longest(phrases) * 1.25 + 1.5), pick([92, 84, 104, 76], subject));
  const look = { ...readable(ground), fontSize, textAlign: 'vertical_right', lineHeight: 1.55 };
  const font = pick(['Zhushi', 161, 'Shouji', 167, 203, 'Shufa', 43] as const, subject);
  const edge = width * 0.07;
  // On the right, the verse ends at the margin. On the left, it starts 1.1 font sizes further in,
  // because the author's name hangs to the left of the verse and needs that space.
  const verse = words(phrases.join('\n'), font, look, { x: isRight ? width - edge : edge + fontSize * 1.1, y: height * 0.08, atX: isRight ? 1 : 0 });
  const small = fontSize * 0.42;
  const name = words(by(subject), font, { ...look, fontSize: small }, { x: verse.position.x, y: verse.position.y + fontSize * 1.6, atX: 1 });
  const side = small * 1.9;
  // The seal follows the measured end of the name, so a longer name pushes it down. It is also
  // centred on the name's width.
  const under = name.position.y + name.size.height + small * 0.2;
  return page(width, height, '#ffffff', [
    photo(subject, 0, 0, width, height),
    plain(verse),
    signing(name, verse),
    seal(subject.seal, pick([1, 0, 5, 3, 9, 2], subject), name.position.x + (name.size.width - side) / 2, under, side),
  ]);
}

/** A few small lines in the emptiest part of the photo, with the author's name below. */
function caption(subject: Subject): PhotoDocument {
  const { width, height } = subject.photo;
  const { top, bottom } = subject.grounds;
  const isTop = top.busy <= bottom.busy;
  const look = readable(isTop ? top : bottom);
  const lines = subject.phrases;
  const fontSize = Math.min((width * 0.84) / longest(lines), pick([66, 74, 60], subject));
  const font = pick([201, 66, 203, 202] as const, subject);
  const align = pick(['center', 'left', 'center', 'right'] as const, subject);
  // The anchor matches the alignment: right-aligned text has its right edge at 93% of the width,
  // so lines of any length end at the same margin.
  const [x, atX] = { left: [width * 0.07, 0], center: [width / 2, 0.5], right: [width * 0.93, 1] }[align];
  // At the top, the verse grows down from 8% of the height. At the bottom, it grows up from 86%,
  // which keeps the space below free for the name, however many lines there are.
  const verse = words(lines.join('\n'), font, { ...look, fontSize, textAlign: align, lineHeight: 1.7 }, { x, y: isTop ? height * 0.08 : height * 0.86, atX, atY: isTop ? 0 : 1 });
  // Without an author, `by` already gives the source, so the source in brackets is only added
  // after an author.
  const credit = `— ${by(subject)}${subject.author ? `《${subject.source}》` : ''}`;
  const name = words(credit, font, { ...look, fontSize: fontSize * 0.52, textAlign: align }, { x, y: verse.position.y + verse.size.height, atX });
  return page(width, height, '#ffffff', [photo(subject, 0, 0, width, height), plain(verse), signing(name, verse)]);
}

/** The photo on paper, with the text below it. */
function framed(subject: Subject): PhotoDocument {
  const [width, height, edge] = [1080, 1440, 70];
  const paper = pick(['#f7f3ea', '#eef0ea', '#f4ece4', '#ffffff'], subject);
  const lines = subject.phrases;
  // The last limit keeps all lines together within 230 font pixels, so `room` is at most 230 * 1.5
  // + 210 = 555 and the photo at least 795 high. Two lines of seven characters get min(105, 70,
  // 115) = 70, which makes `room` 420 and the photo 930 high.
  const fontSize = Math.min(740 / longest(lines), 70, 230 / lines.length);
  const room = lines.length * fontSize * 1.5 + 210;
  const font = pick([203, 201, 'Zhushi', 66] as const, subject);
  const top = height - room;
  const verse = words(lines.join('\n'), font, { color: ink, fontSize, lineHeight: 1.5 }, { x: edge - fontSize * 0.5, y: top + 10 });
  const name = words(`${by(subject)}  ${subject.date.slice(0, 10).replaceAll('-', '.')}`, font, { color: '#8a7f6d', fontSize: 34 }, { x: edge - 14, y: height - edge + 14, atY: 1 });
  return page(width, height, paper, [
    photo(subject, edge, edge, width - 2 * edge, top - edge - 20),
    plain(verse),
    signing(name, verse),
    seal(subject.seal, pick([9, 7, 1, 6], subject), width - edge - 110, height - edge - 120, 110),
  ]);
}

/** The title of the photo in large brush strokes, with the verse in a small line. */
function title(subject: Subject): PhotoDocument {
  const { width, height } = subject.photo;
  const { top, bottom } = subject.grounds;
  const isTop = top.busy <= bottom.busy;
  const look = readable(isTop ? top : bottom);
  const characters = [...subject.title];
  // Four characters on a photo 1080 wide get 885.6 / 4.08 ≈ 217. Shorter titles stop at 260, so
  // that they don't fill the height.
  const fontSize = Math.min((width * 0.82) / (characters.length * 1.02), 260);
  const font = pick(['Shufa', 'Shouji', 161, 'Zhushi'] as const, subject);
  const large = words(subject.title, font, { ...look, fontSize, textAlign: 'center', lineHeight: 1.25 }, { x: width / 2, y: isTop ? height * 0.06 : height * 0.84, atX: 0.5, atY: isTop ? 0 : 1 });
  // The whole verse, with its punctuation, stays on one line, so its size shrinks with its length:
  // 24 characters on a width of 1080 give about 38.
  const small = Math.min((width * 0.86) / subject.text.length, 46);
  const line = words(subject.text, 201, { ...look, fontSize: small, textAlign: 'center' }, { x: width / 2, y: large.position.y + large.size.height, atX: 0.5 });
  const side = 76;
  return page(width, height, '#ffffff', [
    photo(subject, 0, 0, width, height),
    plain(large),
    ...(subject.isAlone ? [] : [
      plain(line),
      seal(subject.seal, pick([3, 1, 5], subject), (width - side) / 2, line.position.y + line.size.height + 6, side),
    ]),
  ]);
}

/** A calendar page: the date at the top, the photo in the middle, the text at the bottom. */
function calendar(subject: Subject): PhotoDocument {
  const [width, height] = [1080, 1440];
  const lines = subject.phrases;
  // The lines add up to at most 130 font pixels, or 208 with the line height of 1.6. From 1100,
  // the verse thus ends by about 1308 and stays clear of the name, whose lower edge is at 1400.
  const fontSize = Math.min(900 / longest(lines), 58, 130 / lines.length);
  const ground = pick(['#fbfaf6', subject.shade, '#f3efe6', subject.shade], subject);
  // Tells the light papers from the photo's shade by the first digit. This works because `look` in
  // `make.ts` keeps each channel of a shade at 82 (hexadecimal 52) or less. A new light paper must
  // also start with `#f`, or it gets light text.
  const color = ground.startsWith('#f') ? ink : cream;
  const verse = words(lines.join('\n'), pick([201, 203, 202] as const, subject), { color, fontSize, textAlign: 'center', lineHeight: 1.6 }, { x: width / 2, y: 1100, atX: 0.5 });
  const name = words(by(subject), 201, { color, fontSize: 34, textAlign: 'center' }, { x: width / 2, y: 1400, atX: 0.5, atY: 1 });
  return page(width, height, ground, [
    photo(subject, 90, 330, 900, 750),
    day(subject.date, 'Date2', 455, 60, 170, color),
    plain(verse),
    signing(name, verse),
  ]);
}

/** A dark background in a shade of the photo, with columns of text beside a narrow picture. */
function shaded(subject: Subject): PhotoDocument {
  const [width, height] = [1080, 1440];
  const lines = subject.phrases;
  // The limits are the height of a column, a fixed maximum, and the width of all columns in the
  // 390 pixels beside the picture. Four lines of five characters get min(153, 64, 330 / 6.4 ≈ 52),
  // so here the number of columns decides.
  const fontSize = Math.min(1150 / (longest(lines) * 1.3 + 1), 64, 330 / (lines.length * 1.6));
  const font = pick([201, 'Zhushi', 43, 66] as const, subject);
  const verse = words(lines.join('\n'), font, { color: pick([cream, gold], subject), fontSize, textAlign: 'vertical_right', letterSpacing: 1.3, lineHeight: 1.7 }, { x: 1020, y: 110, atX: 1 });
  // The lower edge is fixed at 1180, so names of any length end 50 pixels above the seal at 1230.
  const name = words(by(subject), font, { color: cream, fontSize: 30, textAlign: 'vertical_right' }, { x: 1010, y: 1180, atX: 1, atY: 1 });
  return page(width, height, subject.shade, [
    photo(subject, 0, 0, 690, height),
    plain(verse),
    signing(name, verse),
    seal(subject.seal, 1, 925, 1230, 84),
  ]);
}

/**
 * File names of stickers, without `.png`, in the folder `/stickers/`.
 */
const moods = ['mood-slowly', 'mood-today-sunny', 'mood-love-life', 'mood-fine', 'mood-worth-it', 'mood-quiet-years', 'mood-weekend', 'mood-poetry'];

/** A diary page: labels, a sticker, and the date. */
function diary(subject: Subject): PhotoDocument {
  const { width, height } = subject.photo;
  const { top, bottom } = subject.grounds;
  const isTop = top.busy <= bottom.busy;
  const lines = subject.phrases;
  const fontSize = Math.min((width * 0.74) / longest(lines), 68);
  const label = pick([
    { color: '#000000', backgroundColor: '#ffffff' },
    { color: '#ffffff', backgroundColor: subject.shade },
    { color: '#000000', backgroundColor: '#fdff71' },
  ], subject);
  const font = pick([204, 205] as const, subject);
  const { backgroundColor, color } = label;
  // Labels at the bottom start high enough that the last one's step ends at 93% of the height. On
  // a photo 1440 high, two lines of size 68 start at 1339 - 238 = 1101.
  const start = isTop ? height * 0.07 : height * 0.93 - lines.length * fontSize * 1.75;
  // Each line is a component of its own with its own background. The step of 1.75 font sizes
  // exceeds the line height of 1.2, which leaves the photo visible between the labels.
  const labels = lines.map((line, index) => {
    const record = words(line, font, { color, fontSize, backgroundColor, lineHeight: 1.2 } as ArtTextStyle, { x: width * 0.07, y: start + index * fontSize * 1.75 });
    return { ...plain(record), containerStyle: { backgroundColor } } as DocumentComponent;
  });
  const side = 230;
  // The sticker and the date go to the end without labels. The date's colour therefore depends on
  // the brightness of that other end, not on the one chosen for the text.
  const stickerTop = isTop ? height - side - 70 : 70;
  return wholeStickers(page(width, height, '#ffffff', [
    photo(subject, 0, 0, width, height),
    ...labels,
    image(`/stickers/${pick(moods, subject)}.png`, 60, stickerTop, side, side),
    day(subject.date, 'Date3', width - 260, stickerTop + 10, 200, isTop ? (bottom.light > 0.62 ? ink : cream) : (top.light > 0.62 ? ink : cream)),
  ]));
}

/**
 * The keys are the names that `chosen.ts` and `order` in `make.ts` use, so renaming a layout means
 * changing them there too.
 */
export const layouts: Record<string, (subject: Subject) => PhotoDocument> = { columns, caption, framed, title, calendar, shaded, diary };
