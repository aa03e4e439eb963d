/**
 * The kinds of components, by the `type` in their records. Documents may contain unknown types: these components are
 * preserved but not rendered.
 */
import type { CanvasRecord, ComponentRecord, Kind, Size, Style } from '../../component';
import type { PhotoDocument } from '../document/types';
import { scaledSpacing, textSize } from './artText/artText';
import { ArtTextComponent } from './artText/ArtTextComponent';
import { DateComponent } from './date/DateComponent';
import { DialogueComponent } from './dialogue/DialogueComponent';
import { darkBubble } from './dialogue/record';
import { ImageComponent } from './image/ImageComponent';
import { framedSize } from './image/pictureGeometry';
import { LineComponent } from './line/LineComponent';
import { QrComponent } from './qr/QrComponent';
import { codeSize } from './qr/record';
import { SignatureComponent } from './signature/SignatureComponent';
import { fitSignature } from './signature/signatureLayouts';
import { plainTextSize, scaledLetters } from './text/record';
import { TextComponent } from './text/TextComponent';
import { ViewComponent } from './view/ViewComponent';
import { signatureSize } from './watermark/record';
import { WatermarkComponent } from './watermark/WatermarkComponent';
import { SealComponent } from './yinzhang/SealComponent';

export const kinds = {
  /** Photos, stickers, logos and frames. */
  image: { Component: ImageComponent, sizeOf: framedSize, onLight: tintedDark },
  text: { Component: TextComponent, sizeOf: plainTextSize, scaledStyle: scaledLetters },
  'art-text': { Component: ArtTextComponent, sizeOf: textSize, scaledStyle: scaledSpacing },
  yinzhang: { Component: SealComponent, fit: fitBox },
  qr: { Component: QrComponent, sizeOf: codeSize, onLight: linesInDark },
  dialogue: { Component: DialogueComponent, fit: fitBox, scaledStyle: sameLetters, onLight: darkBubble },
  date: { Component: DateComponent, onLight: inDark },
  /** A decorative line. `style` has its size; `containerStyle` only has the size of a single piece. */
  line: { Component: LineComponent, sizeOf: ({ style }: ComponentRecord) => style, onLight: tintedDark },
  signature: { Component: SignatureComponent, fit: fitSignature, scaledStyle: sameLetters, onLight: inDark },
  watermark: { Component: WatermarkComponent, sizeOf: sizeOfSignature },
  view: { Component: ViewComponent },
};

export const kindOf = ({ type }: ComponentRecord): Kind<any> | undefined => kinds[type as keyof typeof kinds];

/** All signatures in a document have the same size, which the document stores. */
function sizeOfSignature(_record: ComponentRecord, canvas: CanvasRecord): Size {
  return signatureSize(canvas.width, (canvas as PhotoDocument).watermark?.size);
}

/** `fit` for kinds whose font size doesn't change with the size of their box. */
function fitBox<Own extends ComponentRecord>(record: Own, size: Size): Own {
  return { ...record, containerStyle: { ...record.containerStyle, ...size } };
}

/** `scaledStyle` for kinds whose font size is relative to their box: it stays the same. */
function sameLetters({ fontSize }: Style): Style {
  return fontSize ? { fontSize } : {};
}

const dark = '#000000';

function inDark<Own extends ComponentRecord>(record: Own): Own {
  return { ...record, style: { ...record.style, color: dark } };
}

function tintedDark<Own extends ComponentRecord>(record: Own): Own {
  return { ...record, style: { ...record.style, tintColor: dark } };
}

/** Makes the lines of text above and below a QR code black. */
function linesInDark<Own extends ComponentRecord>(record: Own): Own {
  return { ...record, textStyle: { ...record.textStyle, color: dark } };
}
