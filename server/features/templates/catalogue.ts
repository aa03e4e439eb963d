/**
 * The template catalogue. `scripts/templates/make.ts` and `makeMarkup.ts` generate the templates and their preview
 * pictures.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { samplesFolder } from '../../samples/pictures';

export interface DrawnTemplate {
  /** The template's id, which is also the file name of its preview picture. */
  id: number;
  name: string;
  /** The template's category, followed by other search terms. */
  tags: string[];
  width: number;
  height: number;
  /** A document of the photo editor, or of the markup editor if it has a field `html`. */
  content: object;
}

const read = (file: string): DrawnTemplate[] =>
  JSON.parse(readFileSync(join(samplesFolder, 'templates', file), 'utf8'));
const documents = read('templates.json');
const all = [...read('markup.json'), ...documents];
const byId = new Map(all.map((template) => [template.id, template]));

/** The templates of each category. The categories are in the order of `templates.json`. */
export const sections = new Map<string, DrawnTemplate[]>();
for (const { tags } of documents) sections.set(tags[0], []);
for (const template of all) sections.set(template.tags[0], [...(sections.get(template.tags[0]) ?? []), template]);

export const templateOf = (id: number) => byId.get(id);

const searched = all.map((template) => ({
  template,
  words: [template.name, ...template.tags].join(' ').toLowerCase(),
}));

/** Returns the templates that match all search terms. An empty string matches all templates. */
export function findTemplates(wanted: string): DrawnTemplate[] {
  const section = sections.get(wanted) ?? [];
  const words = wanted.toLowerCase().split(/\s+/);
  const found = searched.filter((entry) => words.every((word) => entry.words.includes(word)));
  // The templates of the category come first, followed by others that match its name.
  const exact = new Set([...section, ...found.map(({ template }) => template)]);
  if (exact.size > 0) return [...exact];
  // Users often type more than the tag itself, such as "中国风" or "中秋节", so search for tags inside the input.
  const isMeant = (tag: string) => tag.length > 1 && wanted.includes(tag);
  return all.filter(({ tags }) => tags.some(isMeant));
}
