/**
 * The state of an open editor: one document with its undo history, the selected component, and the open panel or tool.
 * Several editors can be open at the same time; each has its own workbench, and they don't affect each other.
 *
 * How to make an editor:
 *
 *     class PosterBench extends Workbench<Poster> { … }   // how its documents are changed, and what its tools do
 *     const bench = new PosterBench(poster);              // created once per screen
 *
 *     <BenchContext value={bench}>                        // bench.ts; all views inside get it from `useBench()`
 *       …the components; the selected one reports its box with `takeBox`, contains the `SelectionMarks`
 *         and passes its drags to `drag`…
 *       <SelectionHandles />                              // delete, menu, rotate
 *       <UndoRedoBar />
 *       <PanelHost />                                     // the open panel, rendered from the current document
 *     </BenchContext>
 *
 * If the components of a document are a list of `ComponentRecord`, all of that exists already: use `ComponentBench`, a
 * `ComponentFrame` around each component, which handles selection, drags and pinches, and `useComponentEdits` for its
 * panel.
 *
 * `takePicture` captures the finished picture, and `useHandOver` does so in advance. `useComingWork` saves the draft
 * and opens the publish screen, `useLeaving` asks whether to save the draft when the editor closes, and `bringFonts`
 * downloads missing fonts. Views read the state with `useBenchState((state) => …)`.
 *
 * Lengths and positions are in the document's own units. Angles are in degrees, clockwise.
 */
import type { ReactNode } from 'react';
import { Animated, type View } from 'react-native';

import type { FontRecord } from '@/api/fonts';
import { showFontDownloader } from '@/content/fonts/FontDownloader';
import { alerts } from '@/platform/alerts';
import { elapsed } from '@/platform/clock';
import type { PictureToCome } from '@/platform/ComingPicture';
import { wait } from '@/platform/promises';
import type { ShrunkPicture } from '@/platform/shrunkPictures';
import { downloadFont } from '@/services/fontDownload';
import { toast } from '@/services/tools/feedback';
import { isSame } from '@/templates/plainRecords';

import type { Size } from '../component';
import { keptInSight, leastInSight, snapToCanvas } from '../layout/boxGeometry';
import { type Band, slideFor } from '../layout/displayMetrics';
import type { Point } from '../layout/rotation';
import { loadFonts } from './documentFonts';
import { DelayedEdit, PendingEdits } from './pendingEdits';

/** Identifies a component within its document. */
export type ComponentId = string | number;

export type Side = 'width' | 'height';

interface Step<Document> {
  document: Document;
  /** The changed component. Undefined if the step changed the document as a whole. */
  id?: ComponentId;
  /** The kind of a quick change. Consecutive quick changes of the same kind are combined into one undo step. */
  quick?: string;
  /** When the step began, in milliseconds of `elapsed()`. */
  time: number;
}

export interface Panel {
  /** Renders the panel. Called again with the current document after each change. */
  draw: (document: any) => ReactNode;
  /** How many points the open panel lies below its highest position. */
  offset?: number;
  /** How many points of the panel stay visible above the keyboard. */
  keyboardOffset?: number;
}

/** The current position and size of the selected component on the canvas, also during a drag. */
export interface SelectedBox extends Point, Size {
  id: ComponentId;
  rotate: number;
  isDragging: boolean;
}

export interface Pinched {
  onPinch: (scale: number) => void;
  onPinchEnd: () => void;
}

/**
 * The position or angle that a drag, the arrow buttons or the rotation handle have given to the selected component,
 * until the document changes.
 */
export interface Movement {
  corner?: Point;
  rotate?: number;
  isDragging?: boolean;
}

export interface BenchState<Document> {
  document: Document;
  /** The undo history, oldest step first. */
  steps: Step<Document>[];
  /** The index in `steps` of the step that is shown. */
  at: number;
  /** Whether the document contains text that the user is typing and that isn't part of an undo step yet. */
  isWriting?: boolean;
  /** The id of the selected component, or an empty string. */
  selectedId: ComponentId;
  box?: SelectedBox;
  movement?: Movement;
  /** The open panel. A panel and a tool are never open at the same time. */
  panel?: Panel;
  /** The title of the open tool. */
  tool?: string;
  /** Whether the fonts have been loaded or have taken too long. Text isn't rendered before. */
  initialized: boolean;
}

/** Quick changes of the same value are combined into one undo step if they start within this time, in milliseconds. */
const quickTime = 3000;

/**
 * Quick presses of the arrow buttons are combined into one undo step once the user has paused for this time, in
 * milliseconds.
 */
const nudgeRest = 1500;

/** How soon text that the user is typing is saved in the draft, in milliseconds. */
const writingTime = 1000;

/** How long text waits for its fonts before it is rendered in the default font, in milliseconds. */
const fontTime = 300;

/** How long a font may take to download before the user sees a message about it, in milliseconds. */
const longWait = 1000;

export abstract class Workbench<Document extends object = object, More extends object = object> {
  /** `More` is the additional state of an editor. */
  state: BenchState<Document> & More;
  /** Called after every change that should be saved in the draft, also after undo and redo. */
  onChange?: () => void;
  /** Changes that sliders and text fields haven't applied to the document yet. */
  readonly edits = new PendingEdits();

  /** The view that contains the document without handles and guide lines. The finished picture is captured from it. */
  documentView: View | null = null;
  keepView = (view: View | null): void => void (this.documentView = view);
  /** Whether another screen covers the editor. */
  isCovered = false;
  /** The texts and shadows of the document that haven't been rendered yet. */
  readonly drawingsToCome = new Set<string>();
  readonly picturesToCome = new Set<PictureToCome>();
  /** Pictures that are shown in a lower resolution than the finished picture needs. */
  readonly shrunkPictures = new Set<ShrunkPicture>();
  /** The callbacks with which a pinch resizes the selected component. */
  pinched?: Pinched;
  /**
   * The vertical offset of the canvas in points. It is negative while the canvas is moved up because of an open panel.
   */
  readonly slide = new Animated.Value(0);

  private listeners = new Set<() => void>();
  private isInStep = false;
  private keeping?: ReturnType<typeof setTimeout>;
  /** The top edge of a panel that the keyboard has raised, in points from the top of the screen. */
  private panelTop?: number;
  /** The position of the selected component when the drag began. */
  private held?: SelectedBox;
  private nudges = new DelayedEdit(
    ({ id, corner }: { id: ComponentId; corner: Point }) => this.place(id, { corner }),
    nudgeRest,
    this.edits,
  );

  constructor(document: Document, more = {} as More) {
    this.state = { document, steps: [{ document, time: 0 }], at: 0, selectedId: '', initialized: false, ...more };
  }

  subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  protected set(change: Partial<BenchState<Document>> | Partial<More>): void {
    this.state = { ...this.state, ...change };
    for (const listener of this.listeners) listener();
  }

  // ------------------------------------------------------------ undo steps

  /**
   * Records a change of the document as an undo step. All lasting changes go through this method. It removes the steps
   * that were undone before, and adds none if nothing has changed. `quick` names the kind of change if several changes
   * within three seconds should become one step, such as "size" for a slider that reports each move.
   */
  record(document: Document, id?: ComponentId, quick?: string): void {
    if (this.isInStep) {
      this.state = { ...this.state, document };
      return;
    }
    const { steps, at } = this.state;
    const newest = steps[at];
    const continues =
      quick !== undefined &&
      at === steps.length - 1 &&
      newest.quick === quick &&
      newest.id === id &&
      elapsed() < newest.time + quickTime;
    const kept = steps.slice(0, continues ? at : at + 1);
    const before = kept.at(-1)!.document;
    if (isSame(document, before)) {
      this.show(before, continues ? kept : steps, kept.length - 1);
      return;
    }
    const step = { document, id, quick, time: continues ? newest.time : elapsed() };
    this.show(document, [...kept, step], kept.length);
  }

  private show(document: Document, steps: Step<Document>[], at: number): void {
    this.set({ document, steps, at, isWriting: false, movement: undefined });
    // The selected component may no longer exist.
    const { selectedId } = this.state;
    if (selectedId && !this.has(selectedId)) this.clearSelected();
    this.onChange?.();
  }

  /**
   * Shows text while the user is typing. This adds no undo step, but soon saves the draft, however long the user types.
   */
  write(document: Document): void {
    this.set({ document, isWriting: true });
    this.keeping ??= setTimeout(() => {
      this.keeping = undefined;
      this.onChange?.();
    }, writingTime);
  }

  /** Reverts previews and typed text that aren't part of an undo step yet. */
  dropShown = (): void => {
    this.state = { ...this.state, isWriting: false };
    this.replace(this.state.steps[this.state.at].document, true);
  };

  /** Combines all changes that `change` makes into one undo step. */
  asOneStep(id: ComponentId | undefined, change: () => void): void {
    // Changes that the open panel hasn't applied yet belong to an earlier step.
    this.edits.flush();
    const before = this.state.document;
    this.isInStep = true;
    try {
      change();
    } finally {
      this.isInStep = false;
    }
    if (this.state.document !== before) this.record(this.state.document, id);
  }

  /** Whether `undo` changes the page. Text that is being typed and moves by the arrow buttons become a step first. */
  canUndo = (): boolean => {
    const { document, steps, at, isWriting, movement } = this.state;
    const isNudged = movement?.corner !== undefined && !movement.isDragging;
    return at > 0 || isNudged || (isWriting === true && !isSame(document, steps[at].document));
  };

  undo = (): void => {
    this.edits.flush();
    if (this.state.at > 0) this.showStep(this.state.at - 1);
  };

  redo = (): void => {
    this.edits.flush();
    if (this.state.at < this.state.steps.length - 1) this.showStep(this.state.at + 1);
  };

  private showStep(at: number): void {
    const { steps } = this.state;
    this.show(steps[at].document, steps, at);
  }

  /** Shows another document without adding an undo step. Saves the draft if `isLasting` is true. */
  replace(document: Document, isLasting = false): void {
    this.set({ document });
    if (isLasting) this.onChange?.();
  }

  /** Applies a change to the document of every undo step from `first` on, as if it had always been so. */
  amend(change: (document: Document) => Document, first = 0): void {
    const { document: shown, steps, at } = this.state;
    const changed = steps.map((step, index) => (index < first ? step : { ...step, document: change(step.document) }));
    const amended = shown === steps[at].document ? changed[at].document : change(shown);
    const document = at < first ? shown : amended;
    if (document === shown && changed.every((step, index) => step.document === steps[index].document)) return;
    this.set({ document, steps: changed });
    if (at > 0) this.onChange?.();
  }

  /** Adds measured values, such as the height of a text, to the current undo step. */
  takeMeasure(measured: Partial<Document>): void {
    const steps = [...this.state.steps];
    const shown = steps[this.state.at];
    steps[this.state.at] = { ...shown, document: { ...shown.document, ...measured } };
    const isStep = this.state.document === shown.document;
    this.set({ document: isStep ? steps[this.state.at].document : { ...this.state.document, ...measured }, steps });
  }

  // ------------------------------------------------------------ methods that depend on the kind of document

  /** The size of the document in its own units. */
  abstract size(): Size;
  /** The size of the finished picture, in pixels. */
  pictureSize(): Size {
    return this.size();
  }
  /** How many units of the document correspond to one point on the screen. */
  abstract density(): number;
  abstract has(id: ComponentId): boolean;
  /** Whether the user can move and rotate a component. If not, it has no handle for that. */
  canMove(_id: ComponentId): boolean {
    return true;
  }
  canRemove(_id: ComponentId): boolean {
    return true;
  }
  /** The sides of a component that have their own handle to resize it, at its right and lower edges. */
  sidesOf(_id: ComponentId): Side[] {
    return [];
  }
  /** Makes a side `distance` points longer than it was when the drag began. */
  resize(_id: ComponentId, _side: Side, _distance: number, _isFinal: boolean): void {}
  /**
   * Moves a component, given the new position of its upper left corner, or rotates the component. Adds one undo step.
   */
  abstract place(id: ComponentId, placement: { corner?: Point; rotate?: number }): void;
  abstract remove(id: ComponentId): void;
  canCopy(_id: ComponentId): boolean {
    return true;
  }
  /** Copies a component and selects the copy. */
  abstract duplicate(id: ComponentId): void;
  /** Moves a component one layer up (1) or down (-1). */
  abstract moveLayer(id: ComponentId, step: 1 | -1): void;
  /** The fonts of all texts. A font can be in the list several times. */
  abstract fonts(): FontRecord[];

  // ------------------------------------------------------------ selection

  select(selectedId: ComponentId): void {
    const left = this.state.selectedId;
    if (selectedId === left) return;
    this.set({ selectedId, box: undefined, movement: undefined });
    const document = this.withoutEmptied(left);
    if (document) this.endStep(document, left);
  }

  /**
   * Returns the document without a text whose content the user has deleted. Called when the text is deselected, because
   * an empty text is invisible. Returns undefined for all other components.
   */
  protected withoutEmptied(_id: ComponentId): Document | undefined {
    return undefined;
  }

  /** Adds an automatic consequence of the last change to its undo step, so that both are undone together. */
  protected endStep(document: Document, id?: ComponentId): void {
    const { steps, at } = this.state;
    if (document === this.state.document) return;
    if (at === 0 || steps[at].id !== id) return this.record(document, id);
    this.set({ document, steps: [...steps.slice(0, at), { ...steps[at], document }] });
    this.onChange?.();
  }

  /** Clears the selection and closes the open panel. */
  clearSelected = (): void => {
    this.closePanel();
    this.select('');
  };

  askToRemove(id: ComponentId): void {
    alerts.show('删除确认', '确信要删除该组件吗？', [
      { text: '取消' },
      { text: '确认', onPress: () => this.remove(id) },
    ]);
  }

  /** Receives the position and size of the selected component from its frame. */
  takeBox(box: SelectedBox): void {
    const { box: known, selectedId } = this.state;
    if (box.id !== selectedId) return;
    const isSame = known && (Object.keys(box) as (keyof SelectedBox)[]).every((key) => box[key] === known[key]);
    if (!isSame) this.set({ box });
    // While the keyboard is open, the selected text stays visible, also when it grows.
    if (this.panelTop !== undefined && !box.isDragging) this.showSelected();
  }

  /**
   * Moves the selected component without changing the document, so that only the component and its handles re-render.
   */
  move(movement: Movement): void {
    const { box } = this.state;
    const { corner, isDragging = false } = movement;
    this.set({ movement, box: box && { ...box, ...corner, isDragging } });
  }

  /** Moves the selected component during a drag. `distance` is measured from the start of the drag, in points. */
  drag = (distance: Point): void => {
    if (!this.state.movement?.isDragging) {
      this.settleNudges();
      this.held = this.state.box;
    }
    if (!this.held) return;
    const { held } = this;
    const [page, density] = [this.size(), this.density()];
    const target = { x: held.x + distance.x * density, y: held.y + distance.y * density };
    const corner = keptInSight(snapToCanvas(target, held, page), held, page, this.leastInSight(), held.rotate);
    this.move({ corner, isDragging: true });
  };

  endDrag = (): void => {
    const { selectedId, movement } = this.state;
    if (movement?.isDragging) this.place(selectedId, { corner: movement.corner });
  };

  turn(id: ComponentId, rotate: number, final: boolean): void {
    this.settleNudges();
    if (final) this.place(id, { rotate });
    else this.move({ rotate });
  }

  /** Moves the selected component by a distance in units of the document. */
  nudge(distance: Point): void {
    const { box, movement } = this.state;
    if (!box) return;
    const { x, y } = movement?.corner ?? box;
    const corner = keptInSight(
      { x: x + distance.x, y: y + distance.y },
      box,
      this.size(),
      this.leastInSight(),
      box.rotate,
    );
    this.move({ corner });
    this.nudges.set({ id: box.id, corner });
  }

  /**
   * Applies delayed moves of the arrow buttons. Called when a gesture starts, because they would revert its result
   * later.
   */
  settleNudges(): void {
    this.nudges.flush();
  }

  /** Registers the callbacks for pinches beside the selected component. Returns a function that removes them. */
  takePinches(pinched: Pinched): () => void {
    this.pinched = pinched;
    return () => {
      if (this.pinched === pinched) this.pinched = undefined;
    };
  }

  // ------------------------------------------------------------ panels and tools

  openPanel(panel: Panel): void {
    // Changes that the previous panel hasn't applied yet must precede those of the new panel.
    this.edits.flush();
    this.set({ panel, tool: undefined });
  }

  closePanel = (): void => {
    this.edits.flush();
    if (this.state.panel) this.set({ panel: undefined });
    this.slideBack();
  };

  openTool(tool: string): void {
    if (this.state.panel) this.closePanel();
    this.set({ tool });
  }

  closeTool = (): void => {
    if (this.state.tool === undefined) return;
    this.set({ tool: undefined });
    this.slideBack();
  };

  // ------------------------------------------------------------ position of the canvas on the screen

  /** How much of a component must stay on the canvas, in units of the document. */
  leastInSight = (): number => leastInSight * this.density();

  /** The distance between the navigation bar and the top of the canvas, in points. */
  canvasTop(): number {
    return 0;
  }

  /**
   * Moves the canvas up until the open panel doesn't cover the given part of it. By default that part is the canvas's
   * lower edge.
   */
  keepInSight(band?: Band): void {
    this.slideTo(slideFor(this.size().height / this.density(), band, undefined, this.canvasTop()));
  }

  /**
   * Called when the keyboard raises the open panel, with the panel's top edge in points from the top of the screen, and
   * with undefined when the keyboard closes.
   */
  onPanelRaised = (top?: number): void => {
    this.panelTop = top;
    this.showSelected();
  };

  protected showSelected(): void {
    const { box } = this.state;
    if (!box) return;
    const density = this.density();
    const band = { offsetY: box.y / density, height: box.height / density };
    this.slideTo(slideFor(this.size().height / density, band, this.panelTop, this.canvasTop()));
  }

  /** Moves the canvas back to its usual position after a panel has closed. */
  slideBack(): void {
    this.panelTop = undefined;
    this.slideTo(0);
  }

  private slideTo(place: number): void {
    // At a fraction of a pixel, the white background of the page would be visible at the edge of the canvas.
    Animated.timing(this.slide, { toValue: Math.round(place), duration: 200, useNativeDriver: true }).start();
  }

  /** Makes text visible once its fonts are loaded, or after 300 ms if they take longer. */
  async initialize(): Promise<void> {
    await Promise.race([this.bringFonts(), wait(fontTime)]);
    if (!this.state.initialized) this.set({ initialized: true });
  }

  /** Loads fonts. Those that aren't on the device are downloaded; if a download fails, the user can start it again. */
  async bringFonts(fonts = this.fonts()): Promise<void> {
    const missing = await loadFonts(fonts);
    if (missing.length === 0) return;
    const notice = setTimeout(() => toast('字体正在下载，到了会自动换上'), longWait);
    const downloads = missing.map((font) =>
      downloadFont(font).done.then(
        () => [],
        () => font,
      ),
    );
    const lost = (await Promise.all(downloads)).flat();
    clearTimeout(notice);
    // If the user has left the editor, nothing asks to download the fonts until the picture is finished.
    if (lost.length > 0 && this.documentView && !this.isCovered) showFontDownloader(lost);
  }
}
