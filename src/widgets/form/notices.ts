import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';

/** Shows a notice over the bar, where it covers neither a field nor the keyboard. */
export function formToast(text: string): void {
  Tools.toast(text, { position: Screen.navBarHeight - 40, opacity: 1 });
}

/** Says why a request failed: in the server's words when it answered. */
export function tellFailure(failure: any): void {
  const isRefusal = failure?.result !== undefined;
  formToast(isRefusal ? failure.message || '服务器开小差了，请稍候重试' : '网络似乎不太给力～');
}
