import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';

/** Shows a toast over the navigation bar, where it covers neither the text fields nor the keyboard. */
export function formToast(text: string): void {
  Tools.toast(text, { position: Screen.navBarHeight - 40, opacity: 1 });
}

/** Shows why a request failed: the server's error message, or a network error if there was no response. */
export function tellFailure(failure: any): void {
  const isRefusal = failure?.result !== undefined;
  formToast(isRefusal ? failure.message || '服务器开小差了，请稍候重试' : '网络似乎不太给力～');
}
