/**
 * The workbench of the markup editor. Panels, handles and components change the document only through its methods:
 *
 *     const bench = useMarkupBench();
 *     const fields = useFields();                    // the controls of the selection, with their current values
 *     bench.setValues({ color: '#c04633' });
 */
import { useMemo } from 'react';

import type { ComponentDefinition, EditorField, TemplateBody } from '@/api/catalogue';
import type { FontRecord } from '@/api/fonts';
import type { Shades } from '@/platform/pictureShades.types';
import { Fonts } from '@/services/Fonts';
import { toast } from '@/services/tools/feedback';
import { findElements } from '@/templates/markup/tree';
import { addressOnWeb } from '@/templates/pictures';
import { isSame } from '@/templates/plainRecords';

import type { Size } from '../component';
import { around } from '../layout/boxGeometry';
import type { Point } from '../layout/rotation';
import { useBench, useStateOf } from '../workbench/bench';
import { showTips } from '../workbench/showTips';
import { shadesOf } from '../workbench/takePicture';
import { type BenchState, type ComponentId, type Panel, type Side, Workbench } from '../workbench/Workbench';
import {
  canvasName,
  type PlacedComponent,
  type Selection,
  type Values,
  type MarkupDocument,
  type MarkupPicture,
} from './document';
import * as edits from './edits';
import { drawnScale } from './elements';
import { showsNothing, withoutUnwritten } from './hints';
import { moveLayer } from './layers';
import type { Moment } from './moment';
import type { MenuKey } from './panels/menu';
import { canvasMargin, isWhole, shownSize, type ShownSize, toolsHeightWithPage } from './size';
import { canStay, isPlaced, moveOf, type Outcome, type Sizing, startSizing, wordsIn } from './sizing';
import { textName } from './texts';
import { expandComponent, fieldsOf, fontsIn, selectedComponent, valuesOf } from './values';

type Measure = () => (Point & Size) | undefined;

interface More {
  moment: Moment;
  /** The name of the selected text, if only a text within the selected component's drawing is selected. */
  selectedText?: string;
  /** The page of the component's menu that is open. */
  page?: MenuKey;
  /**
   * Whether components show hints for content that is still missing. They are hidden while the finished picture is
   * captured.
   */
  hasHints: boolean;
}

export type MarkupState = BenchState<MarkupDocument> & More;

/**
 * Pixels of the finished picture per unit of the view box, whatever the pixel density of the screen. The finished
 * picture then has the resolution of its photo.
 */
export const pixelsOfUnit = 3;

export class MarkupBench extends Workbench<MarkupDocument, More> {
  /** The positions on the page that the layout gives to the components, before the user's offset is added. */
  readonly homes = new Map<ComponentId, Point>();
  /** The parts of the page that the components took up when they were last measured. */
  readonly seen = new Map<ComponentId, Point & Size>();

  constructor(document: MarkupDocument, moment: Moment) {
    super(document, { moment, hasHints: true });
  }

  /** Registers the listener for changes of the document. Returns a function that removes it. */
  whenChanged(listener: () => void): () => void {
    this.onChange = listener;
    return () => (this.onChange = undefined);
  }

  showHints = (hasHints: boolean): void => this.set({ hasHints });

  setMoment = (change: Partial<Moment>): void => this.set({ moment: { ...this.state.moment, ...change } });

  // ------------------------------------------------------------ selection

  override select(selectedId: ComponentId, selectedText?: string): void {
    const isOther = selectedId !== this.state.selectedId || selectedText !== this.state.selectedText;
    super.select(selectedId);
    if (!isOther) return;
    this.sizing = undefined;
    this.set({ selectedText, page: undefined });
  }

  openPage = (page?: MenuKey): void => this.set({ page });

  selection(): Selection | undefined {
    const { selectedId, selectedText: text } = this.state;
    return selectedId ? { name: String(selectedId), text } : undefined;
  }

  has = (id: ComponentId): boolean => id === canvasName || Object.hasOwn(this.state.document.components, id);

  /** The current values of the selected component's data entries. */
  shownValues(): Values {
    const selection = this.selection();
    const component = selection && selectedComponent(selection, this.state);
    return component ? valuesOf(component, this.state.document, this.state.moment) : {};
  }

  protected override withoutEmptied(id: ComponentId): MarkupDocument | undefined {
    const component = this.state.document.components[id];
    if (!component || !this.canRemove(id) || !Object.values(component.values).includes('')) return undefined;
    return showsNothing(expandComponent(component, this.state))
      ? edits.removeComponent(this.state.document, String(id))
      : undefined;
  }

  removeUnwritten(): void {
    const document = withoutUnwritten(this.state);
    if (document !== this.state.document) this.record(document);
  }

  override canMove(id: ComponentId): boolean {
    return this.state.document.components[id]?.tag.draggable !== 'false';
  }

  override canRemove(id: ComponentId): boolean {
    return this.state.document.components[id]?.tag.removable !== 'false';
  }

  override sidesOf(id: ComponentId) {
    const component = this.state.document.components[id];
    return component ? edits.sidesOf(component) : [];
  }

  // ------------------------------------------------------------ components

  /** Changes data entries of the selected component. Quick changes of the same data entry form one undo step. */
  setValues = (values: Values, isFinal = true, selection = this.selection()): void => {
    if (!selection) return;
    this.setValuesOf(selection, { ...this.linesIn(selection, values.size), ...values }, isFinal);
    const { data = {} } = this.state.document.components[selection.name]?.definition ?? {};
    if (isFinal && Object.keys(values).some((name) => data[name]?.hideMenuOnUpdate)) this.clearSelected();
  };

  /** Sets the font of the data entry `name`. Some controls don't name an existing data entry; these change `font`. */
  setFont(name: string, font: FontRecord): void {
    const selection = this.selection();
    const component = selection && selectedComponent(selection, this.state);
    if (!component) return;
    this.setValues({ [component.definition.data?.[name] ? name : 'font']: font });
  }

  /** The last change of each component's size, and of each text within a drawing, by their names. */
  private readonly sizings = new Map<string, Sizing>();
  /** The last change of the selected component's size. */
  private sizing?: Sizing;
  /** What sliders have done to the elements, by the elements' offsets. */
  private readonly outcomes = new WeakMap<Point, Outcome>();

  /** Returns what the next size of a component is calculated from. */
  private sizingOf(selection: Selection, isPinch = false): Sizing | undefined {
    const { steps, at, moment } = this.state;
    // Starts from the last undo step, because what a moving slider or a pinch shows is only a preview.
    const { document } = steps[at];
    const isPreview = this.state.document !== document;
    const { name, text = name } = selection;
    const before = document.components[name];
    const measured = this.state.box?.id === name ? this.state.box : undefined;
    const last = this.sizings.get(text);
    if (last?.before === before && last?.isPinch === isPinch && (isPreview || last.measured === measured)) return last;
    const part = selectedComponent(selection, { document, moment });
    if (!part) return undefined;
    const isFree = !selection.text && !isPreview && canStay(document, before, isPinch);
    const isInColumn = !isPinch && !isPlaced(document, name);
    const known = { measured, seen: this.seen.get(name) ?? measured, outcome: this.outcomes.get(before.offset) };
    const start = { before, part, shown: valuesOf(part, document, moment), ...known, isFree, isInColumn, isPinch };
    const sizing = startSizing(start, this.size(), last);
    this.sizings.set(text, sizing);
    return sizing;
  }

  /**
   * Applies the value of a slider. If `isSize` is true, the component stays in place: texts keep the side that they are
   * aligned to, and everything else keeps its centre.
   */
  setNumber(selection: Selection, values: Values, isFinal: boolean, isSize = true): void {
    this.settleNudges();
    this.sizing = isSize ? this.sizingOf(selection) : undefined;
    this.setValues(values, isFinal, selection);
    if (this.sizing) this.sizing.after = this.state.document.components[selection.name];
    // The draft contains the preview, in case the app crashes before the slider is released.
    if (!isFinal) this.onChange?.();
  }

  /**
   * Moves a component back into place after its size has changed. `measure` returns its current position and size, and
   * `measureSeen` the part of the page that it takes up.
   */
  keepPlace({ name }: PlacedComponent, measure: Measure, measureSeen?: Measure): void {
    const { sizing } = this;
    const component = this.state.document.components[name];
    if (!sizing?.pivot || !sizing.box || sizing.after !== component) return;
    const measured = measure();
    // In browsers, views of a screen that is covered by another screen have no size.
    if (!measured?.width) return;
    const known = { measured, seen: measureSeen?.(), outcome: this.outcomes.get(component.offset) };
    const changed = moveOf(sizing, component, known, this.size());
    if (!changed) return;
    const { move, outcome } = changed;
    const offset = { x: component.offset.x + move.x, y: component.offset.y + move.y };
    if (outcome) this.outcomes.set(offset, outcome);
    if (this.centres.has(component.offset)) this.centres.add(offset);
    // If the slider was released before the new size was rendered, the move belongs to the same undo step.
    this.amend(
      (document) =>
        document.components[name] === component ? edits.changeComponent(document, name, { offset }) : document,
      this.state.at,
    );
    sizing.after = this.state.document.components[name];
  }

  /** Returns the lengths that must change together with a text's font size, so that the text keeps its line breaks. */
  private linesIn(selection: Selection, size?: number): Values {
    const sizing = size ? this.sizingOf(selection) : undefined;
    return sizing?.part.definition.data?.letterSpacing ? wordsIn(sizing, size!) : {};
  }

  /**
   * Changes data entries of a component. While a control is being dragged, `isFinal` is false: the values are shown,
   * but not yet recorded as an undo step.
   */
  setValuesOf = ({ name, text }: Selection, values: Values, isFinal = true): void => {
    const changed = this.withValues({ name, text }, values);
    if (isFinal) this.record(changed, name, [text, ...Object.keys(values)].join(' '));
    else this.replace(changed);
  };

  /** Shows text while the user is typing. `values` contains everything that differs from the last undo step. */
  writeValues = (selection: Selection, values: Values): void =>
    this.write(this.withValues(selection, values, this.lastStep()));

  /**
   * Returns the document of the last undo step, on a page that is as long as now. The length isn't measured again until
   * it changes.
   */
  private lastStep(): { document: MarkupDocument } {
    const { document, steps, at } = this.state;
    return { document: { ...steps[at].document, template: document.template } };
  }

  private withValues(
    { name, text }: Selection,
    values: Values,
    { document }: { document: MarkupDocument } = this.state,
  ): MarkupDocument {
    return text ? edits.changeText(document, name, text, values) : edits.changeValues(document, name, values);
  }

  /**
   * Sets a traditional Chinese colour, the one at `index` in their list. Badges that show the colour's name
   * change with it.
   */
  setNamedColor(field: string, color: string, index: number): void {
    const badge = addressOnWeb(`color-badge-${index}`);
    this.asOneStep(this.state.selectedId, () => {
      this.setValues({ [field]: color });
      for (const { name, definition } of Object.values(this.state.document.components)) {
        if (definition.type === 'chineseStyleBadge') this.setValuesOf({ name }, { chineseStyleBadgeImage: badge });
      }
    });
  }

  change(id: ComponentId, change: Parameters<typeof edits.changeComponent>[2], quick?: string): void {
    if (this.has(id)) this.record(edits.changeComponent(this.state.document, String(id), change), id, quick);
  }

  /**
   * Shows the result of a pinch. `component` is the component before the pinch, `factor` is how many times larger it
   * becomes.
   */
  grow(component: PlacedComponent, factor: number): void {
    const { name } = component;
    const sizing = this.sizingOf({ name }, true);
    if (!sizing) return;
    const grown = edits.grown(component, factor, sizing.shown, (size) => wordsIn(sizing, size));
    this.sizing = sizing;
    this.replace(edits.changeComponent(this.state.document, name, grown));
    sizing.after = this.state.document.components[name];
  }

  /** Records what a gesture has previewed as an undo step. */
  keepShown = (id: ComponentId): void => this.record(this.state.document, id);

  place(id: ComponentId, { corner, rotate }: { corner?: Point; rotate?: number }): void {
    const home = this.homes.get(id) ?? { x: 0, y: 0 };
    this.change(id, {
      ...(corner && { offset: { x: corner.x - home.x, y: corner.y - home.y } }),
      ...(rotate !== undefined && { angle: rotate }),
    });
  }

  override resize(id: ComponentId, side: Side, distance: number, isFinal: boolean): void {
    this.settleNudges();
    // The calculation starts from the last undo step, because what a drag shows is only a preview until it ends.
    const { document } = this.lastStep();
    const component = document.components[id];
    const resized = edits.resized(document, component.name, side, (distance * this.density()) / drawnScale(component));
    if (isFinal) this.record(resized, id);
    else this.replace(resized);
  }

  remove(id: ComponentId): void {
    if (this.has(id)) this.record(edits.removeComponent(this.state.document, String(id)), id);
  }

  moveLayer(id: ComponentId, step: 1 | -1): void {
    const moved = moveLayer(this.state.document, String(id), step);
    if (moved) this.record(moved, id);
    else toast(step > 0 ? '该组件已经在最上层了' : '该组件已经在最底层了');
  }

  override canCopy(id: ComponentId): boolean {
    return this.state.document.components[id]?.definition.reusable !== false;
  }

  duplicate(id: ComponentId): void {
    // Applies text that is still being typed, so that the copy contains it.
    this.edits.flush();
    this.clearSelected();
    this.take(edits.duplicateComponent(this.state.document, String(id), this.homes.get(id)), true);
  }

  /** The brightness of the page, as a grid of values. */
  private shades?: Shades;

  /**
   * Measures the brightness of the page when the user starts to look for a new element, so that the element gets a
   * colour that contrasts with the page. If this fails, the element gets the default colour of the template.
   */
  lookAtPage = async (): Promise<void> => {
    this.shades = undefined;
    this.shades = await shadesOf(this).catch(() => undefined);
  };

  addElement = (element: ComponentDefinition, isSelected = true): void => {
    void showTips('element', element);
    this.take(edits.addElement(this.state.document, element, this.shades), isSelected);
  };

  private take(document: MarkupDocument, isSelected: boolean): void {
    if (document === this.state.document) return;
    const added = Object.values(document.components).at(-1)!;
    this.record(document, added.name);
    if (isSelected) {
      const [text] = findElements(expandComponent(added, this.state), 'text');
      this.select(added.name, text && textName(added.name, text));
    }
    void this.bringFonts();
  }

  fonts(): FontRecord[] {
    const named = Object.values(this.state.document.components).flatMap(fontsIn);
    return named.flatMap((font) => (font ? Fonts.getFont<FontRecord>(font) : []));
  }

  // ------------------------------------------------------------ the page

  setPicture = (picture: MarkupPicture): void => this.record(edits.changePicture(this.state.document, picture));

  setTemplate = (template: TemplateBody): void => {
    this.clearSelected();
    this.homes.clear();
    this.record(edits.changeTemplate(this.state.document, template));
    void showTips('template', template);
    void this.bringFonts();
  };

  /** Sets the length of the page's side that depends on its contents (`autoresize`), as measured after the layout. */
  takeLength(length: number): void {
    const { template } = this.state.document;
    const side = template.autoresize;
    if (!side || !length || template.viewbox?.[side] === length) return;
    const measured = { template: { ...template, viewbox: { ...template.viewbox!, [side]: length } } };
    const { document, steps, at } = this.state;
    // The length of a preview doesn't belong to the last undo step.
    if (document === steps[at].document) this.takeMeasure(measured);
    else this.replace({ ...document, ...measured });
  }

  /** The offsets that were calculated by `centre`, and not chosen by the user. */
  private centres = new WeakSet<Point>();

  /** Centres a component in the container whose size its tag contains, unless the user has moved the component. */
  centre({ name, tag, offset }: PlacedComponent, { width, height }: Size): void {
    const [wide, high] = [Number(tag['container-width']), Number(tag['container-height'])];
    const isMoved = (offset.x !== 0 || offset.y !== 0) && !this.centres.has(offset);
    if (tag.align !== 'center' || !this.canMove(name) || !wide || !high || isMoved) return;
    const middle = { x: (wide - width) / 2, y: (high - height) / 2 };
    if (isSame(middle, offset)) return;
    this.centres.add(middle);
    this.amend((document) =>
      document.components[name]?.offset === offset
        ? edits.changeComponent(document, name, { offset: middle })
        : document,
    );
  }

  /** Returns how far a box has to move to lie completely on the page, or undefined if it does already. */
  beyondPage(box: Point & Size): Point | undefined {
    const { x, y } = around({ x: box.x + box.width / 2, y: box.y + box.height / 2 }, box, this.size());
    const inward = { x: x - box.x, y: y - box.y };
    return Math.hypot(inward.x, inward.y) < 0.5 ? undefined : inward;
  }

  /**
   * Moves a component back onto the page after a new photo has changed the page's proportions. Belongs to the same undo
   * step as the new photo.
   */
  moveWithPage({ name, offset }: PlacedComponent, { x, y }: Point): void {
    // After an undo, nothing is moved: components return to their exact positions, even beyond the edge of the page.
    if (this.state.at < this.state.steps.length - 1) return;
    const moved = { offset: { x: offset.x + x, y: offset.y + y } };
    this.amend((document) =>
      document.components[name]?.offset === offset ? edits.changeComponent(document, name, moved) : document,
    );
  }

  private toolsHeight = () => this.state.page && toolsHeightWithPage;

  /** The size of the canvas on the screen, or undefined until the page has been measured. */
  shownSize(): ShownSize | undefined {
    const { viewbox } = this.state.document.template;
    return isWhole(viewbox) ? shownSize(viewbox, this.toolsHeight()) : undefined;
  }

  /** The space above the canvas, which is centred vertically between the title bar and the tools. */
  override canvasTop(): number {
    return canvasMargin(this.shownSize(), this.toolsHeight());
  }

  /** Opens a panel, and moves the canvas so that the panel doesn't cover the selected component. */
  override openPanel(panel: Panel): void {
    super.openPanel(panel);
    this.showSelected();
  }

  size = () => ({ width: 0, height: 0, ...this.state.document.template.viewbox });

  override pictureSize() {
    const { width, height } = this.size();
    return { width: width * pixelsOfUnit, height: height * pixelsOfUnit };
  }

  density = (): number => 1 / (this.shownSize()?.scale ?? 1);
}

export const useMarkupBench = () => useBench<MarkupBench>();

/** Returns a value from the workbench's state, and re-renders the view when that value changes. */
export const useMarkupState = <Value>(read: (state: MarkupState) => Value): Value =>
  useStateOf(useMarkupBench(), (state) => read(state as MarkupState));

/** Returns the controls of the selected component, each with its current value as `default`. */
export function useFields(): EditorField[] {
  const document = useMarkupState((state) => state.document);
  const moment = useMarkupState((state) => state.moment);
  const name = useMarkupState((state) => state.selectedId);
  const text = useMarkupState((state) => state.selectedText);
  return useMemo(
    () => (name ? fieldsOf({ name: String(name), text }, { document, moment }) : []),
    [document, moment, name, text],
  );
}
