/** The template catalogue, the user's favourite templates, and the masks for photos. */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

import type { TemplateBody } from '@/api/catalogue';
import type { TemplateRecord, WholeTemplate } from '@/api/templates';

import { type Call, type Feature, on, Refusal } from '../../contracts';
import { smallerCopy } from '../../copies';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { ids, page, pageSize, text, whole } from '../../input';
import { servePictures } from '../../pictures';
import { simplified } from '../../search';
import { readTemplate } from '../works/templates';
import { type DrawnTemplate, findTemplates, sections, templateOf } from './catalogue';

const tables = [
  `CREATE TABLE IF NOT EXISTS templates (
    id INTEGER PRIMARY KEY,
    -- The template itself, as JSON.
    content TEXT NOT NULL
  );`,
  // The templates are now in the catalogue's files. Since then this table only stores templates that the developer has
  // changed from within the editor.
  'DELETE FROM templates',
  `CREATE TABLE templateFavorites (
     userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE,
     templateId INTEGER NOT NULL,
     createdAt INTEGER NOT NULL,
     PRIMARY KEY (userId, templateId)
   ) WITHOUT ROWID;
   CREATE INDEX templateFavoritesByTime ON templateFavorites (userId, createdAt);`,
];

const maskFolder = '/masks/';
/** `windows` are masks for a square in the middle of the canvas, `frames` are stretched over the whole canvas. */
const windows = ['circle', 'card', 'begonia', 'plum', 'hexagon', 'diamond', 'arch', 'fan', 'heart', 'star'];
const frames = ['margin', 'corners', 'oval', 'torn', 'film', 'flower'];

function findTemplate(id: unknown): DrawnTemplate {
  const template = templateOf(whole(id));
  if (!template) throw new Refusal('没有找到该模板');
  return template;
}

function showTemplate({ id, name, tags, width, height }: DrawnTemplate, { address }: Call): TemplateRecord {
  const image = address(`/samples/templates/${id}.jpg`);
  return { id, name, tags, width, height, image, imageThumb: smallerCopy(image, 400) };
}

function showWhole(template: DrawnTemplate, call: Call): WholeTemplate {
  const { id, content } = template;
  const { db } = call.service;
  const changed = sql<{ content: string }>(db, 'SELECT content FROM templates WHERE id = ?').get(id);
  const kept = sql(db, 'SELECT 1 FROM templateFavorites WHERE userId = ? AND templateId = ?').get(call.userId, id);
  return {
    ...showTemplate(template, call),
    content: { ...readTemplate(changed?.content ?? JSON.stringify(content), call), templateId: id },
    isFavorite: kept !== undefined,
  };
}

const category = [...sections.keys()].map((name) => ({ display_name: name }));

/**
 * Whether the editor that sends the request can open a template. `poemMode` is true for the markup editor and false for
 * the photo editor.
 */
const suits =
  ({ poemMode }: { poemMode?: boolean }) =>
  (template: DrawnTemplate) =>
    poemMode === undefined || 'html' in template.content === poemMode;

function answerPage(found: DrawnTemplate[], data: { page?: unknown }, call: Call) {
  const { limit, offset } = page(data);
  if (offset > 0 && offset >= found.length) throw new Refusal('没有更多模板了', { noMoreData: true });
  return { templates: found.slice(offset, offset + limit).map((template) => showTemplate(template, call)), category };
}

function requireDeveloper({ service, requireUser }: Call) {
  if (requireUser() !== service.settings.templateDeveloper) throw new Refusal('没有开发模板的权限');
}

/** Reads the developer's file. If it contains an error, such as incomplete JSON, the refusal says where. */
function readWork(json: string, call: Call): TemplateBody {
  try {
    return readTemplate(json, call);
  } catch (fault) {
    throw new Refusal(`template.json 有误：${(fault as Error).message}`);
  }
}

/** Parses a template that the developer has uploaded. Throws a refusal if it is incomplete. */
function readDocument(json: string): object {
  let document;
  try {
    document = JSON.parse(json);
  } catch {
    throw new Refusal('模板内容不完整');
  }
  if (document?.version !== 'v2' || !Array.isArray(document.components)) throw new Refusal('模板内容不完整');
  return document;
}

export const templates: Feature = {
  name: 'templates',
  tables,
  // An empty function in place of a removed one, which added two templates to the table above. Sample functions are
  // identified by their position.
  samples: [() => undefined],
  endpoints: [
    on(api.templates.index, (data, call) => {
      const groups = [...sections].flatMap(([name, entries], index) => {
        if (!entries.some(suits(data))) return [];
        const found = findTemplates(name).filter(suits(data));
        const shown = found.slice(0, pageSize).map((template) => showTemplate(template, call));
        return [{ id: index + 1, category: name, total: found.length, templates: shown }];
      });
      return { templates: groups };
    }),

    on(api.templates.search, (data, call) => {
      const wanted = ids(data.template_ids, pageSize);
      if (wanted.length > 0)
        return answerPage(wanted.flatMap((id) => templateOf(id) ?? []).filter(suits(data)), {}, call);
      return answerPage(findTemplates(simplified(text(data.tag))).filter(suits(data)), data, call);
    }),

    on(api.templates.info, (data, call) => ({ template: showWhole(findTemplate(data.templateId), call) })),

    on(api.templates.favorites, (data, call) => {
      const kept = sql<{ templateId: number }>(
        call.service.db,
        'SELECT templateId FROM templateFavorites WHERE userId = ? ORDER BY createdAt DESC, templateId',
      ).all(call.requireUser());
      return answerPage(kept.flatMap(({ templateId }) => templateOf(templateId) ?? []).filter(suits(data)), data, call);
    }),
    on(api.templates.addFavorite, (data, call) => {
      const { db, now } = call.service;
      const add = sql(db, 'INSERT OR IGNORE INTO templateFavorites VALUES (?, ?, ?)');
      add.run(call.requireUser(), findTemplate(data.templateId).id, now());
      return { message: '收藏成功' };
    }),
    on(api.templates.removeFavorite, (data, call) => {
      const remove = sql(call.service.db, 'DELETE FROM templateFavorites WHERE userId = ? AND templateId = ?');
      remove.run(call.requireUser(), whole(data.templateId));
      return { message: '已取消收藏' };
    }),

    on(api.templates.shapes, (_data, { address }) => ({
      list: [...windows, ...frames].map((name, index) => ({
        id: index + 1,
        parameter: address(`${maskFolder}${name}.png`),
        isStretching: frames.includes(name) ? 1 : 0,
      })),
    })),

    /** Returns the template that the developer is working on. It is stored as `template.json` in the data folder. */
    on(api.getDevTemplate, (_data, call) => {
      requireDeveloper(call);
      const file = join(call.service.dataFolder, 'template.json');
      return existsSync(file) ? { template: { content: readWork(readFileSync(file, 'utf8'), call) } } : {};
    }),

    on(
      api.uploadDevTemplate,
      (data, call) => {
        const { service } = call;
        requireDeveloper(call);
        const { id } = findTemplate(data.templateId);
        const document = readDocument(text(data.template));
        sql(service.db, 'INSERT OR REPLACE INTO templates VALUES (?, ?)').run(id, JSON.stringify(document));
        return {};
      },
      { bytes: 2_000_000, text: 1_000_000 },
    ),
  ],
  routes(app, { dataFolder }) {
    servePictures(app, {
      prefix: maskFolder,
      folder: join(__dirname, '../../../assets/service/masks'),
      copies: join(dataFolder, 'copies'),
      fixed: false,
    });
  },
};
