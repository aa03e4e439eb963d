/** The templates that people choose from. `scripts/templates/make.ts` and `makeMarkup.ts` make them and their pictures. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { samplesFolder } from '../../samples/pictures';

export interface DrawnTemplate {
  /** Its picture has it for a name. */
  id: number;
  name: string;
  /** The section that it stands in, and all else that it is found by. */
  tags: string[];
  width: number;
  height: number;
  /** A document of the photo editor. One with `html` is a template of the markup editor. */
  content: object;
}

const read = (file: string): DrawnTemplate[] =>
  JSON.parse(readFileSync(join(samplesFolder, 'templates', file), 'utf8'));
const documents = read('templates.json');
const all = [...read('markup.json'), ...documents];
const byId = new Map(all.map((template) => [template.id, template]));

/** Those of each section, in the order in which the sections stand. */
export const sections = new Map<string, DrawnTemplate[]>();
for (const { tags } of documents) sections.set(tags[0], []);
for (const template of all) sections.set(template.tags[0], [...(sections.get(template.tags[0]) ?? []), template]);

export const templateOf = (id: number) => byId.get(id);

const searched = all.map((template) => ({
  template,
  words: [template.name, ...template.tags].join(' ').toLowerCase(),
}));

/** Those in which every word is found; all of them for no word. */
export function findTemplates(wanted: string): DrawnTemplate[] {
  const section = sections.get(wanted) ?? [];
  const words = wanted.toLowerCase().split(/\s+/);
  const found = searched.filter((entry) => words.every((word) => entry.words.includes(word)));
  // A section goes on with what others have that suits it.
  const exact = new Set([...section, ...found.map(({ template }) => template)]);
  if (exact.size > 0) return [...exact];
  // People write more than a tag has: "中国风", "中秋节".
  const isMeant = (tag: string) => tag.length > 1 && wanted.includes(tag);
  return all.filter(({ tags }) => tags.some(isMeant));
}
