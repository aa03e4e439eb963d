import type { WorksSearch } from '@/api/feed';
import type { WorksRecord } from '@/api/works';
import { API } from '@/services/endpoints';
import { sendOnce } from '@/services/sendOnce';
import { Tools } from '@/services/Tools';

import { ask } from './ask';
import { followCache } from './followCache';
import { modelOf } from './Model';
import { worksCache } from './worksCache';
import { changeMark, type Mark } from './worksMarks';

/** Under which name comments on a work are known until they are sent. */
export const commentSubject = (worksId: number) => `works ${worksId}`;

export interface WorksQuery {
  page: number;
  filter?: string;
  worksType?: string;
}

function feedOf(filter?: string): string {
  if (filter === 'follows') return API.followWorks;
  return filter === 'favorite' ? API.works.favorites : API.works.works;
}

/**
 * A published picture or video. The class also keeps the cache that every view reads works from: put
 * there what the server sends, keep ids, and read with `useWorks`, or outside a view with `getWorksItem`.
 */
export class Works extends modelOf<WorksRecord>() {
  /** Stores a work, and with `withFollow` also whether its author is followed. */
  static setWorksList(works: WorksRecord, immediate = false, withFollow = false): void {
    worksCache.set(works, immediate);
    if (withFollow && works.user) followCache.set(works.user, works.hasFollowed === true, 500);
  }

  static updateRedux = worksCache.signal;

  static clearWorksList = worksCache.clear;

  /** Changes some fields of a cached work, such as the count that a request has answered. */
  static change = worksCache.change;

  /** A copy of the cached work; with `asModel` false the cached record itself, which can't be changed. */
  static getWorksItem(id: number | string, asModel: false): WorksRecord | undefined;
  static getWorksItem(id: number | string, asModel?: true): Works | undefined;
  static getWorksItem(id: number | string, asModel = true) {
    const works = worksCache.get(id);
    return works && asModel ? new Works(works) : works;
  }

  static getObject = worksCache.copy;

  static listOf = (records: WorksRecord[] = []) => records.map((record) => new Works(record));

  /** A page of a feed; nothing of it is cached. */
  static async getWorksList({ page, filter, worksType }: WorksQuery) {
    const { works, events, promotion } = await ask(feedOf(filter), { page, filter, worksType });
    return { works: Works.listOf(works), events, promotion };
  }

  static async search(data: WorksSearch): Promise<{ works: WorksRecord[]; promotion: any }> {
    const isZhonghua = data.systemTags?.startsWith('中华之美');
    const { works = [], promotion } = await ask(isZhonghua ? API.works.searchZhonghua : API.works.search, data);
    for (const record of works) if (!record.type) Works.setWorksList(record);
    return { works, promotion };
  }

  /** Undefined when the work is there no more, or not for this person. */
  static async find(id: number | string, alertOnError = true): Promise<Works | undefined> {
    const { works } = await post({ url: API.worksDetail, data: { works_id: id }, alertOnError });
    if (!works) return Works.forget(Number(id), true);
    Works.setWorksList(works, false, true);
    return new Works(works);
  }

  static async getWorks(id: number | string, alertOnError = true): Promise<Works> {
    const works = await Works.find(id, alertOnError);
    if (!works) throw new Error('没有找到该内容');
    return works;
  }

  static getCategory = () => ask(API.works.category);

  /** Fetches a work of which news came, so that every view shows its new counts. */
  static updateAndEmitWorks = (id: number | string) => Works.getWorks(id, false);

  /** Deletes a work of the signed-in user. */
  static async delete(id: number): Promise<void> {
    await ask(API.worksDelete, { works_id: id }).catch(async (failure) => {
      // Who is signed out by now doesn't see private works.
      if (failure?.isSignedOut) throw failure;
      // It may have gone already, and the answer was lost.
      const known = await ask(API.worksDetail, { works_id: id }).catch(() => undefined);
      if (!known || known.works) throw failure;
    });
    Works.forget(id);
  }

  /** Closes with the account of their author. */
  static forgetBy(userId: number): void {
    for (const id of worksCache.idsBy([userId])) Works.forget(id);
  }

  /** The work is there no more, or not for this person: views lose it, and lists hear of it. */
  private static forget(id: number, byOthers?: boolean): undefined {
    worksCache.remove(id);
    EventEmitter.emit('works-deleted', { id, byOthers });
  }

  /** Shows a work of the signed-in user to everybody, or to nobody else. */
  static async setPublic(id: number, isPublic: boolean): Promise<void> {
    await post({ url: API.works.setPublic, data: { works_id: id, public: isPublic } });
    Works.change(id, { public: isPublic });
  }

  getPostDate() {
    return Tools.getPostDate(this.create_at ?? 0);
  }

  /** Likes the work, or takes the like back. */
  doLike(type: 'add' | 'remove' = this.isDigg ? 'remove' : 'add') {
    return this.setMark('isDigg', type === 'add', () => ask(API.worksDigg, { works_id: this.id, type }));
  }

  async setFavorite(isFavorite: boolean) {
    const url = isFavorite ? API.works.addFavorite : API.works.removeFavorite;
    const answer = await this.setMark('isFavorite', isFavorite, () => ask(url, { works_id: this.id }));
    if (!isFavorite) EventEmitter.emit('favorite-removed');
    return answer;
  }

  private setMark(mark: Mark, isSet: boolean, request: () => Promise<any>) {
    return changeMark(this.id, mark, isSet, request).catch((failure) => {
      // A refusal often means that the app was behind: what it showed before may have been wrong, too.
      Works.updateAndEmitWorks(this.id).catch(() => undefined);
      throw failure;
    });
  }

  getTipUsers() {
    return ask(API.works.tipUsers, { works_id: this.id });
  }

  async updateViews(fullScreenMode = false) {
    const answer = await ask(API.works.updateViews, { works_id: this.id, fullScreenMode });
    Works.change(this.id, { views: answer.views });
    return answer;
  }

  /** The template of one of the pictures. */
  getTemplate(imageIdx: number) {
    return ask(API.works.templates, { works_id: this.id, imageIdx });
  }

  async postComment(text: string, replyTo?: { id: number } | null) {
    const content = text.trim();
    if (!content) throw new Error('请输入评论内容');
    const comment = { reply_id: replyTo?.id ?? 0, content };
    // After a lost answer the same words may come from the work's page, which names whom they mention, too.
    return sendOnce({ subject: commentSubject(this.id), ...comment, mentions: [] }, (sendId) =>
      post({ url: API.worksCommentPost, data: { works_id: this.id, ...comment, sendId } }),
    );
  }
}
