import { useState } from 'react';

import { BasePage } from '@/kit/BasePage';
import { WebPage } from '@/platform/WebPage';

interface Props {
  url: string;
  /** The page's own title when absent. */
  title?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    webview: Props;
  }
}

/** Shows a page of the web inside the app. */
export default function MyWebView({ url, title }: Props) {
  const [pageTitle, setPageTitle] = useState<string>();
  return (
    <BasePage navItems={{ title: { text: title ?? pageTitle } }}>
      <WebPage uri={url} onTitle={setPageTitle} />
    </BasePage>
  );
}
