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
import type { DocumentComponent, DraftDocument, HistoryEntry, TemplateDocument } from '../document/types';

export interface CanvasState {
  template: TemplateDocument;
  /** Oldest first. */
  templateHistory: HistoryEntry[];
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
  onTemplateUpdate?: (template: TemplateDocument) => void;
}

export class CanvasStore {
  state: CanvasState;
  private listeners = new Set<() => void>();
  private isInStep = false;

  constructor(
    given: TemplateDocument,
    private host: CanvasHost = {},
  ) {
    const template: TemplateDocument = { ...given, version: 'v2' };
    this.state = {
      template,
      templateHistory: [{ componentId: 0, template }],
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
  updateTemplate = (changed: TemplateDocument, { id }: { id: string | number }): HistoryEntry[] => {
    const template: TemplateDocument = { ...changed, version: 'v2' };
    if (this.isInStep) {
      this.state = { ...this.state, template };
      return this.state.templateHistory;
    }
    const kept = this.state.templateHistory.slice(0, this.state.currentHistoryIndex);
    const templateHistory = [...kept, { componentId: id, template }];
    this.set({ template, templateHistory, currentHistoryIndex: templateHistory.length });
    this.notifyTemplateHistoryUpdate(this.historyPosition());
    this.host.onTemplateUpdate?.(template);
    return templateHistory;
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
    this.updateTemplate(updateComponent(this.state.template, moved), { id });
    EventEmitter.emit('pe-refresh-editor', moved);
  };

  undo = (): void => {
    flushEdits();
    const { templateHistory, currentHistoryIndex } = this.state;
    const [shown, left] = [templateHistory[currentHistoryIndex - 2], templateHistory[currentHistoryIndex - 1]];
    if (!shown) return;
    if (left.componentId !== shown.componentId) this.endSelection();
    this.showStep(currentHistoryIndex - 1);
  };

  redo = (): void => {
    flushEdits();
    const { templateHistory, currentHistoryIndex } = this.state;
    if (currentHistoryIndex < templateHistory.length) this.showStep(currentHistoryIndex + 1);
  };

  private showStep(currentHistoryIndex: number): void {
    const step = this.state.templateHistory[currentHistoryIndex - 1].template;
    const { watermark = step.watermark } = this.state.template;
    const template = watermark ? { ...step, watermark } : step;
    // With the step the selected component itself may go.
    const { selectedComponentId } = this.state;
    const selected = findComponent(template, selectedComponentId);
    if (selectedComponentId && !selected) this.endSelection();
    this.set({ template, currentHistoryIndex });
    if (selected) EventEmitter.emit('pe-refresh-editor', selected);
    this.notifyTemplateHistoryUpdate(this.historyPosition());
    this.host.onTemplateUpdate?.(template);
  }

  /** Also closes the panel of what was selected. */
  private endSelection(): void {
    EventEmitter.emit('pe-hide-editor');
    EventEmitter.emit('pe-reset-canvas');
  }

  private historyPosition = (): HistoryPosition => ({
    histories: this.state.templateHistory.length,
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
  replaceTemplate = (template: TemplateDocument, isLasting = false): void => {
    this.set({ template });
    if (isLasting) this.host.onTemplateUpdate?.(template);
  };

  /** A side that follows the content is as long as that was laid out. This is no step of its own. */
  takeMeasure = (measured: Partial<Size>): void => {
    const template = { ...this.state.template, ...measured };
    const templateHistory = [...this.state.templateHistory];
    const shown = this.state.currentHistoryIndex - 1;
    templateHistory[shown] = { ...templateHistory[shown], template };
    this.set({ template, templateHistory });
  };

  /** A copy for others. */
  getTemplate = (): DraftDocument => deepCopy(withDefaultImage(this.state.template));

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

  protected find = (id: string | number): DocumentComponent | undefined => findComponent(this.state.template, id);
}

/** Draws a view again when what it reads of the canvas has changed. */
export function useCanvas<Value>(canvas: CanvasStore, read: (state: CanvasState) => Value): Value {
  return useSyncExternalStore(canvas.subscribe, () => read(canvas.state));
}
