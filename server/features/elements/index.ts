/** The elements that users can add in the editors, by category and by search terms. */
import { join } from 'node:path';

import type { ElementRecord } from '@/api/catalogue';

import { type Call, type Feature, on } from '../../contracts';
import { smallerCopy } from '../../copies';
import { api } from '../../endpoints';
import { ids, text, whole } from '../../input';
import { servePictures } from '../../pictures';
import { findVariants } from '../../search';
import { type AppKind, appKinds, previewOf } from './appKinds';
import { kinds } from './kinds';
import { letterings, letteringTag } from './letterings';
import { type Element, folder, stickers } from './stickers';

/** The table `elements` was never used, because the elements are stored in files. The second migration removes it. */
const tables = [
  `CREATE TABLE IF NOT EXISTS elements (
    id INTEGER PRIMARY KEY,
    category TEXT NOT NULL,
    -- The component's definition, as JSON.
    content TEXT NOT NULL
  );
  CREATE INDEX IF NOT EXISTS elementsByCategory ON elements (category);`,
  'DROP TABLE elements',
];

/**
 * The categories of elements, in the order of the tabs. English signatures are missing here, because the editor has a
 * separate panel for them.
 */
// prettier-ignore
const categories = [
  '祝福', '心情', '组件工具', '日期', '印章', '节气', '花卉', '表情', '动物', '美食', '旅行', '天气', '标注', '相框', '胶带', '笔触',
  '祥纹', '光影',
];
const labels: Record<string, string> = { 组件工具: '工具' };
const labelOf = (category: string) => labels[category] ?? category;

const all = [...kinds, ...stickers];
const byCategory = new Map<string, Element[]>();
for (const element of all) byCategory.set(element.category, [...(byCategory.get(element.category) ?? []), element]);
const searched = all.map((element) => ({
  element,
  words: `${element.name} ${element.category} ${element.words}`.toLowerCase(),
}));

/** Returns the elements that match all search terms. Those with the first term in their name come first. */
function search(wanted: string): Element[] {
  const words = wanted.toLowerCase().split(/\s+/);
  const found = searched.filter((entry) => words.every((word) => entry.words.includes(word)));
  const isNamed = ({ element }: (typeof found)[number]) => element.name.toLowerCase().includes(words[0]);
  return [...found.filter(isNamed), ...found.filter((entry) => !isNamed(entry))].map(({ element }) => element);
}

/** The categories of the markup editor: the app's own component types, and all stickers. */
const markupCategories: Record<string, (AppKind | Element)[]> = {
  ...appKinds,
  ...Object.fromEntries(
    categories.filter((name) => !['组件工具', '日期'].includes(name)).map((name) => [name, byCategory.get(name)!]),
  ),
};
const inMarkup = new Map(
  Object.values(markupCategories)
    .flat()
    .map((element) => [element.id, element]),
);

/** The page size with which the app loads a category. */
const perPage = 12;

const show =
  ({ address }: Call) =>
  ({ id, name, picture, preview, width, height, tint, fields = [] }: Element): ElementRecord => {
    const source = picture.startsWith('/') ? address(picture) : picture;
    return {
      id,
      name,
      imageThumb: smallerCopy(address(`/stickers/${preview}`), 200),
      content: {
        name,
        viewbox: { width, height },
        data: tint ? { tintColor: { default: '#ffffff', type: 'color' } } : {},
        fields: tint ? [{ type: 'color', name: 'tintColor', subject: '颜色', opacity: 255 }, ...fields] : fields,
        html: `<touchable><img src="${source}" width="${width}" height="${height}" resize-mode="contain"${tint ? ' tint-color="{tintColor}"' : ''} pan-zoom="false"></touchable>`,
      },
    };
  };

function showInMarkup(call: Call) {
  const showPicture = show(call);
  return (element: AppKind | Element): ElementRecord => {
    if ('picture' in element) {
      const shown = showPicture(element);
      return { ...shown, content: { ...shown.content, preview: shown.imageThumb } };
    }
    const { id, title, name, type } = element;
    const preview = previewOf(element);
    return { id, name: title, content: { name, type, preview: preview && call.address(preview) } };
  };
}

const firstPages = (call: Call) =>
  Object.entries(markupCategories).map(([name, inside]) => ({
    name,
    display_name: name,
    total: inside.length,
    elements: inside.slice(0, perPage).map(showInMarkup(call)),
  }));

/**
 * The cached response with the first page of every category. It contains URLs, so it depends on the address under which
 * the app reaches the service.
 */
let overview: { origin: string; answer: Readonly<{ category: ReturnType<typeof firstPages> }> } | undefined;

export const elements: Feature = {
  name: 'elements',
  tables,
  endpoints: [
    on(api.elements.categories, () => ({
      categories: categories.map((name, index) => ({ id: index + 1, name, displayName: labelOf(name) })),
    })),

    on(api.elements.search, (data, call) => {
      const tag = text(data.tag);
      const found = byCategory.get(tag) ?? (tag ? findVariants(tag, search) : []);
      return { elements: found.slice(0, Math.min(whole(data.pageSize) || 100, 1000)).map(show(call)) };
    }),

    on(api.elements.list, (_data, call) => {
      const origin = call.address('/');
      if (overview?.origin !== origin) overview = { origin, answer: Object.freeze({ category: firstPages(call) }) };
      return overview.answer;
    }),

    on(api.elements.listByTag, (data, call) => {
      const size = Math.min(whole(data.pageSize) || perPage, 200);
      const first = (Math.max(whole(data.page), 1) - 1) * size;
      const tag = text(data.tag);
      const found =
        tag === letteringTag
          ? letterings(call)
          : (Object.hasOwn(markupCategories, tag) ? markupCategories[tag] : []).map(showInMarkup(call));
      return { elements: found.slice(first, first + size) };
    }),

    on(api.elements.queryByIds, (data, call) => ({
      elements: ids(data.elementIds)
        .flatMap((id) => inMarkup.get(id) ?? [])
        .map(showInMarkup(call)),
    })),
  ],
  routes: (app, { dataFolder }) =>
    servePictures(app, { prefix: '/stickers/', folder, copies: join(dataFolder, 'copies'), fixed: false }),
};
