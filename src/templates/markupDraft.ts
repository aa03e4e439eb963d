/** The working draft of the markup template editor: its template with everything that the user changed. */
import { deepCopy } from './plainRecords';
import type {
  ComponentDefinition,
  ComponentSnapshot,
  LegacyDraft,
  TemplateBody,
  TemplatePicture,
  WatermarkData,
} from './records';

export interface PlacedComponent {
  name: string;
  getComponentData(): ComponentSnapshot | undefined;
}

/** What is read of the editor's canvas. */
export interface DraftCanvas {
  template?: TemplateBody;
  /** Entries of components that went away are empty. */
  childComponents?: Record<string, PlacedComponent | null | undefined>;
  elements: ComponentDefinition[];
  predefinedElements?: ComponentDefinition[];
}

/** What the editors know beside the canvas. */
export interface DraftContext {
  picture?: TemplatePicture | null;
  sentence?: { content?: string; author?: string; source?: string; country?: string } | null;
  templateCanvas?: { adjustWidth?: number; adjustHeight?: number; backgroundColor?: string } | null;
}

type Snapshots = Record<string, ComponentSnapshot>;

export function markupDraft(canvas: DraftCanvas, context: DraftContext): LegacyDraft | undefined {
  if (!canvas.template || !canvas.childComponents) return undefined;
  const snapshots: Snapshots = {};
  for (const component of Object.values(canvas.childComponents)) {
    const snapshot = component?.getComponentData();
    if (component && snapshot) snapshots[component.name] = snapshot;
  }

  const template = deepCopy(canvas.template);
  for (const [name, definition] of Object.entries(template.components ?? {})) {
    const snapshot = snapshots[name];
    if (!snapshot) continue;
    foldPlace(definition, snapshot);
    definition.subComponentData = snapshot.subComponentData;
    foldData(definition, snapshot);
  }
  addContext(template, context);
  template.watermarkData = watermarkOf(snapshots);
  saveDraftFilterRemove(template, snapshots);
  template.ignoreDefaultSentence = true;

  const kept = (elements: ComponentDefinition[] = []) => keptElements(elements, snapshots);
  return { template, elements: kept(canvas.elements), predefinedElements: kept(canvas.predefinedElements) };
}

function foldPlace(definition: ComponentDefinition, { position, rotateDeg, componentScale }: ComponentSnapshot) {
  Object.assign(definition, { position, rotateDeg, componentScale });
}

/**
 * A font that was chosen is applied when the draft is opened, in place of the one from an earlier draft.
 * Everything else, and a font without a file, is the new default.
 */
function foldData(definition: ComponentDefinition, snapshot: ComponentSnapshot) {
  for (const [key, field] of Object.entries(definition.data ?? {})) {
    const value = snapshot[key];
    if (value === undefined) continue;
    const isChosenFont = key === 'font' && value instanceof Object;
    if (isChosenFont) field.applyFont = value;
    if (!isChosenFont || !value.file) field.default = value;
  }
}

/** The canvas reads the places back from its own elements, so these are no copies. */
function keptElements(elements: ComponentDefinition[], snapshots: Snapshots): ComponentDefinition[] {
  const shown = elements.filter(({ name = '' }) => !snapshots[name]?.hidden);
  for (const element of shown) {
    const snapshot = snapshots[element.name ?? ''];
    if (snapshot) {
      foldData(element, snapshot);
      foldPlace(element, snapshot);
    }
    element.ignoreDefaultColor = true;
  }
  return shown;
}

function watermarkOf(snapshots: Snapshots): WatermarkData | undefined {
  const name = Object.keys(snapshots).find((each) => /^(preset-w|W)atermark/.test(each));
  if (!name || snapshots[name].hidden) return undefined;
  const { size, color, position, rotateDeg, componentScale, font, opacity } = snapshots[name];
  return { size, color, position, rotateDeg, componentScale, font, opacity };
}

function addContext(template: TemplateBody, { picture, sentence, templateCanvas }: DraftContext) {
  if (picture?.uri) {
    const { uri, width, height } = picture;
    template.defaultImage = { uri, width, height };
  }
  if (sentence) {
    const { content, author, source, country } = sentence;
    template.sentence = { content, author, source, country };
  }
  if (templateCanvas) {
    template.adjustWidth = templateCanvas.adjustWidth ?? 0;
    template.adjustHeight = templateCanvas.adjustHeight ?? 0;
    template.canvasBackground = templateCanvas.backgroundColor;
  }
}

/** Takes hidden components out of a template, together with their places in its layout. */
export function saveDraftFilterRemove(template: TemplateBody, snapshots: Snapshots): void {
  for (const [name, { hidden }] of Object.entries(snapshots)) {
    if (!hidden) continue;
    if (template.html) template.html = withoutComponent(template.html, name);
    delete template.components?.[name];
  }
}

/** Cuts the innermost block around the component; from a block that it shares, the component alone. */
function withoutComponent(html: string, name: string): string {
  const tags = [...html.matchAll(/<(\/?)(div|component)\b[^>]*>(?:\s*<\/component>)?/g)].map((match) => ({
    text: match[0],
    start: match.index,
    end: match.index + match[0].length,
    /** How many blocks it opens. */
    depth: match[2] === 'component' ? 0 : match[1] ? -1 : 1,
  }));
  const at = tags.findIndex(({ text }) => text.includes(`name="${name}"`) || text.includes(`name='${name}'`));
  if (at < 0) return html;

  const component = tags[at];
  const open = tags.slice(0, at).findLast(closesTheCount());
  const close = tags.slice(at + 1).find(closesTheCount(-1));
  const cut = (start: number, end: number) => html.slice(0, start) + html.slice(end);
  if (!open || !close) return cut(component.start, component.end);

  const beside = html.slice(open.end, component.start) + html.slice(component.end, close.start);
  const isShared = /<component\b|\{elements\}/.test(beside);
  return isShared ? cut(component.start, component.end) : cut(open.start, close.end);
}

/** Finds the tag of the block around: the first one whose partner lies on the other side. */
function closesTheCount(direction: 1 | -1 = 1) {
  let open = 0;
  return ({ depth }: { depth: number }) => (open += depth * direction) === 1;
}
