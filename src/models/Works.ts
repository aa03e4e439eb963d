import type { WorksSearch } from '@/api/feed';
import type { WorksRecord } from '@/api/works';
import { visibleText } from '@/services/characters';
import { API } from '@/services/endpoints';
import { sendOnce } from '@/services/sendOnce';
import { Tools } from '@/services/Tools';

import { ask } from './ask';
import { followCache } from './followCache';
import { modelOf } from './Model';
import { worksCache } from './worksCache';
import { changeMark, type Mark, withOwnMarks } from './worksMarks';

/** The subject under which unsent comments on a work are stored. */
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
 * A published picture or video. The class also manages the cache from which all views read works: add what the server
 * sends, store only ids, and read with `useWorks`, or with `getWorksItem` outside of React.
 */
export class Works extends modelOf<WorksRecord>() {
  /** Adds a work to the cache, and with `withFollow` also whether the user follows its author. */
  static setWorksList(works: WorksRecord, immediate = false, withFollow = false): void {
    worksCache.set(withOwnMarks(works), immediate);
    if (withFollow && works.user) followCache.set(works.user, works.hasFollowed === true, 500);
  }

  static updateRedux = worksCache.signal;

  static clearWorksList = worksCache.clear;

  /** Changes single fields of a cached work, such as a counter from a response. */
  static change = worksCache.change;

  /** Returns a copy of the cached work, or with `asModel` false the frozen record itself. */
  static getWorksItem(id: number | string, asModel: false): WorksRecord | undefined;
  static getWorksItem(id: number | string, asModel?: true): Works | undefined;
  static getWorksItem(id: number | string, asModel = true) {
    const works = worksCache.get(id);
    return works && asModel ? new Works(works) : works;
  }

  static getObject = worksCache.copy;

  static listOf = (records: WorksRecord[] = []) => records.map((record) => new Works(record));

  /** Requests one page of a feed, without adding it to the cache. */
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

  /** Returns undefined if the work was deleted, or if the user can't see it. */
  static async find(id: number | string, alertOnError = true): Promise<Works | undefined> {
    const { token } = User;
    const { works } = await post({ url: API.worksDetail, data: { works_id: id }, alertOnError });
    // Somebody has signed in or out meanwhile. The response contains the likes and follows of the previous user.
    if (User.token !== token) return Works.find(id, alertOnError);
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

  /** Requests a work again after a notice about it, so that every view shows the new counts. */
  static updateAndEmitWorks = (id: number | string) => Works.getWorks(id, false);

  /** Deletes one of the signed-in user's works. */
  static async delete(id: number): Promise<void> {
    await ask(API.worksDelete, { works_id: id }).catch(async (failure) => {
      // Guests can't see private works, so a missing work wouldn't prove that it was deleted.
      if (failure?.isSignedOut) throw failure;
      // The work may have been deleted although the response was lost.
      const known = await ask(API.worksDetail, { works_id: id }).catch(() => undefined);
      if (!known || known.works) throw failure;
    });
    Works.forget(id);
  }

  /** Removes the works of a deleted account from the cache. */
  static forgetBy(userId: number): void {
    for (const id of worksCache.idsBy([userId])) Works.forget(id);
  }

  /** Removes a work that was deleted or that the user can't see any more, from the cache and from all lists. */
  private static forget(id: number, byOthers?: boolean): undefined {
    worksCache.remove(id);
    EventEmitter.emit('works-deleted', { id, byOthers });
  }

  /** Makes one of the signed-in user's works public or private. */
  static async setPublic(id: number, isPublic: boolean): Promise<void> {
    await post({ url: API.works.setPublic, data: { works_id: id, public: isPublic } });
    Works.change(id, { public: isPublic });
  }

  getPostDate() {
    return Tools.getPostDate(this.create_at ?? 0);
  }

  /** Adds or removes the user's like. */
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
      // If the server refuses the change, the app's previous state was probably outdated as well.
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

  /** Requests the template of one of the pictures. */
  getTemplate(imageIdx: number) {
    return ask(API.works.templates, { works_id: this.id, imageIdx });
  }

  async postComment(text: string, replyTo?: { id: number } | null) {
    const content = visibleText(text);
    if (!content) throw new Error('请输入评论内容');
    const comment = { reply_id: replyTo?.id ?? 0, content };
    // Without the mentions, so that a comment whose response was lost is recognised when it is sent again from the
    // work's page, which adds them.
    return sendOnce({ subject: commentSubject(this.id), ...comment, mentions: [] }, (sendId) =>
      post({ url: API.worksCommentPost, data: { works_id: this.id, ...comment, sendId } }),
    );
  }
}
