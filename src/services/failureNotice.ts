import { alerts } from '@/platform/alerts';

/** Tells the user that a request failed, in the server's words when there are any. */
export function alertFailure(message?: string): void {
  alerts.show('提示信息', message || '服务器开小差了，请稍候重试');
}
