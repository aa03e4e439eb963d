/** Talks about a picture: people answer it with a line. */
import type { Bases } from './endpoint';

export const talksEndpoints = ({ eventsHost }: Bases) => ({
  vellumora: {
    index: `${eventsHost}poetry_challenge/history_list`,
    info: `${eventsHost}poetry_challenge/info`,
    works: `${eventsHost}poetry_challenge/works_list`,
    postWorks: `${eventsHost}poetry_challenge/add_works`,
    worksLikes: `${eventsHost}poetry_challenge/works_likes`,
    comments: `${eventsHost}poetry_challenge/works_info`,
    postComment: `${eventsHost}poetry_challenge/works_comment`,
    commentLikes: `${eventsHost}poetry_challenge/works_comment_likes`,
    delWorks: `${eventsHost}poetry_challenge/del_works`,
    delComment: `${eventsHost}poetry_challenge/del_works_comment`,
  },
});
