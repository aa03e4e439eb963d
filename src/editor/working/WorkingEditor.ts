/**
 * An open document: what is selected in it, the moment that it shows, and the steps that undo and redo go
 * through. Panels, handles and components change it here and nowhere else.
 *
 *     const editor = useWorkingEditor();
 *     const selected = useWorking(editor, (state) => state.selected);
 *     editor.setValues({ color: '#c04633' });
 */
import { createContext, useContext, useSyncExternalStore } from 'react';

import type { SentenceRecord } from '@/api/sentences';
import { toast } from '@/services/tools/feedback';
import type { ComponentDefinition, EditorField, TemplateBody } from '@/templates/records';

import type { PlacedComponent, Selection, Values, WorkingDocument, WorkingPicture } from './document';
import * as edits from './edits';
import { moveLayer } from './layers';
import type { Moment } from './moment';
import { fieldsOf } from './values';

export interface WorkingState {
  document: WorkingDocument;
  moment: Moment;
  selected?: Selection;
  canUndo: boolean;
  canRedo: boolean;
}

interface Step {
  document: WorkingDocument;
  /** What was changed: a further change of the same follows on, and makes no step of its own. */
  mark?: string;
  time: number;
}

/** Milliseconds from the beginning of a step in which more of the same belongs to it. */
const stepTime = 3000;

export type Direction = 'up' | 'down' | 'left' | 'right';

const nudges: Record<Direction, [number, number]> = { up: [0, -1], down: [0, 1], left: [-1, 0], right: [1, 0] };

export class WorkingEditor {
  state: WorkingState;
  /** Oldest first. */
  private steps: Step[];
  /** Of the step on show. */
  private at = 0;
  private listeners = new Set<() => void>();

  constructor(document: WorkingDocument, moment: Moment) {
    this.steps = [{ document, time: 0 }];
    this.state = { document, moment, canUndo: false, canRedo: false };
  }

  subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  private set(change: Partial<WorkingState>): void {
    this.state = { ...this.state, ...change };
    for (const listener of this.listeners) listener();
  }

  // ------------------------------------------------------------ steps

  /** The one way of a lasting change. What was undone before it is forgotten. */
  change(document: WorkingDocument, mark?: string): void {
    if (document === this.state.document) return;
    const newest = this.steps[this.at];
    const isSame = mark !== undefined && newest.mark === mark && Date.now() < newest.time + stepTime;
    const step = { document, mark, time: isSame ? newest.time : Date.now() };
    this.steps = [...this.steps.slice(0, isSame ? this.at : this.at + 1), step];
    this.show(this.steps.length - 1);
  }

  undo = (): void => this.step(-1);
  redo = (): void => this.step(1);

  private step(by: number): void {
    if (!this.steps[this.at + by]) return;
    this.select(undefined);
    this.show(this.at + by);
  }

  private show(at: number): void {
    this.at = at;
    const { document } = this.steps[at];
    this.set({ document: this.asMeasured(document), canUndo: at > 0, canRedo: at < this.steps.length - 1 });
  }

  /** A side that follows the contents stays as it was measured last, until they are laid out again. */
  private asMeasured(document: WorkingDocument): WorkingDocument {
    const { autoresize, name, viewbox } = this.state.document.template;
    const { template } = document;
    if (!autoresize || template.name !== name || template.viewbox?.[autoresize] === viewbox?.[autoresize]) return document;
    return { ...document, template: { ...template, viewbox: { ...template.viewbox!, [autoresize]: viewbox?.[autoresize] } } };
  }

  /** The laid-out length of such a side. */
  takeMeasure = (length: number): void => {
    const { document } = this.state;
    const { template } = document;
    if (!template.autoresize || !length || template.viewbox?.[template.autoresize] === length) return;
    this.set({ document: { ...document, template: { ...template, viewbox: { ...template.viewbox!, [template.autoresize]: length } } } });
  };

  setMoment = (change: Partial<Moment>): void => this.set({ moment: { ...this.state.moment, ...change } });

  // ------------------------------------------------------------ selection

  select = (selected: Selection | undefined): void => {
    const { selected: known } = this.state;
    if (selected?.name !== known?.name || selected?.text !== known?.text) this.set({ selected });
  };

  component = (name = this.state.selected?.name): PlacedComponent | undefined =>
    name === undefined ? undefined : this.state.document.components[name];

  /** The controls of what is selected, each with the value on show as its `default`. */
  fields = (): EditorField[] => {
    const { selected, document, moment } = this.state;
    return selected ? fieldsOf(selected, { document, moment }) : [];
  };

  // ------------------------------------------------------------ edits of what is selected

  /** By data entry. */
  setValues = (values: Values): void => {
    const { selected } = this.state;
    if (selected) this.setValuesOf(selected, values);
  };

  setValuesOf = ({ name, text }: Selection, values: Values): void => {
    const { document } = this.state;
    const mark = [name, text, Object.keys(values)[0]].join('-');
    this.change(text ? edits.changeText(document, name, text, values) : edits.changeValues(document, name, values), mark);
  };

  place = (name: string, place: edits.Place): void => {
    const mark = `${name}-${Object.keys(place)[0]}`;
    this.change(edits.placeComponent(this.state.document, name, place), mark);
  };

  nudge = (name: string, direction: Direction): void => {
    const component = this.component(name);
    if (!component) return;
    const [x, y] = nudges[direction];
    this.place(name, { offset: { x: component.offset.x + x, y: component.offset.y + y } });
  };

  remove = (name: string): void => {
    this.select(undefined);
    this.change(edits.placeComponent(this.state.document, name, { isHidden: true }));
  };

  duplicate = (name: string): void => this.add(edits.duplicateComponent(this.state.document, name), true);

  moveLayer = (name: string, step: 1 | -1): void => {
    const moved = moveLayer(this.state.document, name, step);
    if (moved) this.change(moved);
    else toast(step > 0 ? '该组件已经在最上层了' : '该组件已经在最底层了');
  };

  // ------------------------------------------------------------ edits of the page

  addElement = (element: ComponentDefinition, isSelected = true): void =>
    this.add(edits.addElement(this.state.document, element), isSelected);

  private add(document: WorkingDocument, isSelected: boolean): void {
    if (document === this.state.document) return;
    const added = Object.keys(document.components).at(-1)!;
    this.change(document);
    if (isSelected) this.select({ name: added });
  }

  setPicture = (picture: WorkingPicture): void => this.change(edits.changePicture(this.state.document, picture));

  setSentence = (sentence: SentenceRecord): void => this.change(edits.changeSentence(this.state.document, sentence));

  /** Nothing leads back from here: the steps of the old template don't fit the new one. */
  setTemplate = (template: TemplateBody): void => {
    this.select(undefined);
    this.steps = [{ document: edits.changeTemplate(this.state.document, template), time: 0 }];
    this.show(0);
  };
}

export const WorkingContext = createContext<WorkingEditor | null>(null);

export function useWorkingEditor(): WorkingEditor {
  const editor = useContext(WorkingContext);
  if (!editor) throw new Error('No markup editor around');
  return editor;
}

/** Draws a view again when what it reads has changed. */
export function useWorking<Value>(editor: WorkingEditor, read: (state: WorkingState) => Value): Value {
  return useSyncExternalStore(editor.subscribe, () => read(editor.state));
}
