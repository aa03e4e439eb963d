/** The elements that the editors offer, by category. */
import { type Feature, on } from '../contracts';
import { sql } from '../database';
import { api } from '../endpoints';
import { ids, text, whole } from '../input';

const tables = `
  CREATE TABLE IF NOT EXISTS elements (
    id INTEGER PRIMARY KEY,
    category TEXT NOT NULL,
    -- The component's definition, as JSON.
    content TEXT NOT NULL
  );
  CREATE INDEX IF NOT EXISTS elementsByCategory ON elements (category);`;

/**
 * `elements.list` returns the categories in this order, including those without elements.
 */
const categories = ['印章', '日期', '边框', '贴纸', '图形', '二维码'];

/** The app pages through a category by this many. */
const perPage = 12;

interface Row {
  id: number;
  content: string;
}

/**
 * Definitions are stored as text and sent as objects. One row with invalid JSON makes the whole
 * request fail.
 */
const show = (rows: Row[]) => rows.map(({ id, content }) => ({ id, content: JSON.parse(content) }));

export const elements: Feature = {
  name: 'elements',
  tables: [tables],
  endpoints: [
    on(api.elements.list, (_data, { service: { db } }) => {
      // Both statements are prepared once and run for each category. `total` counts the whole
      // category, while `elements` has at most the first 12, so the app can tell whether more
      // pages follow.
      const count = sql<{ total: number }>(db, 'SELECT COUNT(*) AS total FROM elements WHERE category = ?');
      const first = sql<Row>(db, 'SELECT id, content FROM elements WHERE category = ? ORDER BY id LIMIT ?');
      return {
        category: categories.map((name) => ({
          name,
          display_name: name,
          total: count.get(name)!.total,
          elements: show(first.all(name, perPage)),
        })),
      };
    }),

    on(api.elements.listByTag, (data, { service: { db } }) => {
      // Pages start at 1, and lower numbers count as 1: page 1 skips nothing, page 3 skips 24.
      const offset = (Math.max(whole(data.page), 1) - 1) * perPage;
      const rows = sql<Row>(db, 'SELECT id, content FROM elements WHERE category = ? ORDER BY id LIMIT ? OFFSET ?');
      return { elements: show(rows.all(text(data.tag), perPage, offset)) };
    }),

    on(api.elements.queryByIds, (data, { service: { db } }) => {
      // The ids travel as one JSON array, so a single placeholder serves any number of them. Rows
      // come back by ascending id, not in the order requested, and unknown ids are left out.
      const rows = sql<Row>(
        db,
        'SELECT id, content FROM elements WHERE id IN (SELECT value FROM json_each(?)) ORDER BY id',
      );
      return { elements: show(rows.all(JSON.stringify(ids(data.elementIds)))) };
    }),
  ],
};
