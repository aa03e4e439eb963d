/**
 * What all of the photo editor needs to show a document: its lengths in points, its scale on the screen,
 * its texts as they are read; and the first document of a photo.
 */
import dayjs from 'dayjs';

import type { SentenceRecord } from '@/models/records';
import { deepCopy } from '@/templates/plainRecords';
import { Screen } from '@/theme/Screen';

import { ArtTextFactory, softShadow } from '../kinds/artText/ArtTextFactory';
import { freeId } from '../document/componentIds';
import { EditorLayout } from './EditorLayout';
import { divideLengths } from './lengths';
import type { DocumentComponent, PictureRecord, StyleRecord, TemplateDocument } from '../document/types';
import { wrapText } from './wrapText';

/** Points above the lower edge at which a photo's sentence ends. */
const textMargin = 15;

/** Characters that a sentence has room for on a narrow photo too: a line of most verses, and the margin. */
const verseRoom = 9;

export const TemplateHelper = {
  /** A stored style in points. */
  parseStyle: (style?: StyleRecord | null): StyleRecord => divideLengths(style ?? {}, Screen.pixelRatio),

  /** The factor by which a document of this size, drawn in points, fits the editor's main area. */
  getTemplateScale(width: number, height: number): number {
    const { mainMaxWidth, mainMaxHeight } = EditorLayout;
    return Math.min((mainMaxWidth * Screen.pixelRatio) / width, (mainMaxHeight * Screen.pixelRatio) / height);
  },

  /** The document of a photo: a template that takes the photo's size, with the sentence at its lower left. */
  parse({
    template,
    image,
    sentence,
  }: {
    template: TemplateDocument;
    image: PictureRecord;
    sentence?: SentenceRecord | null;
  }): TemplateDocument {
    const { width, height } = image;
    const components = deepCopy(template.components).map((component) => fillPicture(component, image));
    for (const text of sentence?.content ? sentenceTexts(sentence, image) : []) {
      components.push({ ...text, id: freeId(text.id, components) });
    }
    return { ...deepCopy(template), width, height, originWidth: width, originHeight: height, components };
  },

  /**
   * The top of a text that ends just above the lower edge. It is wrapped at half of `widthBase`; all
   * lengths are document pixels.
   */
  getTextPositionY(text: string, widthBase: number, height: number, fontSize: number, scale: number): number {
    const wordWrapWidth = Math.max(widthBase / 2 / fontSize - 1, 1);
    const lines = wrapText(text, { wordWrapWidth }).split('\n').length;
    return height - lines * fontSize * 1.4 - (textMargin * Screen.pixelRatio) / scale;
  },

  /** Writes today's date into placeholders such as "{moment(M月D日 周几)}". */
  formatText(text?: string | null): string {
    const now = dayjs();
    const weekday = '日一二三四五六'[now.day()];
    return (text ?? '').replace(/\{moment\(([^]*?)\)\}/g, (_, pattern: string) =>
      now.format(pattern.replace('周几', `周${weekday}`).replace('星期几', `星期${weekday}`)),
    );
  },

  /** Turns the first brackets and dashes as they stand in upright lines. */
  formatVerticalText(text?: string | number | null): string {
    const upright = { '《': '︽', '》': '︾', '〈': '︿', '〉': '﹀', '-': '|', '——': '|' };
    return Object.entries(upright).reduce((turned, [flat, form]) => turned.replace(flat, form), String(text ?? ''));
  },
};

function fillPicture(component: DocumentComponent, { uri, width, height }: PictureRecord): DocumentComponent {
  if (component?.type !== 'image') return component;
  const { data, subType, style = { width, height }, viewbox = { width, height } } = component;
  if (data.uri === '{defaultImage.uri}') return { ...component, data: { ...data, uri }, style, viewbox };
  if (subType === 'avatar' && User.isLogin) return { ...component, data: { ...data, uri: User.avatar } };
  return component;
}

/** The line with author and source, if they are known, and the sentence above it, so many times smaller than usual. */
function sentenceTexts(sentence: SentenceRecord, image: PictureRecord, smaller = 1): DocumentComponent[] {
  const { content = '', author, source } = sentence;
  const { width, height } = image;
  const scale = TemplateHelper.getTemplateScale(width, height) * smaller;
  const points = (count: number) => (count * Screen.pixelRatio) / scale;
  const text = (data: string, fontSize: number, y: number, style?: StyleRecord): DocumentComponent => {
    const component = ArtTextFactory.create();
    return {
      ...component,
      position: { x: points(10), y },
      data: { ...component.data, text: data },
      style: { ...component.style, ...softShadow, fontSize, textAlign: 'left', ...style },
    };
  };

  const room = Math.min(Math.max(width / 2, verseRoom * points(12)), width - points(20));
  const byline = authorLine('--', { author, source });
  const bylineTop = byline ? TemplateHelper.getTextPositionY(byline, 2 * width, height, points(10), scale) : height;
  const contentTop = TemplateHelper.getTextPositionY(content, 2 * room, bylineTop, points(12), scale);
  // A panorama is too low for a verse of the usual size.
  if (contentTop < 0) return sentenceTexts(sentence, image, smaller * (1.1 - contentTop / height));

  const verse = text(content, points(12), contentTop, { width: room });
  return byline ? [text(byline, points(10), bylineTop), verse] : [verse];
}

/** "--李白《静夜思》"; empty when neither is known. */
export function authorLine(dash: string, { author, source }: Pick<SentenceRecord, 'author' | 'source'>): string {
  const [name, work] = [author?.trim(), source?.trim()];
  return name || work ? `${dash}${name ?? ''}${work ? `《${work}》` : ''}` : '';
}
