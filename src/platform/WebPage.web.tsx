import { createElement, type SyntheticEvent } from 'react';

import type { WebPageProps } from './WebPage.types';

/** Pages of other sites keep their titles to themselves. */
function titleOf({ currentTarget }: SyntheticEvent<HTMLIFrameElement>) {
  return currentTarget.contentDocument?.title;
}

/** A page of the web that fills its place. It can't take the app's own page elsewhere. */
export function WebPage({ uri, onTitle }: WebPageProps) {
  // A "javascript:" address would run as the app itself.
  const isWebAddress = /^https?:/i.test(uri);
  return createElement('iframe', {
    src: isWebAddress ? uri : 'about:blank',
    sandbox: 'allow-scripts allow-same-origin allow-forms allow-popups',
    style: { flex: 1, width: '100%', border: 0 },
    onLoad(event: SyntheticEvent<HTMLIFrameElement>) {
      const title = titleOf(event);
      if (title) onTitle?.(title);
    },
  });
}
