/** The texts within a component's drawing (`text` tags). The user can select and change each of them separately. */
import type { ComponentDefinition, DataField, EditorField } from '@/api/catalogue';
import { ElementRegistry } from '@/templates/elements/ElementRegistry';
import { findElements, type MarkupElement, type MarkupNode, textOf } from '@/templates/markup/tree';

import type { PlacedComponent, Values } from './document';
import { placedComponent } from './elements';

export const textName = (component: string, { attributes }: MarkupElement) =>
  [component, 'Text', attributes.name].filter(Boolean).join('-');

/**
 * Numbers the texts of a drawing that have the same name or none. Otherwise, what the user types into one of them would
 * appear in the others, too.
 */
export function withTextsApart(nodes: MarkupNode[]): MarkupNode[] {
  const names = findElements(nodes, 'text').map(({ attributes }) => attributes.name ?? '');
  if (new Set(names).size === names.length) return nodes;
  const taken = new Set<string>();
  const nameOf = (name: string) => {
    let own = name;
    for (let number = 2; taken.has(own) || (own !== name && names.includes(own)); number++)
      own = [name, number].filter(Boolean).join('-');
    taken.add(own);
    return own;
  };
  const numbered = (node: MarkupNode): MarkupNode => {
    if (typeof node === 'string') return node;
    const { name = '' } = node.attributes;
    const attributes = node.tag === 'text' ? { ...node.attributes, name: nameOf(name) } : node.attributes;
    return { ...node, attributes, children: node.children.map(numbered) };
  };
  return nodes.map(numbered);
}

/** The attribute of a `text` tag from which each data entry gets its initial value. */
const attributeOf: Record<string, string> = {
  size: 'font-size',
  color: 'color',
  lineHeight: 'line-height',
  letterSpacing: 'letter-spacing',
  backgroundColor: 'background-color',
  borderWidth: 'border-width',
  borderColor: 'border-color',
  font: 'font',
  width: 'width',
  height: 'height',
};

const box = (padding: string, more: string) =>
  `padding:${padding};background-color:{backgroundColor};border-width:{borderWidth};border-color:{borderColor};border-radius:{borderRadius};${more}`;

const letters = 'font-size:{size};font-family:{font};color:{color}';

const markupOf = (padding: string, isVertical: boolean, align = 'flex-start') =>
  isVertical
    ? `<touchable><div style="${box(padding, `height:{height};justify-content:${align}`)}">
        <vertical direction="{align}" font-style="line-height:{compute({lineHeight}/2)};line-height-scale:{compute(1.2+{letterSpacing}/{size})};${letters}">{text}</vertical>
      </div></touchable>`
    : `<touchable><div style="${box('0', 'width:{width}')}">
        <span style="padding:${padding};text-align:{align};${letters};line-height:{compute({size}+{lineHeight})};letter-spacing:{letterSpacing}">{text}</span>
      </div></touchable>`;

/**
 * Returns the values that a draft contains for a text. If another version of the app copied the component, they are
 * stored under the name of the original text.
 */
export function keptText({ subComponentData = [] }: ComponentDefinition, name: string): Values {
  const own = subComponentData.find(({ component }) => component === name);
  return (own ?? subComponentData.find(({ forcePredefine }) => forcePredefine))?.data ?? {};
}

function definitionOf(parent: ComponentDefinition, name: string, tag: MarkupElement): ComponentDefinition {
  const { attributes, children } = tag;
  const align = attributes['vertical-align'];
  const isVertical = align !== undefined;
  const kind = isVertical ? ElementRegistry.VerticalText! : ElementRegistry.Text!;
  const kept = keptText(parent, name);
  const written: Values = { align: align ?? attributes.align, text: textOf(children).trim() };

  const data: Record<string, DataField> = {};
  for (const [key, field] of Object.entries({
    width: { type: 'int' } as DataField,
    height: { type: 'int' } as DataField,
    ...kind.data,
  })) {
    const given = kept[key] ?? attributes[attributeOf[key]] ?? written[key];
    const isSize = key === 'width' || key === 'height';
    // A text without a width or height is as large as its characters.
    if (isSize && given === undefined) continue;
    const isNumber = field.type === 'int' || field.type === 'size';
    const value = isNumber ? parseFloat(String(given)) : given;
    // A text that the user has deleted stays empty, and braces that the user has typed aren't placeholders.
    const isWritten = key === 'text' && typeof kept.text === 'string';
    if (key === 'font' && kept.font) data.font = { ...field, applyFont: kept.font };
    else if (isWritten) data.text = { ...field, default: kept.text, isOwn: true };
    else data[key] = { ...field, default: value || value === 0 ? value : field.default };
  }
  const maxLength = parseInt(attributes['max-length']);
  if (maxLength) data.text = { ...data.text, maxLength };

  const without = (attributes['disable-fields'] ?? '').split(',').map((field) => field.trim());
  const isOffered = ({ name: field }: EditorField) => !without.includes(field) && field in data;
  return {
    ...kind,
    name,
    data,
    defaultFont: parent.defaultFont,
    fields: kind.fields?.filter(isOffered),
    html: markupOf(attributes.padding || '0', isVertical, attributes.align),
  };
}

/** Returns a text as a component of its own, which is drawn within its parent component and moves with it. */
export function textComponent(parent: PlacedComponent, tag: MarkupElement): PlacedComponent {
  const name = textName(parent.name, tag);
  const placed = placedComponent(definitionOf(parent.definition, name, tag), { name });
  return {
    ...placed,
    values: { ...placed.values, ...parent.texts?.[name] },
  };
}
