/**
 * One page of the photo editor, as long as the editor is open: its document, what is selected in it, and
 * the steps that undo and redo go through. Nobody else keeps these. Every lasting change comes here and
 * becomes one step; gestures come when they have ended.
 */
import { useSyncExternalStore } from 'react';

import { deepCopy } from '@/templates/plainRecords';
import { type HistoryPosition, TemplateData } from '@/templates/TemplateData';

import type { PositionReport, Size } from '../../component';
import { flushEdits } from '../../controls/pendingEdits';
import { findComponent, updateComponent, withDefaultImage } from '../document/documentEdits';
import type { DocumentComponent, DraftDocument, HistoryEntry, PhotoDocument } from '../document/types';

export interface CanvasState {
  document: PhotoDocument;
  /** Oldest first. */
  steps: HistoryEntry[];
  /** Of the step on show, counted from 1. */
  currentHistoryIndex: number;
  /** Empty or 0: none. */
  selectedComponentId: string | number;
  /** The selected component's box, which the handles lie around. */
  position?: PositionReport;
  /** Texts are drawn from then on: their fonts have been looked for. */
  initialized: boolean;
}

export interface CanvasHost {
  /** The page's number; the canvas that takes pictures of many pages has none. */
  index?: number;
  /** After every step, also one of undo and redo. */
  onChange?: (document: PhotoDocument) => void;
}

export class CanvasStore {
  state: CanvasState;
  private listeners = new Set<() => void>();
  private isInStep = false;

  constructor(
    given: PhotoDocument,
    private host: CanvasHost = {},
  ) {
    const document: PhotoDocument = { ...given, version: 'v2' };
    this.state = {
      document,
      steps: [{ componentId: 0, document }],
      currentHistoryIndex: 1,
      selectedComponentId: '',
      initialized: false,
    };
  }

  subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  setHost(host: CanvasHost): void {
    this.host = host;
  }

  protected set(change: Partial<CanvasState>): void {
    this.state = { ...this.state, ...change };
    for (const listener of this.listeners) listener();
  }

  // ------------------------------------------------------------ steps

  /**
   * The one way of a lasting change. What was undone before it is forgotten. An id that begins with
   * "template" stands for a change of the whole document.
   */
  record = (changed: PhotoDocument, { id }: { id: string | number }): HistoryEntry[] => {
    const document: PhotoDocument = { ...changed, version: 'v2' };
    if (this.isInStep) {
      this.state = { ...this.state, document };
      return this.state.steps;
    }
    const kept = this.state.steps.slice(0, this.state.currentHistoryIndex);
    const steps = [...kept, { componentId: id, document }];
    this.set({ document, steps, currentHistoryIndex: steps.length });
    this.notifyTemplateHistoryUpdate(this.historyPosition());
    this.host.onChange?.(document);
    return steps;
  };

  /** One step of a component's new place and of what its renderer changes inside `change`. */
  moveWith = (id: string, position: DocumentComponent['position'], change: () => void): void => {
    // What the open panel still holds back comes before.
    flushEdits();
    this.isInStep = true;
    try {
      change();
    } finally {
      this.isInStep = false;
    }
    const component = this.find(id);
    if (!component) return;
    const moved = { ...component, position };
    this.record(updateComponent(this.state.document, moved), { id });
    EventEmitter.emit('pe-refresh-editor', moved);
  };

  undo = (): void => {
    flushEdits();
    const { steps, currentHistoryIndex } = this.state;
    const [shown, left] = [steps[currentHistoryIndex - 2], steps[currentHistoryIndex - 1]];
    if (!shown) return;
    if (left.componentId !== shown.componentId) this.endSelection();
    this.showStep(currentHistoryIndex - 1);
  };

  redo = (): void => {
    flushEdits();
    const { steps, currentHistoryIndex } = this.state;
    if (currentHistoryIndex < steps.length) this.showStep(currentHistoryIndex + 1);
  };

  private showStep(currentHistoryIndex: number): void {
    const step = this.state.steps[currentHistoryIndex - 1].document;
    const { watermark = step.watermark } = this.state.document;
    const document = watermark ? { ...step, watermark } : step;
    // With the step the selected component itself may go.
    const { selectedComponentId } = this.state;
    const selected = findComponent(document, selectedComponentId);
    if (selectedComponentId && !selected) this.endSelection();
    this.set({ document, currentHistoryIndex });
    if (selected) EventEmitter.emit('pe-refresh-editor', selected);
    this.notifyTemplateHistoryUpdate(this.historyPosition());
    this.host.onChange?.(document);
  }

  /** Also closes the panel of what was selected. */
  private endSelection(): void {
    EventEmitter.emit('pe-hide-editor');
    EventEmitter.emit('pe-reset-canvas');
  }

  private historyPosition = (): HistoryPosition => ({
    histories: this.state.steps.length,
    currentIndex: this.state.currentHistoryIndex,
  });

  /** Tells the buttons. */
  notifyTemplateHistoryUpdate = (position: HistoryPosition): void => {
    const { index } = this.host;
    if (index === undefined) return;
    EventEmitter.emit('pe-update-template-history', position, index);
    TemplateData.setTemplateHistoryItem(position, index);
  };

  /** For buttons that served another page until now. */
  updateTemplateHistory = (): void => this.notifyTemplateHistoryUpdate(this.historyPosition());

  /** Shows another document without a step. Drafts have it when it `isLasting`. */
  replace = (document: PhotoDocument, isLasting = false): void => {
    this.set({ document });
    if (isLasting) this.host.onChange?.(document);
  };

  /** A side that follows the content is as long as that was laid out. This is no step of its own. */
  takeMeasure = (measured: Partial<Size>): void => {
    const document = { ...this.state.document, ...measured };
    const steps = [...this.state.steps];
    const shown = this.state.currentHistoryIndex - 1;
    steps[shown] = { ...steps[shown], document };
    this.set({ document, steps });
  };

  /** A copy for others. */
  getDocument = (): DraftDocument => deepCopy(withDefaultImage(this.state.document));

  // ------------------------------------------------------------ selection

  onComponentSelected = (id: string | number): void => {
    if (id === this.state.selectedComponentId) return;
    this.set({ selectedComponentId: id, position: undefined });
  };

  protected takePosition(position: PositionReport): void {
    if (position.component.id === this.state.selectedComponentId) this.set({ position });
  }

  clearSelected = (): void => {
    this.onComponentSelected(0);
    EventEmitter.emit('pe-reset-canvas');
    EventEmitter.emit('pe-hide-editor');
  };

  protected find = (id: string | number): DocumentComponent | undefined => findComponent(this.state.document, id);
}

/** Draws a view again when what it reads of the canvas has changed. */
export function useCanvas<Value>(canvas: CanvasStore, read: (state: CanvasState) => Value): Value {
  return useSyncExternalStore(canvas.subscribe, () => read(canvas.state));
}
