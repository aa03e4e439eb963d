import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';

import { followCache } from './followCache';

/** The id of one user, or the ids of several. */
type UserIds = number | number[];

const tell = (text: string) => Tools.toast(text, { position: -Screen.height / 2 });

function remember(userIds: UserIds, followed: boolean) {
  for (const userId of [userIds].flat()) followCache.change(userId, followed);
}

export class UserFollow {
  static async follow({ followId, ignoreEvent }: { followId: UserIds; ignoreEvent?: boolean }) {
    const reply = await post({ url: API.users.follow, data: { follow_id: followId } });
    if (!ignoreEvent) EventEmitter.emit('user-follow', [followId].flat());
    remember(followId, true);
    tell('关注成功');
    return reply;
  }

  static async unFollow({ followId }: { followId: UserIds }) {
    const reply = await post({ url: API.users.unFollow, data: { follow_id: followId } });
    EventEmitter.emit('user-follow', [followId].flat());
    remember(followId, false);
    tell('取消关注成功');
    return reply;
  }
}
