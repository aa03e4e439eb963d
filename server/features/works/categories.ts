/** Categories of works. A category contains the works that have its name as a tag. */
import type { Service } from '../../contracts';
import { sql } from '../../database';

/** Names of categories that aren't based on a tag. */
export const hot = '热门';
export const featured = '精选';
export const latest = '最新';

// prettier-ignore
const names = [
  '诗词', '风景', '花草', '国风', '书法', '城市', '旅行', '海边', '雪山', '夜色', '美食', '手账', '心情', '早安', '晚安',
  '节气', '读书', '老物件',
];
const shownAtFirst = 8;

const categories = names.map((name, index) => ({ id: index + 1, name, display_name: name }));

export function listCategories({ db }: Service) {
  const hotTopics = sql<{ id: number; display_name: string }>(
    db,
    'SELECT id, name AS display_name FROM tags WHERE isHot = 1 ORDER BY id',
  );
  return {
    presetCategories: [hot, latest].map((name, index) => ({ id: -index, name, display_name: name })),
    defaultCategories: categories.slice(0, shownAtFirst),
    categories,
    publishCategories: categories,
    eventTags: hotTopics.all(),
  };
}
