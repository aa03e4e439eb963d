/** Actions against works that the user doesn't want to see: reporting a work and blocking its author. */
import type { UserRecord } from '@/api/people';
import type { WorksRecord } from '@/api/works';
import { alerts } from '@/platform/alerts';
import { Navigator } from '@/services/navigation/Navigator';

const signIn = () => new Navigator().push('preLogin');

export function reportWorks(works: WorksRecord): void {
  if (User.isLogin) new Navigator().push('report', { works });
  else signIn();
}

/** Blocks a user after confirmation. Lists use `onBlocked` to reload without the works of the blocked user. */
export function blockAuthor({ user_id, username }: UserRecord, onBlocked?: () => void): void {
  if (!User.isLogin) {
    signIn();
    return;
  }
  async function block() {
    await User.block(user_id);
    alerts.show(`已屏蔽${username}`, '你可以到设置页面取消。', [{ text: '关闭' }]);
    onBlocked?.();
  }
  alerts.show(`屏蔽${username}？`, '你将无法在Quillet看到他的主页及图片。对方不会收到被屏蔽的通知。', [
    { text: '取消' },
    // If blocking fails, the request has already shown the error.
    { text: '屏蔽', onPress: () => void block().catch(() => undefined) },
  ]);
}

/** Unblocks a user after confirmation. `onUnblocked` is called when the user can be followed and messaged again. */
export function unblockUser({ user_id, username = '' }: Partial<UserRecord>, onUnblocked: () => void): void {
  async function unblock() {
    await User.block(user_id!, false);
    alerts.show(`已取消屏蔽${username}`, '', [{ text: '关闭' }]);
    onUnblocked();
  }
  alerts.show(`取消屏蔽${username}？`, '你可以在Quillet看到他的主页及所有图片。对方不会收到该通知。', [
    { text: '取消' },
    // If unblocking fails, the request has already shown the error.
    { text: '取消屏蔽', onPress: () => void unblock().catch(() => undefined) },
  ]);
}
