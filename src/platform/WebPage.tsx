import { WebView } from 'react-native-webview';

import type { WebPageProps } from './WebPage.types';

/** A page of the web that fills its place. */
export function WebPage({ uri, onTitle }: WebPageProps) {
  return (
    <WebView
      source={{ uri }}
      style={{ flex: 1, backgroundColor: 'transparent' }}
      onNavigationStateChange={({ loading, title }) => {
        if (!loading && title) onTitle?.(title);
      }}
    />
  );
}
