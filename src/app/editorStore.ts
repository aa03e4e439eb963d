/**
 * What the editors keep of a picture in the making, as the start of the app and the draft box use it.
 * It loads when a draft is asked for, so that the first page stays small.
 */
import type { SentenceRecord } from '@/models/records';
import type { PictureSize } from '@/platform/contracts';

/** A picture document of the photo editor. */
export interface PictureDraft {
  version: 'v2';
}

/** The working state of the markup template editor. */
export interface TemplateDraft {
  version?: undefined;
  template: {
    preview?: string;
    defaultImage?: PictureSize & { uri: string };
    components?: { sentence?: { data: { sentenceContent: { default?: string } } } };
    html: string;
    watermarkData?: WatermarkData;
    sentence?: SentenceRecord;
  };
  elements: object[];
  predefinedElements: object[];
}

export interface WatermarkData {
  size?: number;
  font?: unknown;
  opacity?: number;
  color?: string;
  position?: unknown;
  rotateDeg?: number;
  componentScale?: number;
}

/** The built-in component that draws a watermark. */
export interface WatermarkElement {
  name: string;
  data: Record<'size' | 'opacity' | 'color' | 'font', { default?: unknown; applyFont?: unknown }>;
}

export interface DraftEntry {
  /** Unix seconds. */
  create_at: number;
  preview: string;
  /** The draft as JSON text. */
  content: string;
  subject: string;
}

export interface EditorStore {
  TemplateData: {
    /** Rejects when there is no working draft. */
    checkDraft(): Promise<PictureDraft | TemplateDraft>;
    removeDraft(): void;
    /** Files a document in the draft box; settles when that is written. */
    saveDraftNew(document: PictureDraft, autoSave?: boolean): Promise<void>;
    /** By local address: the smaller copy that the editors work with. */
    componentImages: Record<string, unknown>;
  };
  Draft: new (entry: DraftEntry) => { save(): Promise<void> };
  Watermark: WatermarkElement;
}

/** Set to an import of the editors' store when it stands. Until then no editor can leave a draft behind. */
export const editorStore: { load: (() => Promise<EditorStore>) | null } = { load: null };
