/** Web pages of public works, for people who don't have the app. Shared links and the QR codes on posters lead here. */
import type { FastifyInstance } from 'fastify';

import type { WorksRecord } from '@/api/works';
import { showMentions } from '@/models/mentionMarkup';
import { escapeMarkup as escape } from '@/templates/markup/tree';

import type { Service } from '../../contracts';
import { sql } from '../../database';
import { isOnThisMachine, makeCall } from '../../requests';
import { listWorks, showWorks } from './records';

const wayToApp = `
  <p class="open"><a href="/">打开 Quillet · 一图一句</a></p>`;

/**
 * Returns the HTML of a web page. By default it ends with a link to the app; pass an empty `foot` for pages that the
 * app itself shows. Callers must escape all strings.
 */
export const frame = (title: string, body: string, head = '', foot = wayToApp) => `<!doctype html>
<html lang="zh-CN">
<head>
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width, initial-scale=1">
  <title>${title}</title>
  <link rel="stylesheet" href="/pages/page.css">${head}
</head>
<body class="works">
  ${body}${foot}
</body>
</html>
`;

function worksPage({ title, description = '', images = [], user, mediumThumb = '' }: WorksRecord): string {
  const author = escape(user!.username);
  const name = escape(title || `${user!.username}的作品`);
  const pictures = images.map(({ image, mediumThumb: thumb = image, video, width, height }) =>
    video
      ? `<video src="${escape(video)}" poster="${escape(thumb)}" controls playsinline></video>`
      : `<img src="${escape(thumb)}" width="${width}" height="${height}" alt="${name}">`,
  );
  return frame(
    `${name} - Quillet`,
    `${pictures.join('\n  ')}
  <h1>${name}</h1>
  <p class="date">${author}</p>
  <p class="description">${escape(showMentions(description))}</p>`,
    `
  <meta property="og:title" content="${name}">
  <meta property="og:image" content="${escape(mediumThumb)}">`,
  );
}

const picksPage = (picks: WorksRecord[], foot?: string) =>
  frame(
    'Quillet 每周精选',
    `<h1>每周精选</h1>
  ${picks
    .map(({ hash_id: id, title, user, images: [first] = [] }) => {
      const name = escape(title || `${user!.username}的作品`);
      if (!first) return '';
      const picture = `<img src="${escape(first.mediumThumb ?? first.image)}" width="${first.width}" height="${first.height}" alt="">`;
      return `<a href="/works/detail/${id}">${picture}<br>${name}</a><p class="date">${escape(user!.username)}</p>`;
    })
    .join('\n  ')}`,
    '',
    foot,
  );

export function serveWorksPages(app: FastifyInstance, service: Service): void {
  app.get('/features', (request, reply) => {
    const picks = listWorks(makeCall(request, {}, service), {}, { where: 'w.featured = 1' });
    // Browsers on other devices can't open the app, so their page has no link to it.
    const foot = isOnThisMachine(request.raw) ? undefined : '';
    return reply.type('text/html; charset=utf-8').send(picksPage(picks, foot));
  });

  const find = sql<{ id: number }>(service.db, 'SELECT id FROM works WHERE hashId = ? AND isPublic = 1');
  app.get<{ Params: { hashId: string } }>('/works/detail/:hashId', (request, reply) => {
    const row = find.get(request.params.hashId);
    const [works] = row ? showWorks(makeCall(request, {}, service), [row.id]) : [];
    void reply.type('text/html; charset=utf-8').code(works ? 200 : 404);
    return reply.send(
      works ? worksPage(works) : frame('Quillet', '<h1>没有找到该作品</h1><p>它可能已被作者删除或设为私密。</p>'),
    );
  });
}
