import { useImperativeHandle, useRef, useState } from 'react';
import { WebView } from 'react-native-webview';

import { links } from './links';
import { system } from './system';
import type { WebPageProps } from './WebPage.types';

const closing = 'webview://close';

/**
 * The allowed URL schemes. On iOS they also apply to frames: those whose content a page creates itself have `about:` or
 * `blob:` addresses.
 */
const schemes = ['http://*', 'https://*', 'webview://*', 'about:*', 'blob:*'];

/**
 * Pages without a background colour expect a white one. On iOS any colour here gives them white, and the colour itself
 * is visible when the user scrolls past the edge of the page.
 */
const ground = system.os === 'ios' ? '#191a1d' : '#fff';

/** Replaces the loading and error views of react-native-webview, which are white. */
const nothing = () => <></>;

/** A web page that fills its container. */
export function WebPage(props: WebPageProps) {
  const { ref, uri, isSwipedBack, onTitle, onStateChange, onFailure, onClose, onMessage } = props;
  const view = useRef<WebView<object>>(null);
  const url = useRef(uri);
  const [hasCome, setCome] = useState(false);
  /** Whether Android has killed the page's process to free memory. Its web view can't be used any more after that. */
  const [isGone, setGone] = useState(false);
  useImperativeHandle(
    ref,
    () => ({
      goBack: () => view.current?.goBack(),
      reload() {
        setGone(false);
        view.current?.reload();
      },
      postMessage(text, origin) {
        if (URL.canParse(url.current) && new URL(url.current).origin === origin) view.current?.postMessage(text);
      },
    }),
    [],
  );

  /** Opens links to new windows in the same web view. Android wouldn't open them at all. iOS does this without help. */
  function openHere(address: string) {
    if (/^https?:/i.test(address)) view.current?.injectJavaScript(`location.href = ${JSON.stringify(address)}`);
  }

  /**
   * Opens a page without HTTPS in the browser, because Android doesn't allow apps to show such pages. The web view then
   * returns to the previous page or closes.
   */
  const openInBrowser = (address: string, canGoBack: boolean) =>
    links.open(address).then(() => (canGoBack ? view.current?.goBack() : onClose?.()), onFailure);

  if (isGone) return null;
  return (
    // Without `object`, react-native-webview 13.16.2 accepts no props.
    <WebView<object>
      ref={view}
      source={{ uri }}
      originWhitelist={schemes}
      automaticallyAdjustContentInsets={false}
      allowsInlineMediaPlayback
      // Android's web view would give every page the device's position without asking the user, once the app has the
      // permission (`RNCWebChromeClient.java`).
      geolocationEnabled={false}
      downloadingMessage="开始下载"
      lackPermissionToDownloadMessage="没有存储权限，不能下载"
      style={{ flex: 1, backgroundColor: hasCome ? ground : 'transparent' }}
      onShouldStartLoadWithRequest={(request) => {
        if (request.url !== closing) return true;
        onClose?.();
        return false;
      }}
      onNavigationStateChange={({ url: shown, loading, canGoBack, title }) => {
        url.current = shown;
        if (!loading) setCome(true);
        onStateChange?.({ url: shown, loading, canGoBack });
        if (!loading && title) onTitle?.(title);
      }}
      onOpenWindow={system.os === 'android' ? ({ nativeEvent }) => openHere(nativeEvent.targetUrl) : undefined}
      allowsBackForwardNavigationGestures={isSwipedBack}
      onError={({ nativeEvent: { description, url: lost, canGoBack } }) => {
        if (description === 'net::ERR_CLEARTEXT_NOT_PERMITTED') void openInBrowser(lost, canGoBack);
        else onFailure?.();
      }}
      onContentProcessDidTerminate={onFailure}
      onRenderProcessGone={() => {
        setGone(true);
        onFailure?.();
      }}
      renderLoading={nothing}
      renderError={nothing}
      onMessage={onMessage && (({ nativeEvent }) => onMessage(nativeEvent.data, nativeEvent.url))}
    />
  );
}
