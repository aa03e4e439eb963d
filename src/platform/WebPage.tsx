import { useImperativeHandle, useRef } from 'react';
import { View } from 'react-native';
import { WebView } from 'react-native-webview';

import type { WebPageProps } from './WebPage.types';

const closing = 'webview://close';

/** A page of the web that fills its place. */
export function WebPage({ ref, uri, onTitle, onStateChange, onFailure, onClose, onMessage }: WebPageProps) {
  const view = useRef<WebView>(null);
  const url = useRef(uri);
  useImperativeHandle(
    ref,
    () => ({
      goBack: () => view.current?.goBack(),
      reload: () => view.current?.reload(),
      postMessage(text, origin) {
        if (URL.canParse(url.current) && new URL(url.current).origin === origin) view.current?.postMessage(text);
      },
    }),
    [],
  );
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
      onError={onFailure}
      // The package's own is for developers.
      renderError={() => <View style={{ flex: 1 }} />}
      onMessage={onMessage && (({ nativeEvent }) => onMessage(nativeEvent.data, nativeEvent.url))}
    />
  );
}
