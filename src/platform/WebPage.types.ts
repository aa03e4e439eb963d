import type { Ref } from 'react';

export interface WebPageState {
  /**
   * The current address. In browsers, scripts can't read the address of another site's page; then this is the first
   * address.
   */
  url: string;
  loading: boolean;
  canGoBack: boolean;
}

export interface WebPageHandle {
  goBack(): void;
  reload(): void;
  /** Sends a string to the page if the page still has this origin ("https://example.com"). */
  postMessage(text: string, origin: string): void;
}

export interface WebPageProps {
  ref?: Ref<WebPageHandle>;
  /** An http or https address. For other addresses the page stays blank. */
  uri: string;
  /** Called with the title of the page once it has loaded. */
  onTitle?: (title: string) => void;
  onStateChange?: (state: WebPageState) => void;
  /** Whether a swipe from the edge returns to the previous page. Only on iOS. */
  isSwipedBack?: boolean;
  /**
   * Called if the page couldn't be loaded, or if a phone has killed its process to free memory. Browsers report
   * failures only for pages of the app's own site.
   */
  onFailure?: () => void;
  /**
   * Called when the page requests to be closed by navigating to "webview://close". Browsers don't report this for pages
   * of other sites.
   */
  onClose?: () => void;
  /**
   * Called with a string that the page has sent with `ReactNativeWebView.postMessage`, and with the address or origin
   * of the sender.
   */
  onMessage?: (text: string, sender: string) => void;
}
