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
  /** Returns how the canvas is scaled to fit the screen. */
  metrics(): DisplayMetrics {
    return displayMetrics(this.state.document);
  }

  size = (): Size => this.state.document;

  /** Returns how many document pixels correspond to one point on the screen. */
  density = (): number => Screen.pixelRatio / this.metrics().scale;

  fonts(): FontRecord[] {
    const { components } = this.state.document;
    return components.flatMap((component) => fontOf(component) ?? []);
  }

  find = (id: ComponentId): ComponentOf<Document> | undefined => findComponent(this.state.document, id);

  /** Returns a component as it was at the last undo step, without text that the user is still typing. */
  before = (id: ComponentId): ComponentOf<Document> | undefined =>
    findComponent(this.state.steps[this.state.at].document, id);

  /** Returns the style of a text without a preset. */
  plainLook(_component: ComponentOf<Document>): object {
    return {};
  }

  has = (id: ComponentId): boolean => this.find(id) !== undefined;

  /** Returns the document with the changed component. Editors override this method to adapt other components, too. */
  withChanged(component: ComponentOf<Document>): Document {
    return updateComponent(this.state.document, component);
  }

  /** Ignores changes that arrive after the component has been deleted, for example from a slider's delayed callback. */
  update(component: ComponentOf<Document>, quick?: string): void {
    if (this.has(component.id)) this.record(this.withChanged(component), component.id, quick);
  }

  /** Merges new values into the current record of a component. */
  change(id: ComponentId, values: Partial<ComponentRecord>, quick?: string): void {
    const component = this.find(id);
    if (component) this.update({ ...component, ...values }, quick);
  }

  place(id: ComponentId, { corner, rotate }: { corner?: Point; rotate?: number }): void {
    this.change(id, { ...(corner && { position: corner }), ...(rotate !== undefined && { rotate }) });
  }

  /** Adds a component on top of all others and selects it. */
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
    // Text typed a moment ago must be part of the copy.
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
