/** Templates of the photo editor, and the masks for their photos. */
import { join } from 'node:path';

import { type Feature, on, Refusal, type Service } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { text, whole } from '../../input';
import { servePictures } from '../../pictures';
import { sampleTemplates } from './samples';

const tables = `
  CREATE TABLE IF NOT EXISTS templates (
    id INTEGER PRIMARY KEY,
    -- The template itself, as JSON.
    content TEXT NOT NULL
  );`;

const maskFolder = '/masks/';
/** For a square in the middle of the canvas, and for all of it. */
const windows = ['circle', 'card', 'begonia', 'plum', 'hexagon', 'diamond', 'arch', 'fan', 'heart', 'star'];
const frames = ['margin', 'corners', 'oval', 'torn', 'film', 'flower'];

function findTemplate({ db }: Service, id: number) {
  const row = sql<{ content: string }>(db, 'SELECT content FROM templates WHERE id = ?').get(id);
  if (!row) throw new Refusal('没有找到该模板');
  return { id, content: { ...JSON.parse(row.content), templateId: id } };
}

/** The document that a developer has written, or a refusal. */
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

function addTemplates({ db }: Service) {
  const add = sql(db, 'INSERT INTO templates (content) VALUES (?)');
  for (const template of sampleTemplates) add.run(JSON.stringify(template));
}

export const templates: Feature = {
  name: 'templates',
  tables: [tables],
  samples: [addTemplates],
  endpoints: [
    on(api.templates.info, (data, { service }) => ({ template: findTemplate(service, whole(data.templateId)) })),

    on(api.templates.shapes, (_data, { address }) => ({
      list: [...windows, ...frames].map((name, place) => ({
        id: place + 1,
        parameter: address(`${maskFolder}${name}.png`),
        isStretching: frames.includes(name) ? 1 : 0,
      })),
    })),

    on(api.uploadDevTemplate, (data, { service, requireUser }) => {
      if (requireUser() !== service.settings.templateDeveloper) throw new Refusal('没有上传模板的权限');
      const id = whole(data.templateId);
      findTemplate(service, id);
      const document = readDocument(text(data.template));
      sql(service.db, 'UPDATE templates SET content = ? WHERE id = ?').run(JSON.stringify(document), id);
      return {};
    }, { bytes: 2_000_000, text: 1_000_000 }),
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
