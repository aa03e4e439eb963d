/**
 * What an editor works on, as long as it is open: one document with its steps, what is selected in it, and
 * which panel or tool is open for it. All of it belongs to this object alone. Editors may lie over each
 * other, each on its own workbench, and none notices the others.
 *
 * An editor is made of it like this:
 *
 *     class PosterBench extends Workbench<Poster> { … }   // says how its documents are changed, and what its tools do
 *     const bench = new PosterBench(poster);              // kept for the life of the screen
 *
 *     <BenchContext value={bench}>                        // bench.ts; everything below finds it by `useBench()`
 *       …the components; while one is selected it tells of its box with `takeBox`, has the `SelectionMarks`
 *         on it, and gives the workbench its `drag`…
 *       <SelectionHandles />                              // delete, more, turn
 *       <UndoRedoBar />
 *       <PanelHost />                                     // the open panel, drawn from the document as it is now
 *     </BenchContext>
 *
 * A document whose components are a list of `ComponentRecord` has all of that already: `ComponentBench`, with
 * `ComponentFrame` around each drawing, which selects, drags and pinches, and `useComponentEdits` for its panel.
 *
 * `takePicture` makes the finished picture (`useHandOver` ahead), `useComingWork` keeps the draft and leads to publishing,
 * `useLeaving` asks about the draft, `bringFonts` brings the fonts that are missing. A view reads what it needs with `useBenchState((state) => …)`.
 *
 * Lengths and positions are the document's own units, angles degrees, clockwise.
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

/** A component's name within its document. */
export type ComponentId = string | number;

export type Side = 'width' | 'height';

interface Step<Document> {
  document: Document;
  /** The component that the step changed; none: the document as a whole. */
  id?: ComponentId;
  /** Quick changes of the same name make one step. */
  quick?: string;
  /** When it began. */
  time: number;
}

export interface Panel {
  /** Gets the document as it is now, each time that it changes. */
  draw: (document: any) => ReactNode;
  /** How many points lower than fully up it stands. */
  offset?: number;
  /** Points of it above a keyboard. */
  keyboardOffset?: number;
}

/** The selected component's box as it is on the canvas now, also while it is moved. */
export interface SelectedBox extends Point, Size {
  id: ComponentId;
  rotate: number;
  isDragging: boolean;
}

export interface Pinched {
  onPinch: (scale: number) => void;
  onPinchEnd: () => void;
}

/** Where fingers, arrows or the turning handle have brought the selected component. It counts until the document changes. */
export interface Movement {
  corner?: Point;
  rotate?: number;
  isDragging?: boolean;
}

export interface BenchState<Document> {
  document: Document;
  /** Oldest first. */
  steps: Step<Document>[];
  /** The place of the step on show. */
  at: number;
  /** Empty: none. */
  selectedId: ComponentId;
  box?: SelectedBox;
  movement?: Movement;
  /** A panel or a tool is open, never both. */
  panel?: Panel;
  /** By its title. */
  tool?: string;
  /** Texts are drawn from then on: their fonts have been looked for. */
  initialized: boolean;
}

/** Quick changes of one value that begin within this time make one step, in milliseconds. */
const quickTime = 3000;

/** A burst of nudges is one step after this rest. */
const nudgeRest = 1500;

/** Words that are being written are kept in the draft so soon, in milliseconds. */
const writingTime = 1000;

/** Texts wait for their fonts no longer than this. */
const fontTime = 300;

/** Who waits longer for a font is told why. */
const longWait = 1000;

export abstract class Workbench<Document extends object = object, More extends object = object> {
  /** `More` is what an editor of its own adds. */
  state: BenchState<Document> & More;
  /** Hears of every lasting change, also of undo and redo: drafts are written then. */
  onChange?: () => void;
  /** What controls still hold back. */
  readonly edits = new PendingEdits();

  /** What is seen of the document, without handles and guides: the finished picture is taken of it. */
  documentView: View | null = null;
  keepView = (view: View | null): void => void (this.documentView = view);
  /** Its texts and shadows that can't be seen yet. */
  readonly drawingsToCome = new Set<string>();
  readonly picturesToCome = new Set<PictureToCome>();
  /** Those that have fewer pixels on the screen than the finished picture shows. */
  readonly shrunkPictures = new Set<ShrunkPicture>();
  /** How two fingers change the selected component. */
  pinched?: Pinched;
  /** How far the canvas stands below its place, in points. */
  readonly slide = new Animated.Value(0);

  private listeners = new Set<() => void>();
  private isInStep = false;
  private keeping?: ReturnType<typeof setTimeout>;
  /** Where a panel begins that a keyboard has raised. */
  private panelTop?: number;
  /** Where the selected component lay before a finger took it. */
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

  // ------------------------------------------------------------ steps

  /**
   * The one way of a lasting change. What was undone before it is forgotten. `quick` names changes of which
   * several within three seconds make one step, such as "size" for a slider that reports as it moves. What changes
   * nothing is no step.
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
    this.set({ document, steps, at, movement: undefined });
    // The selected component itself may have gone.
    const { selectedId } = this.state;
    if (selectedId && !this.has(selectedId)) this.clearSelected();
    this.onChange?.();
  }

  /** Shows what is being written. It is no step yet, but drafts have it soon, however long the writing takes. */
  write(document: Document): void {
    this.set({ document });
    this.keeping ??= setTimeout(() => {
      this.keeping = undefined;
      this.onChange?.();
    }, writingTime);
  }

  /** Takes back what was shown or written since the last step. */
  dropShown = (): void => this.replace(this.state.steps[this.state.at].document, true);

  /** Makes one step of all that is changed inside `change`. */
  asOneStep(id: ComponentId | undefined, change: () => void): void {
    // What the open panel still holds back comes before.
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

  /** Shows another document without a step. Drafts have it when it `isLasting`. */
  replace(document: Document, isLasting = false): void {
    this.set({ document });
    if (isLasting) this.onChange?.();
  }

  /** Changes every step, as if it had been so from the beginning. */
  amend(change: (document: Document) => Document): void {
    const { document, steps, at } = this.state;
    const changed = steps.map((step) => ({ ...step, document: change(step.document) }));
    this.set({ document: document === steps[at].document ? changed[at].document : change(document), steps: changed });
    if (at > 0) this.onChange?.();
  }

  /** What was measured belongs to the step on show. */
  takeMeasure(measured: Partial<Document>): void {
    const steps = [...this.state.steps];
    const shown = steps[this.state.at];
    steps[this.state.at] = { ...shown, document: { ...shown.document, ...measured } };
    const isStep = this.state.document === shown.document;
    this.set({ document: isStep ? steps[this.state.at].document : { ...this.state.document, ...measured }, steps });
  }

  // ------------------------------------------------------------ what each kind of document does in its own way

  /** In the document's own units. */
  abstract size(): Size;
  /** Pixels of the finished picture. */
  pictureSize(): Size {
    return this.size();
  }
  /** Such units in a point of the screen. */
  abstract density(): number;
  abstract has(id: ComponentId): boolean;
  /** What can't be done with a component has no handle. */
  canMove(_id: ComponentId): boolean {
    return true;
  }
  canRemove(_id: ComponentId): boolean {
    return true;
  }
  /** Those that can be dragged by themselves, at the right and lower edge. */
  sidesOf(_id: ComponentId): Side[] {
    return [];
  }
  /** Makes a side so many points longer than it was before the drag. */
  resize(_id: ComponentId, _side: Side, _distance: number, _isFinal: boolean): void {}
  /** Puts a component's upper left corner there, or turns it, in one step. */
  abstract place(id: ComponentId, placement: { corner?: Point; rotate?: number }): void;
  abstract remove(id: ComponentId): void;
  canCopy(_id: ComponentId): boolean {
    return true;
  }
  /** The copy is selected. */
  abstract duplicate(id: ComponentId): void;
  /** Up (1) or down (-1). */
  abstract moveLayer(id: ComponentId, step: 1 | -1): void;
  /** Of all texts; one may come several times. */
  abstract fonts(): FontRecord[];

  // ------------------------------------------------------------ selection

  select(selectedId: ComponentId): void {
    const left = this.state.selectedId;
    if (selectedId === left) return;
    this.set({ selectedId, box: undefined, movement: undefined });
    const document = this.withoutEmptied(left);
    if (document) this.endStep(document, left);
  }

  /** A text without words can't be seen: it goes when it is left. Undefined for all others. */
  protected withoutEmptied(_id: ComponentId): Document | undefined {
    return undefined;
  }

  /** What follows from the last change by itself is undone with it. */
  protected endStep(document: Document, id?: ComponentId): void {
    const { steps, at } = this.state;
    if (document === this.state.document) return;
    if (at === 0 || steps[at].id !== id) return this.record(document, id);
    this.set({ document, steps: [...steps.slice(0, at), { ...steps[at], document }] });
    this.onChange?.();
  }

  /** Closes its panel, too. */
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

  /** The selected component's frame tells of its box. */
  takeBox(box: SelectedBox): void {
    const { box: known, selectedId } = this.state;
    if (box.id !== selectedId) return;
    const isSame = known && (Object.keys(box) as (keyof SelectedBox)[]).every((key) => box[key] === known[key]);
    if (!isSame) this.set({ box });
    // While somebody writes, what is written stays in sight, also when it grows.
    if (this.panelTop !== undefined && !box.isDragging) this.showSelected();
  }

  /** Only the selected component's frame and its handles are drawn again. */
  move(movement: Movement): void {
    const { box } = this.state;
    const { corner, isDragging = false } = movement;
    this.set({ movement, box: box && { ...box, ...corner, isDragging } });
  }

  /** The selected component follows a finger that has come so many points. */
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

  /** By so many units of the document. */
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

  /** Gestures ask for nudges that are still held back first: coming later, those would undo them. */
  settleNudges(): void {
    this.nudges.flush();
  }

  /** Answers how to stop. */
  takePinches(pinched: Pinched): () => void {
    this.pinched = pinched;
    return () => {
      if (this.pinched === pinched) this.pinched = undefined;
    };
  }

  // ------------------------------------------------------------ panels and tools

  openPanel(panel: Panel): void {
    // What an earlier one still holds back comes before what this one changes.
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

  // ------------------------------------------------------------ the canvas on the screen

  /** So much of a component stays on the canvas. */
  leastInSight = (): number => leastInSight * this.density();

  /** In points; 0 where it begins below the navigation bar. */
  canvasTop(): number {
    return 0;
  }

  /** Moves the canvas until an open panel leaves the band free; its lower edge without one. */
  keepInSight(band?: Band): void {
    this.slideTo(slideFor(this.size().height / this.density(), band, undefined, this.canvasTop()));
  }

  /** A keyboard has raised the open panel to this height, in points from the top; undefined: it has gone. */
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

  /** Once no panel covers it. */
  slideBack(): void {
    this.panelTop = undefined;
    this.slideTo(0);
  }

  private slideTo(place: number): void {
    // Between two pixels, the white below the page would show at its edge.
    Animated.timing(this.slide, { toValue: Math.round(place), duration: 200, useNativeDriver: true }).start();
  }

  /** Texts appear with their fonts, or after a moment without those that take longer. */
  async initialize(): Promise<void> {
    await Promise.race([this.bringFonts(), wait(fontTime)]);
    if (!this.state.initialized) this.set({ initialized: true });
  }

  /** Loads fonts. Those that aren't on the phone come by themselves; one that fails to is offered again. */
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
    // Who has left the editor isn't asked.
    if (lost.length > 0 && this.documentView) showFontDownloader(lost);
  }
}
