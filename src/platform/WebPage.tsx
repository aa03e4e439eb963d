import { useImperativeHandle, useRef, useState } from 'react';
import { View } from 'react-native';
import { WebView } from 'react-native-webview';

import type { WebPageProps } from './WebPage.types';

const closing = 'webview://close';

/** A page of the web that fills its place. */
export function WebPage(props: WebPageProps) {
  const { ref, uri, isSwipedBack, onTitle, onStateChange, onFailure, onClose, onMessage } = props;
  const view = useRef<WebView>(null);
  const url = useRef(uri);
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
  if (isGone) return null;
  return (
    <WebView
      ref={view}
      source={{ uri }}
      originWhitelist={['http://*', 'https://*', 'webview://*']}
      automaticallyAdjustContentInsets={false}
      style={{ flex: 1, backgroundColor: 'transparent' }}
      onShouldStartLoadWithRequest={(request) => {
        if (request.url !== closing) return true;
        onClose?.();
        return false;
      }}
      onNavigationStateChange={({ url: shown, loading, canGoBack, title }) => {
        url.current = shown;
        onStateChange?.({ url: shown, loading, canGoBack });
        if (!loading && title) onTitle?.(title);
      }}
      allowsBackForwardNavigationGestures={isSwipedBack}
      onError={onFailure}
      onContentProcessDidTerminate={onFailure}
      onRenderProcessGone={() => {
        setGone(true);
        onFailure?.();
      }}
      // The package's own is for developers.
      renderError={() => <View style={{ flex: 1 }} />}
      onMessage={onMessage && (({ nativeEvent }) => onMessage(nativeEvent.data, nativeEvent.url))}
    />
  );
}
