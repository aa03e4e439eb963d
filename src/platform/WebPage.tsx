import { useImperativeHandle, useRef, useState } from 'react';
import { WebView } from 'react-native-webview';

import { links } from './links';
import { system } from './system';
import type { WebPageProps } from './WebPage.types';

const closing = 'webview://close';

/** Frames ask for leave, too, on iPhones: those that a page writes itself have the last two. */
const schemes = ['http://*', 'https://*', 'webview://*', 'about:*', 'blob:*'];

/** Pages that name no ground count on white. On iPhones any colour brings that, and shows beside a page that is pulled. */
const ground = system.os === 'ios' ? '#191a1d' : '#fff';

/** In place of the package's own, which are white sheets. */
const nothing = () => <></>;

/** A page of the web that fills its place. */
export function WebPage(props: WebPageProps) {
  const { ref, uri, isSwipedBack, onTitle, onStateChange, onFailure, onClose, onMessage } = props;
  const view = useRef<WebView>(null);
  const url = useRef(uri);
  const [hasCome, setCome] = useState(false);
  /** Android has ended the page for want of memory, and its view is of no more use. */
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

  /** Android shows new windows nowhere. iPhones open them in this one. */
  function openHere(address: string) {
    if (/^https?:/i.test(address)) view.current?.injectJavaScript(`location.href = ${JSON.stringify(address)}`);
  }

  /** Android's apps may not show pages that come without a safe line, its browsers may. */
  const openInBrowser = (address: string, canGoBack: boolean) =>
    links.open(address).then(() => (canGoBack ? view.current?.goBack() : onClose?.()), onFailure);

  if (isGone) return null;
  return (
    <WebView
      ref={view}
      source={{ uri }}
      originWhitelist={schemes}
      automaticallyAdjustContentInsets={false}
      allowsInlineMediaPlayback
      // Android's would tell every page, unasked, where the phone is, as soon as the app may know it.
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
