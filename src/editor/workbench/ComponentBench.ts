/** The workbench of documents whose components are a list of records. */
import type { FontRecord } from '@/api/fonts';
import { Fonts } from '@/services/Fonts';
import { Screen } from '@/theme/Screen';

import type { ComponentRecord, EditorDocument, Size } from '../component';
import { type DisplayMetrics, displayMetrics } from '../layout/displayMetrics';
import type { Point } from '../layout/rotation';
import {
  appendComponent,
  type ComponentOf,
  duplicateComponent,
  findComponent,
  moveLayer,
  removeComponent,
  updateComponent,
} from './componentEdits';
import { type ComponentId, Workbench } from './Workbench';

export class ComponentBench<Document extends EditorDocument = EditorDocument> extends Workbench<Document> {
  /** How the canvas is fitted to the screen. */
  metrics(): DisplayMetrics {
    return displayMetrics(this.state.document);
  }

  size = (): Size => this.state.document;

  /** Document pixels in a point. */
  density = (): number => Screen.pixelRatio / this.metrics().scale;

  fonts(): FontRecord[] {
    const { components } = this.state.document;
    return components.flatMap((component) => fontOf(component) ?? []);
  }

  find = (id: ComponentId): ComponentOf<Document> | undefined => findComponent(this.state.document, id);

  /** A component as it was before what is being written now. */
  before = (id: ComponentId): ComponentOf<Document> | undefined =>
    findComponent(this.state.steps[this.state.at].document, id);

  /** What a text looks like that has no look of its own. */
  plainLook(_component: ComponentOf<Document>): object {
    return {};
  }

  has = (id: ComponentId): boolean => this.find(id) !== undefined;

  /** The document with new values of a component, and with what follows from them. */
  withChanged(component: ComponentOf<Document>): Document {
    return updateComponent(this.state.document, component);
  }

  /** A change that comes when its component is gone is dropped. */
  update(component: ComponentOf<Document>, quick?: string): void {
    if (this.has(component.id)) this.record(this.withChanged(component), component.id, quick);
  }

  /** New values of the component as it is now. */
  change(id: ComponentId, values: Partial<ComponentRecord>, quick?: string): void {
    const component = this.find(id);
    if (component) this.update({ ...component, ...values }, quick);
  }

  place(id: ComponentId, { corner, rotate }: { corner?: Point; rotate?: number }): void {
    this.change(id, { ...(corner && { position: corner }), ...(rotate !== undefined && { rotate }) });
  }

  /** On top of all others, and selected. */
  add(component: ComponentOf<Document>): void {
    const document = appendComponent(this.state.document, component);
    const { id } = document.components.at(-1)!;
    this.record(document, id);
    this.select(id);
    const font = fontOf(component);
    if (font) void this.bringFonts([font]);
  }

  protected without(id: ComponentId): Document {
    return removeComponent(this.state.document, id);
  }

  remove(id: ComponentId): void {
    if (this.has(id)) this.record(this.without(id), id);
  }

  moveLayer(id: ComponentId, step: 1 | -1): void {
    const { document } = this.state;
    if (document.components.length > 1) this.record(moveLayer(document, id, step), id);
  }

  duplicate(id: ComponentId): void {
    // The copy has what was typed a moment ago too.
    this.edits.flush();
    const component = this.find(id);
    if (!component) return;
    const document = duplicateComponent(this.state.document, component, 40 / this.metrics().scale);
    this.record(document, id);
    this.clearSelected();
    this.select(document.components.at(-1)!.id);
  }
}

const fontOf = (component: ComponentRecord | null): FontRecord | undefined => {
  const font = component?.data?.font;
  return font ? Fonts.getFont<FontRecord>(font) : undefined;
};
