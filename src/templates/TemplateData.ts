/**
 * What outlives one screen of an editor: known elements, the default template, recent fonts, the picture
 * and sentence in use, undo histories and drafts. Both editors, the lists that serve them and the
 * publishing screens share this one object.
 */
import type { PhotoDocument } from '@/editor/photo/document/types';
import { Element } from '@/models/Element';
import type { FontRecord } from '@/api/elements';
import type { Sentence } from '@/models/Sentence';
import type { DominantColors, PictureRecord } from '@/services/Images';
import { Settings } from '@/services/Settings';

import { Draft, workingDraft } from './drafts';
import { ElementRegistry } from './elements/ElementRegistry';
import { template0 } from './elements/template0';
import { KeptSetting } from './KeptSetting';
import { type DraftCanvas, markupDraft, saveDraftFilterRemove } from './markupDraft';
import { deepCopy, entryOf } from './plainRecords';
import type { ComponentDefinition, ElementRecord, KeptDraft, LegacyDraft, TemplateBody, TemplatePicture } from './records';
import * as undo from './undoHistory';

/** Where a page of the photo editor stands among its steps. */
export interface HistoryPosition {
  histories: number;
  /** Counted from 1. */
  currentIndex: number;
}

type ElementMap = Record<string, ElementRecord>;

/** The setting also holds the catalogue's categories, which `models/Element` keeps there. */
const elements = new KeptSetting<ElementMap>('elements', {
  read: ({ category, ...byName }) => byName,
  write: (key, byName) =>
    Settings.updateItem<object>(key, (stored) =>
      stored && 'category' in stored ? { ...byName, category: stored.category } : byName,
    ),
});

const defaultTemplate = new KeptSetting<TemplateBody>('default-template');

/** Fonts that were withdrawn, and built-in ones, leave the list when it is read. */
const latestFonts = new KeptSetting<FontRecord[]>('latest-fonts', {
  read: (stored: FontRecord[]) => stored.filter(({ id }) => !id || Number(id) < 132 || Number(id) > 152),
});

const isSameFont = (one: FontRecord, other: FontRecord) =>
  one.id || other.id ? one.id === other.id : one.family === other.family;

export const TemplateData = {
  /** By template: the values of its placed components. */
  componentData: {} as Record<string, Record<string, unknown>>,
  /** By name: what a component was drawn from last. Others may show or test it. */
  components: {} as Record<string, Record<string, any>>,
  /** Elements registered while the app runs; they go before all others. */
  customElements: {} as Record<string, ComponentDefinition>,
  /** By local address: the smaller copy that the editors work with and publishing sends. */
  componentImages: {} as Record<string, PictureRecord>,
  /** Components that undo, redo or the user has taken off the canvas. */
  removedComponents: {} as Record<string, boolean>,

  sentence: undefined as Sentence | null | undefined,
  image: undefined as (TemplatePicture & { dominantColors?: DominantColors }) | null | undefined,
  templateCanvas: undefined as
    | { adjustWidth?: number; adjustHeight?: number; backgroundColor?: string }
    | null
    | undefined,

  /** The categories of the element catalogue. */
  get componentsList() {
    return Element.componentsList;
  },

  // ------------------------------------------------------------ elements, default template, fonts

  /** "prepend": the given ones come first in the order, but those known already stay as they are. */
  setElements(given: ElementMap, mode?: 'prepend' | 'append'): void {
    elements.change((known) => (mode === 'prepend' ? { ...given, ...known } : { ...known, ...given }));
  },

  getElements: () => elements.get(),

  setCustomElement(definition: ComponentDefinition): void {
    if (definition.name) TemplateData.customElements[definition.name] = definition;
  },

  /** Built-in kinds are shared records: whoever changes one takes a copy first. */
  getElement(name: string): ComponentDefinition | undefined {
    const custom = entryOf(TemplateData.customElements, name);
    if (custom) return custom;
    const known = entryOf(elements.get(), name);
    if (known) return known.content;
    return name.startsWith('Watermark') ? deepCopy(ElementRegistry.Watermark) : entryOf(ElementRegistry, name);
  },

  setDefaultTemplate({ content }: { content?: TemplateBody }): void {
    if (content) defaultTemplate.change(() => content);
  },

  getDefaultTemplate: () => defaultTemplate.get() ?? template0,

  setLatestFonts(font: FontRecord): void {
    latestFonts.change((fonts = []) => [font, ...fonts.filter((other) => !isSameFont(font, other))]);
  },

  getLatestFonts: () => latestFonts.get() ?? [],

  // ------------------------------------------------------------ the markup template editor

  setHiddenComponents(name: string, hidden: boolean): void {
    TemplateData.removedComponents[name] = hidden;
  },

  getHiddenComponents: (name: string): boolean | undefined => TemplateData.removedComponents[name],

  clearHiddenComponents(): void {
    TemplateData.removedComponents = {};
  },

  operationUndoHistory: [] as undo.HistoryStep[],
  operationHistoryIndex: 0,
  lastHistorySaveTime: {} as Record<string, number>,

  checkHistoryAttributes: undo.checkHistoryAttributes,
  saveHistory: (name: string, before: undo.StepValues, after: undo.StepValues) =>
    undo.saveHistory(TemplateData, name, before, after),
  popUndoHistory: () => undo.popUndoHistory(TemplateData),
  popRedoHistory: () => undo.popRedoHistory(TemplateData),
  clearUndoHistory: () => undo.clearUndoHistory(TemplateData),

  // ------------------------------------------------------------ the photo editor, by page

  historyList: {} as Record<number, HistoryPosition>,

  setTemplateHistoryItem(position: HistoryPosition, page: number): void {
    TemplateData.historyList[page] = position;
  },

  getTemplateHistoryItem: (page: number): HistoryPosition | undefined => TemplateData.historyList[page],

  clearTemplateHistory(): void {
    TemplateData.historyList = {};
  },

  // ------------------------------------------------------------ drafts

  /** Stores the working draft of the markup template editor and gives it back. */
  saveDraft(canvas: DraftCanvas, picture?: TemplatePicture | null): LegacyDraft | undefined {
    const { sentence, templateCanvas } = TemplateData;
    const draft = markupDraft(canvas, { picture, sentence, templateCanvas });
    if (draft) workingDraft.write(draft).catch(() => undefined);
    return draft;
  },

  saveDraftFilterRemove,

  /**
   * With `autoSave` the document becomes the working draft, and a failure leaves the one before. Without
   * it goes into the draft box: this settles when it is there, and rejects when it couldn't be written.
   */
  async saveDraftNew(document: PhotoDocument & Pick<KeptDraft, 'publicationId' | 'choices'>, autoSave = false): Promise<void> {
    if (autoSave) return workingDraft.write(document).catch(() => undefined);
    await new Draft({
      create_at: Math.floor(Date.now() / 1000),
      preview: document.preview || document.defaultImage?.uri || '',
      content: JSON.stringify(document),
      subject: textsOf(document) || '无内容',
    }).save();
  },

  /** The picture that was in the making when the app was closed. Rejects when there is none. */
  async checkDraft(): Promise<KeptDraft> {
    const draft = await workingDraft.read();
    return draft && !workingDraft.isNew ? draft : Promise.reject('error');
  },

  removeDraft: (): Promise<void> => workingDraft.remove().catch(() => undefined),
};

const textsOf = ({ components }: PhotoDocument) =>
  components
    .filter(({ type }) => type === 'text' || type === 'art-text')
    .map(({ data }) => `${data.text ?? ''}\n`)
    .join('');
