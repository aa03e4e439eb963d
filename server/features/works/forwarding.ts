/** Reposts: users share the work of somebody else, with a text of their own. */
import { type Feature, on, Refusal } from '../../contracts';
import { api } from '../../endpoints';
import { text } from '../../input';
import { addComment, longestComment } from '../comments';
import { tellFollowers, tellMentioned } from '../push/notices';
import { findPublished, longestDescription, notePublished } from './publishing';
import { addWorks, findWorks, type NewWorks } from './records';

export const forwarding: Feature = {
  name: 'forwarding',
  endpoints: [
    on(api.works.forward, (data, call) => {
      const userId = call.requireUser();
      const { service } = call;
      const named = findWorks(call, data.works_id);
      // Reposting a repost refers to the original work.
      const works = named.forwardId ? findWorks(call, named.forwardId) : named;
      if (!works.allowShare && works.userId !== userId) throw new Refusal('该作品发布者设置了不允许分享');
      if (!works.isPublic) throw new Refusal('不公开的作品不能转发');
      const description = text(data.content).trim();
      if (description.length > longestDescription) throw new Refusal('正文请不要超过5000个字');
      const isComment = data.comment === true && description !== '';
      if (isComment && description.length > longestComment) throw new Refusal('评论请不要超过600个字');

      const sendId = text(data.sendId);
      if (isComment) addComment(call, { works_id: works.id, content: description, mentions: data.mentions, sendId });
      const earlier = findPublished(service, userId, sendId);
      if (earlier) return { worksId: earlier.id };
      const forwarded: NewWorks = {
        userId,
        createdAt: service.now(),
        description,
        forwardId: works.id,
        isPublic: 1,
        // Tips are for the author of the original, who gets them on that work's page.
        allowTip: 0,
        images: [],
      };
      const worksId = addWorks(service, forwarded);
      notePublished(service, userId, sendId, worksId);
      tellFollowers(service, userId, 'new-works-v2', worksId);
      // If the text was also posted as a comment, the mentioned users have already been notified.
      if (!isComment) tellMentioned(call, { text: description, worksId, mentions: data.mentions });
      return { worksId };
    }),
  ],
};
