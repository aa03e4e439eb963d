/*
 * Looks up the configured support user and passes the record to the chat screen. Signed-out users
 * go to `preLogin` without a lookup, and a failure ends in a toast.
 */
import { deployment } from '@/platform/deployment';
import type { Navigator } from '@/services/navigation/Navigator';
import { Tools } from '@/services/Tools';

/** Opens a chat with the support team. */
export async function contactSupport(navigator: Navigator): Promise<void> {
  if (!User.isLogin) return navigator.push('preLogin');
  try {
    const toUser = await User.getUser({ user_id: Number(deployment.get('supportUserId')) });
    navigator.push('chat', { toUser });
  } catch {
    Tools.toast('创建对话失败，请重试', { position: 'center' });
  }
}
