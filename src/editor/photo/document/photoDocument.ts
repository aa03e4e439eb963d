/** Creates the first document for a photo: the photo itself, with a sentence on it. */
import type { SentenceRecord } from '@/api/sentences';
import { withinEditor } from '@/models/pickedPictures';
import { charactersOf } from '@/services/characters';
import { deepCopy, deepFreeze } from '@/templates/plainRecords';
import { Screen } from '@/theme/Screen';

import type { PictureRecord, Size } from '../../component';
import { EditorLayout } from '../../layout/displayMetrics';
import { widthOfLine, wrapText } from '../../layout/wrapText';
import { freeId } from '../../workbench/componentEdits';
import { createArtText, type ArtTextRecord, type ArtTextStyle, softShadow } from '../kinds/artText/record';
import { bylineOf, signedBy } from './authorLines';
import type { DocumentComponent, PhotoDocument } from './types';

/** The document of a photo without a template. Its only component is the photo, which sets the size of the canvas. */
export const barePhoto: PhotoDocument = deepFreeze({
  name: 'default-template',
  width: 750,
  height: 1334,
  isDefaultTemplate: true,
  backgroundColor: '#fff',
  components: [
    {
      id: 'image',
      type: 'image',
      name: 'image',
      data: { uri: '{defaultImage.uri}' },
      isDefault: true,
      draggable: true,
      position: { x: 0, y: 0 },
      rotate: 0,
      containerStyle: {},
      shadowStyle: {},
    },
  ],
} as unknown as PhotoDocument);

/** The minimum length of the canvas's longer side, in pixels. On a smaller canvas, text would be unreadable. */
const leastSide = 750;

/** The size of the canvas for a photo. */
export function canvasFor(photo: Size): Size {
  const { width, height } = withinEditor(photo);
  const scale = Math.max(leastSide / Math.max(width, height), 1);
  return { width: width * scale, height: height * scale };
}

interface Photo {
  template: PhotoDocument;
  image: PictureRecord;
  sentence?: SentenceRecord | null;
}

/**
 * Creates a document from a template and a photo. The document takes the size of the photo, and the sentence is placed
 * at the lower left.
 */
export function photoDocument({ template, image, sentence }: Photo): PhotoDocument {
  const size = canvasFor(image);
  const { width, height } = size;
  const components = deepCopy(template.components).map((component) => fillPicture(component, image, size));
  for (const text of sentence?.content ? sentenceTexts(sentence, size) : []) {
    components.push({ ...text, id: freeId(text.id, components) });
  }
  return { ...deepCopy(template), width, height, originWidth: width, originHeight: height, components };
}

/** The distance between the sentence and the lower edge, in points. */
const textMargin = 15;

/** The factor that scales a document of this size, rendered in points, to the editor's main area. */
function fittingScale(width: number, height: number): number {
  const { mainMaxWidth, mainMaxHeight } = EditorLayout;
  return Math.min((mainMaxWidth * Screen.pixelRatio) / width, (mainMaxHeight * Screen.pixelRatio) / height);
}

/** The top of a text whose last line is just above the lower edge. All lengths are in document pixels. */
function textTop(text: string, width: number, height: number, fontSize: number, scale: number): number {
  const lines = wrapText(text, { wordWrapWidth: Math.max(width / fontSize - 1, 1) }).split('\n').length;
  return height - lines * fontSize * 1.4 - (textMargin * Screen.pixelRatio) / scale;
}

/** The minimum width of a sentence, in characters: enough for a line of most verses and the padding. */
const verseRoom = 9;

function fillPicture(
  component: DocumentComponent,
  { uri, width, height }: PictureRecord,
  size: Size,
): DocumentComponent {
  if (component?.type !== 'image') return component;
  const { data, style = size, viewbox = { width, height } } = component;
  return data.uri === '{defaultImage.uri}' ? { ...component, data: { ...data, uri }, style, viewbox } : component;
}

/**
 * Creates the text of the sentence and, if author or source is known, the line that names them. The usual font size is
 * divided by `smaller`.
 */
function sentenceTexts(sentence: SentenceRecord, canvas: Size, smaller = 1): ArtTextRecord[] {
  const { content = '', author, source } = sentence;
  const { width, height } = canvas;
  const scale = fittingScale(width, height) * smaller;
  const points = (count: number) => (count * Screen.pixelRatio) / scale;
  const text = (
    name: string,
    data: string,
    fontSize: number,
    y: number,
    style?: Partial<ArtTextStyle>,
  ): ArtTextRecord => {
    const component = createArtText(name);
    return {
      ...component,
      position: { x: points(10), y },
      data: { ...component.data, text: data },
      style: { ...component.style, ...softShadow, fontSize, textAlign: 'left', ...style },
    };
  };

  const wholeWidth = width - points(20);
  const room = Math.min(Math.max(width / 2, verseRoom * points(12)), wholeWidth);
  const byline = bylineOf('--', { author, source });
  const bylineTop = byline ? textTop(byline, wholeWidth, height, points(10), scale) : height;
  const contentTop = textTop(content, room, bylineTop, points(12), scale);
  // A panorama may be too low for a verse of the usual size.
  if (contentTop < 0) return sentenceTexts(sentence, canvas, smaller * (1.1 - contentTop / height));

  const isLong = (widthOfLine(charactersOf(byline)) + 1) * points(10) > wholeWidth;
  const verse = signedBy(sentence, text('content', content, points(12), contentTop, { width: room }));
  if (!byline) return [verse];
  const line = text('author', byline, points(10), bylineTop, isLong ? { width: wholeWidth } : undefined);
  return [{ ...line, signs: { id: verse.id, dash: '--' } }, verse];
}
