/** The web pages of an event: description, rules and ranking. */
import type { FastifyInstance } from 'fastify';

import type { TalkSubject } from '@/api/events';
import type { WorksRecord } from '@/api/works';
import { escapeMarkup as escape } from '@/templates/markup/tree';

import { type Call, Refusal, type Service } from '../../contracts';
import { makeCall } from '../../requests';
import { searchWorks } from '../works';
import { frame } from '../works/page';
import { findEvent, rankAuthors, showEvent } from './records';

const headOf = ({ talk_subject: name, small_title: subtitle }: TalkSubject) =>
  `<h1>${escape(name)}</h1>\n  <p class="date">${escape(subtitle)}</p>`;

const rules = (event: TalkSubject) => `${headOf(event)}
  <h2>活动规则</h2>
  <p class="description">${escape(event.top_rule)}</p>`;

const tile = ({ hash_id: id, title, mediumThumb = '', user }: WorksRecord) => `
  <a href="/works/detail/${id}"><img src="${escape(mediumThumb)}" alt="${escape(title ?? '')}"></a>
  <p class="date">${escape(user!.username)}</p>`;

const invitation = (event: TalkSubject, call: Call) => `<img src="${escape(event.top_img)}" alt="">
  ${rules(event)}
  <h2>${event.works_count} 个作品</h2>
  ${searchWorks({ type: 'system', tags: event.tops }, call).works.slice(0, 6).map(tile).join('')}`;

const winners = (event: TalkSubject, call: Call) => `${headOf(event)}
  <table>
    <tr><th>名次</th><th>作者</th><th>赞</th></tr>
    ${rankAuthors(call, event.id, 10)
      .map(({ rank, user, scores }) => `<tr><td>${rank}</td><td>${escape(user.username)}</td><td>${scores}</td></tr>`)
      .join('\n    ')}
  </table>`;

const pages: Record<string, (event: TalkSubject, call: Call) => string> = {
  '': invitation,
  '/rules': rules,
  '/winners': winners,
};

export function serveEventPages(app: FastifyInstance, service: Service): void {
  for (const [path, draw] of Object.entries(pages)) {
    app.get<{ Params: { id: string } }>(`/events/:id${path}`, (request, reply) => {
      void reply.type('text/html; charset=utf-8');
      const call = makeCall(request, {}, service);
      try {
        const event = showEvent(findEvent(call, request.params.id), call);
        return reply.send(
          frame(`${escape(event.talk_subject)} - Quillet`, draw(event, call), '', path === '' ? undefined : ''),
        );
      } catch (reason) {
        if (!(reason instanceof Refusal)) throw reason;
        return reply.code(404).send(frame('Quillet', '<h1>没有找到该活动</h1>'));
      }
    });
  }
}
