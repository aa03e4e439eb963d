/** The workbench of one page in the photo editor: all edits that tools, panels and components make. */
import type { TemplateBody } from '@/api/catalogue';
import type { FontRecord } from '@/api/fonts';
import type { SentenceRecord } from '@/api/sentences';
import { pictureDots } from '@/platform/pictureShades';
import { type Dots, type Shades, shadesOf } from '@/platform/pictureShades.types';
import { visibleText } from '@/services/characters';
import { pictureAddress } from '@/templates/pictures';
import { deepCopy, isSame } from '@/templates/plainRecords';
import { Screen } from '@/theme/Screen';

import type { MaskLayer, PictureRecord } from '../../component';
import { ComponentBench } from '../../workbench/ComponentBench';
import { appendComponent } from '../../workbench/componentEdits';
import { saysSame, withKnownAuthors, withNewWords, withoutWords } from '../document/authorLines';
import { isOnPicture } from '../document/boxes';
import { convertTemplate } from '../document/convertTemplate';
import {
  applyTemplate,
  type CanvasChange,
  changeCanvas,
  changeMask,
  changePhoto,
  defaultPicture,
  withDefaultImage,
  withoutUnwritten,
} from '../document/documentEdits';
import { freePlace } from '../document/freePlace';
import { withPhotoColors } from '../document/photoColors';
import { withoutPlaces } from '../document/photoLayouts';
import { boxAround, pictureOnCanvas, placeComponent, sentenceOnCanvas, type Sharpness } from '../document/placement';
import {
  backgroundPictures,
  isLookedAt,
  readableLook,
  withReadableMoved,
  withReadableWords,
} from '../document/readableColors';
import type { DocumentComponent, DraftDocument, PhotoDocument } from '../document/types';
import { lettersOf } from '../kinds/artText/artText';
import { createWatermark, signatureSize, type WatermarkLook } from '../kinds/watermark/record';

export class CanvasEditor extends ComponentBench<PhotoDocument> {
  constructor(document: PhotoDocument) {
    super({ ...withKnownAuthors(document), version: 'v2' });
  }

  private sharpness = (): Sharpness => ({ pixelRatio: Screen.pixelRatio, scale: this.metrics().scale });

  /** A copy of the document that is published or stored together with the finished picture. */
  getDocument = (): DraftDocument => deepCopy(withDefaultImage(this.state.document));

  override fonts(): FontRecord[] {
    const { font } = this.state.document.watermark ?? {};
    return [...super.fonts(), ...(font ? [font] : [])];
  }

  protected override withoutEmptied(id: string): PhotoDocument | undefined {
    const component = this.find(id);
    const isText = component?.type === 'text' || component?.type === 'art-text';
    return isText && !visibleText(component.data.text ?? '') ? this.without(id) : undefined;
  }

  override withChanged(component: DocumentComponent): PhotoDocument {
    const known = this.find(component.id);
    const isWritten = component.type === 'art-text' && known?.type === 'art-text' && !saysSame(component, known);
    const { document, steps, at } = this.state;
    if (isWritten) return withNewWords(document, steps[at].document, component);
    const changed = super.withChanged(component);
    const placed = this.isOnlyMoved(component) ? withoutPlaces(changed, component.id) : changed;
    return this.hasOtherBackground(component) ? withReadableMoved(placed, component.id, this.shades) : placed;
  }

  override update(component: DocumentComponent, quick?: string): void {
    const isLate = this.hasOtherBackground(component) && !isLookedAt(this.state.document, this.shades);
    super.update(component, quick);
    if (isLate) void this.suitNewBackground((document) => withReadableMoved(document, component.id, this.shades));
  }

  /** Whether a change moves or resizes the words of a text, so that something else is below them. */
  private hasOtherBackground(component: DocumentComponent): boolean {
    const known = this.find(component.id);
    if (component.type !== 'art-text' || known?.type !== 'art-text') return false;
    return saysSame(component, known) && !isSame(lettersOf(component), lettersOf(known));
  }

  /** Whether a component differs from the last undo step only in its position. A pinch changes its size, too. */
  private isOnlyMoved(component: DocumentComponent): boolean {
    const before = this.before(component.id);
    return !isSame(component, before) && isSame(component, { ...before, position: component.position });
  }

  protected override without(id: string): PhotoDocument {
    return withoutWords(this.state.document, id);
  }

  // ------------------------------------------------------------ components

  onAddComponent = (component: DocumentComponent): void => {
    this.add(placeComponent(component, this.state.document, this.sharpness()));
    void this.makeReadable([String(this.state.selectedId)]);
  };

  /** The colours and the brightness of the photos that have been analysed, by URI. */
  private readonly dots = new Map<string, Dots>();
  private readonly shades = new Map<string, Shades>();
  private readonly looks = new Map<string, Promise<unknown>>();

  override plainLook(component: DocumentComponent): object {
    return component.type === 'art-text' ? readableLook(component, this.state.document, this.shades) : {};
  }

  /** Analyses the photos of the page. Components that are added afterwards get a readable colour immediately. */
  async lookAtPhotos(): Promise<void> {
    await Promise.all(backgroundPictures(this.state.document).map((uri) => this.lookAt(uri)));
  }

  private lookAt(uri: string): Promise<unknown> {
    const take = (dots: Dots) => {
      this.dots.set(uri, dots);
      this.shades.set(uri, shadesOf(dots));
    };
    // If a photo can't be loaded, texts on it stay white, and the next call tries to load it again.
    const look = this.looks.get(uri) ?? pictureDots(pictureAddress(uri)).then(take, () => this.looks.delete(uri));
    this.looks.set(uri, look);
    return look;
  }

  /** Adapts colours to the background. Without `ids`, also updates the boxes that show colours of the user's photo. */
  private suited = (document: PhotoDocument, ids?: string[]): PhotoDocument => {
    const readable = withReadableWords(document, this.shades, ids);
    return ids ? readable : withPhotoColors(readable, this.dots);
  };

  /**
   * Gives new components a colour that is readable on their background. Changes all undo steps, as if the components
   * had had this colour from the beginning. Uses the photos that have already been analysed first, and repeats this
   * once all of them have been.
   */
  async makeReadable(ids?: string[]): Promise<void> {
    const suit = () => this.amend((document) => this.suited(document, ids));
    suit();
    await this.lookAtPhotos();
    suit();
  }

  onAddImage = (picture: PictureRecord): void => this.onAddComponent(pictureOnCanvas(picture, this.state.document));

  onAddSentence = (sentence: SentenceRecord): void => {
    const { document } = this.state;
    const texts = sentenceOnCanvas(sentence, document, this.sharpness());
    const changed = texts.reduce(appendComponent<PhotoDocument>, document);
    const added = changed.components.slice(document.components.length).map(({ id }) => id);
    this.record(changed, added[0]);
    this.select(added[0]);
    void this.makeReadable(added);
  };

  /**
   * Replaces the picture of a component. If it is the user's photo and the page has no template, the page takes the
   * size of the new photo.
   */
  changePicture = (id: string | number, { uri, width, height }: PictureRecord): void => {
    const component = this.find(id);
    if (!component) return;
    if (this.state.document.isDefaultTemplate && component.isDefault) this.onChangeImage({ uri, width, height });
    else this.change(id, { data: { ...component.data, uri }, viewbox: { width, height } });
  };

  /**
   * Replaces the picture of a component by a cropped version, and gives the component the new proportions. The slot for
   * the user's photo keeps its size.
   */
  cropPicture = (id: string | number, picture: PictureRecord): void =>
    this.asOneStep(id, () => {
      const before = this.find(id);
      this.changePicture(id, picture);
      const component = this.find(id);
      if (before?.type === 'image' && component?.type === 'image' && !component.isDefault)
        this.change(id, boxAround(before, picture));
    });

  // ------------------------------------------------------------ the whole document

  /**
   * Resizes the canvas or changes its background colour. Unless `final` is set, this is only a preview without an undo
   * step.
   */
  onCanvasChange = (change: CanvasChange, final = false): void => {
    const document = changeCanvas(this.state.document, change);
    if (!final) return this.replace(document);
    this.record(document);
    // After a change of proportions, texts on a photo are over a different part of it. In a template, texts move with
    // the photo, so their colours stay readable.
    if (document.isDefaultTemplate) void this.suitNewBackground();
  };

  /** Removes texts that still show their placeholder, so that it isn't published. */
  removeUnwritten = (): void => {
    const document = withoutUnwritten(this.state.document);
    if (document !== this.state.document) this.record(document);
  };

  setMaskLayer = ({ maskLayer }: { maskLayer: MaskLayer }, final = true): void => {
    const document = withReadableWords(changeMask(this.state.document, maskLayer), this.shades);
    if (!final) return this.replace(document);
    this.record(document);
    void this.suitNewBackground();
  };

  onChangeImage = (picture: PictureRecord): void => {
    this.record(changePhoto(this.state.document, picture));
    void this.suitNewBackground();
  };

  /**
   * Adapts colours to a new photo, mask or position as soon as all photos have been loaded, as if they had been so since
   * the last undo step. The user may have made, undone or repeated other changes by then.
   */
  private async suitNewBackground(suit: (document: PhotoDocument) => PhotoDocument = this.suited): Promise<void> {
    // If the change is part of a larger step, that step is recorded first.
    await null;
    const { time } = this.state.steps[this.state.at];
    await this.lookAtPhotos();
    const first = this.state.steps.findIndex((step) => step.time === time);
    if (first >= 0) this.amend(suit, first);
  }

  /**
   * Applies a template from the catalogue or another document. Keeps the user's photo, unless `withItsPicture` is set:
   * then the template's own picture replaces it.
   */
  onSetTemplate = (chosen: PhotoDocument | TemplateBody, withItsPicture = false): void => {
    const { data: photo } = defaultPicture(this.state.document) ?? {};
    const template = convertTemplate(chosen, photo?.uri ? { uri: photo.uri } : undefined);
    const avatar = User.isLogin ? User.avatar : undefined;
    const applied = applyTemplate(this.state.document, template, { withItsPicture, avatar });
    this.record({ ...withKnownAuthors(applied), version: 'v2' });
    // The text colours of a template already suit its own picture.
    if (!withItsPicture) void this.suitNewBackground();
    void this.bringFonts();
  };

  /** Changes the style of the user's signature on this page. Adds a signature if there is none. */
  changeWatermark = (look: WatermarkLook = {}, final = false): void => {
    const { document } = this.state;
    const signature = document.components.find((component) => component?.type === 'watermark');
    const isSeen = signature !== undefined && isOnPicture(signature, document);
    const changed = () => ({ ...this.state.document, watermark: { ...this.state.document.watermark, ...look } });
    if (isSeen && !final) return this.replace(changed());
    this.asOneStep(signature?.id, () => {
      // Older versions of the app have left some signatures outside the canvas.
      if (signature && !isSeen) this.remove(signature.id);
      if (!isSeen) this.addWatermark();
      if (Object.keys(look).length > 0) this.record(changed());
    });
  };

  private addWatermark(): void {
    const { document } = this.state;
    const viewbox = { width: 100, height: 30 };
    const position = freePlace(document, signatureSize(document.width));
    this.onAddComponent(createWatermark({ name: 'watermark', viewbox, position, style: viewbox }));
  }
}
