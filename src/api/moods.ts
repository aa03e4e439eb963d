/** The mood wall. */
import type { Bases } from './endpoint';

export const moodsEndpoints = ({ eventsHost }: Bases) => ({
  moodWall: {
    list: `${eventsHost}mood_wall/list`,
    statistics: `${eventsHost}mood_wall/statistics`,
    publish: `${eventsHost}mood_wall/add_mood`,
    likes: `${eventsHost}mood_wall/likes`,
    myList: `${eventsHost}mood_wall/my_list`,
    delete: `${eventsHost}mood_wall/del`,
    info: `${eventsHost}mood_wall/info`,
    myLiked: `${eventsHost}mood_wall/my_like_list`,
    myLikes: `${eventsHost}mood_wall/my_give_like_list`,
    detail: `${eventsHost}mood_wall/info`,
    commentList: `${eventsHost}mood_wall/comment_list`,
    postComment: `${eventsHost}mood_wall/add_comment`,
    deleteComment: `${eventsHost}mood_wall/del_comment`,
    commentLikes: `${eventsHost}mood_wall/comment_likes`,
  },
});
