/** What the tools, the panels and the components do to a page. */
import { Animated, type View } from 'react-native';

import type { SentenceRecord } from '@/api/sentences';
import type { TemplateBody } from '@/templates/records';
import { Screen } from '@/theme/Screen';

import type { MaskLayer, PictureRecord, PositionReport } from '../../component';
import { flushEdits } from '../../controls/pendingEdits';
import {
  appendComponent,
  applyTemplate,
  type CanvasChange,
  changeCanvas,
  changeMask,
  changePhoto,
  duplicateComponent,
  moveLayer,
  removeComponent,
  updateComponent,
  withoutUnwritten,
} from '../document/documentEdits';
import { getSentenceMaxLength, pictureOnCanvas, placeComponent, sentenceOnCanvas, type Sharpness } from '../document/placement';
import { TemplateConverter } from '../document/TemplateConverter';
import type { DocumentComponent, PhotoDocument } from '../document/types';
import { loadFonts } from '../../frame/documentFonts';
import { WatermarkFactory, type WatermarkLook, watermarkScale } from '../kinds/watermark/record';
import { type Band, displayMetrics, slideFor } from '../../layout/displayMetrics';
import { CanvasStore } from './CanvasStore';
import { showFontDownloader } from './TemplateFontsDownloader';

export class CanvasEditor extends CanvasStore {
  /** What is seen of the document, without handles and guides: a finished picture is taken of it. */
  documentView: View | null = null;
  /** Its texts that can't be seen yet. */
  readonly textsToCome = new Set<string>();
  /** How far the canvas stands below its place, in points. */
  readonly slide = new Animated.Value(0);
  /** Where a panel begins that a keyboard has raised. */
  private panelTop?: number;

  private sharpness = (): Sharpness => ({
    pixelRatio: Screen.pixelRatio,
    scale: displayMetrics(this.state.document).scale,
  });

  // ------------------------------------------------------------ components

  /** A change that comes when its component is gone is dropped. */
  onComponentUpdate = (component: DocumentComponent): void => {
    if (this.find(component.id)) this.record(updateComponent(this.state.document, component), component);
  };

  onComponentDelete = (component: DocumentComponent): void => {
    if (!this.find(component.id)) return;
    this.record(removeComponent(this.state.document, component.id), component);
    EventEmitter.emit('pe-hide-editor');
    EventEmitter.emit('pe-reset-canvas');
  };

  onComponentMoveUp = (component: DocumentComponent): void => this.restack(component, 1);
  onComponentMoveDown = (component: DocumentComponent): void => this.restack(component, -1);

  private restack(component: DocumentComponent, step: 1 | -1): void {
    const { document } = this.state;
    if (document.components.length > 1) this.record(moveLayer(document, component.id, step), component);
  }

  onComponentDuplicate = ({ id }: DocumentComponent): void => {
    // The copy has what was typed a moment ago too.
    flushEdits();
    const component = this.find(id);
    if (!component) return;
    const document = duplicateComponent(this.state.document, component, 40 / this.sharpness().scale);
    this.record(document, component);
    EventEmitter.emit('pe-hide-editor');
    EventEmitter.emit('pe-reset-canvas');
    this.onComponentSelected(document.components.at(-1)!.id);
  };

  onAddComponent = (component: DocumentComponent): void => {
    const { document } = this.state;
    this.addSelected(appendComponent(document, placeComponent(component, document, this.sharpness())));
    this.bringFonts({ components: [component] });
  };

  onAddImage = (picture: PictureRecord): void => this.onAddComponent(pictureOnCanvas(picture, this.state.document));

  onAddSentence = (sentence: SentenceRecord): void => {
    const { document } = this.state;
    const texts = sentenceOnCanvas(sentence, document, this.sharpness());
    this.addSelected(texts.reduce(appendComponent, document), document.components.length);
  };

  /** Selects what was added at the given place, on top without one. */
  private addSelected(document: PhotoDocument, place = document.components.length - 1): void {
    const added = document.components[place];
    this.record(document, added);
    this.onComponentSelected(added.id);
  }

  getSentenceMaxLength = getSentenceMaxLength;

  // ------------------------------------------------------------ the whole document

  /** Until the change is `final` it is only shown. */
  onCanvasChange = (change: CanvasChange, final = false): void => {
    const document = changeCanvas(this.state.document, change);
    if (final) this.changeWhole(document);
    else this.replace(document);
  };

  /** Nobody wants to publish the words that ask for some. */
  removeUnwritten = (): void => {
    const document = withoutUnwritten(this.state.document);
    if (document !== this.state.document) this.changeWhole(document);
  };

  setMaskLayer = ({ maskLayer }: { maskLayer: MaskLayer }): void =>
    this.changeWhole(changeMask(this.state.document, maskLayer));

  onChangeImage = (picture: PictureRecord): void => this.changeWhole(changePhoto(this.state.document, picture), '-');

  /** Takes a template of the catalogue or a document. Keeps the user's photo, unless the template's own picture is asked for. */
  onSetTemplate = (chosen: PhotoDocument | TemplateBody, withItsPicture = false): void => {
    const template = TemplateConverter.convertTemplate(chosen);
    const avatar = User.isLogin ? User.avatar : undefined;
    const applied = applyTemplate(this.state.document, template, { withItsPicture, avatar });
    this.bringFonts(applied);
    this.changeWhole(applied);
  };

  private changeWhole(document: PhotoDocument, mark = ''): void {
    this.record(document, { id: `template${mark}${Date.now()}` });
  }

  // ------------------------------------------------------------ the canvas on the screen

  keepView = (view: View | null): void => {
    this.documentView = view;
  };

  /** Moves the canvas until an open panel leaves the band free; its lower edge without one. */
  onComponentFocus = (band?: Band): void => this.slideTo(slideFor(displayMetrics(this.state.document), band));

  /** While somebody writes, what is written stays in sight above panel and keyboard, also when it grows. */
  onPanelRaised = (top?: number): void => {
    this.panelTop = top;
    this.showSelected();
  };

  onComponentPosition = (position: PositionReport): void => {
    this.takePosition(position);
    if (this.panelTop !== undefined && !position.isDragging) this.showSelected();
  };

  private showSelected(): void {
    const { document, position } = this.state;
    if (!position) return;
    const metrics = displayMetrics(document);
    const offsetY = (position.top * metrics.scale) / Screen.pixelRatio;
    this.slideTo(slideFor(metrics, { offsetY, height: position.height }, this.panelTop));
  }

  /** Once no panel covers it. */
  slideBack = (): void => {
    this.panelTop = undefined;
    this.slideTo(0);
  };

  onCanvasReset = (): void => {
    this.slideBack();
    this.onComponentSelected('');
  };

  private slideTo(toValue: number): void {
    Animated.timing(this.slide, { toValue, duration: 200, useNativeDriver: true }).start();
  }

  /** Texts appear when the fonts of the document have been looked for. */
  initialize(): void {
    this.bringFonts(this.state.document);
    this.set({ initialized: true });
  }

  // ------------------------------------------------------------ watermark and fonts

  /** How the user's signature looks here. One is added when there is none. */
  changeWatermark = (look: WatermarkLook = {}, final = true): void => {
    if (!this.state.document.components.some((component) => component?.type === 'watermark')) this.addWatermark();
    const { document } = this.state;
    this.replace({ ...document, watermark: { ...document.watermark, ...look } }, final);
  };

  private addWatermark(): void {
    const { width, height } = this.state.document;
    const viewbox = { width: 100, height: 30 };
    // Most are four times as wide as high.
    const [drawnWidth, drawnHeight] = [40, 10].map((length) => length * watermarkScale(width));
    const position = { x: (width - drawnWidth) / 2, y: (height - drawnHeight) / 2 };
    this.onAddComponent(WatermarkFactory.create({ name: 'watermark', viewbox, position, style: viewbox }));
  }

  /** Loads the fonts of a document, and offers to download those that aren't on the phone. */
  bringFonts = async (document: Pick<PhotoDocument, 'components' | 'watermark'>): Promise<void> => {
    const missing = await loadFonts(document);
    if (missing.length > 0) showFontDownloader(missing);
  };
}
