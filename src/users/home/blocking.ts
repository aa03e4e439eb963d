import type { UserRecord } from '@/api/people';
import { alerts } from '@/platform/alerts';
import { API } from '@/services/endpoints';

/** Asks first. `onUnblocked`: the person can be followed and written to again. */
export function unblockUser({ user_id, username = '' }: Partial<UserRecord>, onUnblocked: () => void): void {
  async function unblock() {
    const { blacklists } = await post({ url: API.removeFromBlacklist, data: { black_user_id: user_id! } });
    User.setBlacklists(blacklists);
    alerts.show(`已取消屏蔽${username}`, '', [{ text: '关闭' }]);
    onUnblocked();
  }
  alerts.show(`取消屏蔽${username}？`, '你可以在Quillet看到他的主页及所有图片。对方不会收到该通知。', [
    { text: '取消' },
    // A failure has been told by the request.
    { text: '取消屏蔽', onPress: () => void unblock().catch(() => undefined) },
  ]);
}
