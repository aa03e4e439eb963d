import type { Ref } from 'react';

export interface WebPageState {
  /** The address on show; the first one while a page of another site keeps its own to itself. */
  url: string;
  loading: boolean;
  canGoBack: boolean;
}

export interface WebPageHandle {
  goBack(): void;
  reload(): void;
  /** Sends the page a text, if it is still one of this origin ("https://example.com"). */
  postMessage(text: string, origin: string): void;
}

export interface WebPageProps {
  ref?: Ref<WebPageHandle>;
  /** An http or https address; others stay blank. */
  uri: string;
  /** Hears the page's own title when it is there. */
  onTitle?: (title: string) => void;
  onStateChange?: (state: WebPageState) => void;
  /** On iPhones a swipe from the edge goes to the page before. */
  isSwipedBack?: boolean;
  /** The page didn't come, or a phone short of memory has ended it. A browser tells it only of pages of the app's own site. */
  onFailure?: () => void;
  /** The page asks to be closed: it has gone to "webview://close". Of other sites' pages a browser doesn't tell. */
  onClose?: () => void;
  /** A text from the page, by `ReactNativeWebView.postMessage`, and the address or origin of who sent it. */
  onMessage?: (text: string, sender: string) => void;
}
