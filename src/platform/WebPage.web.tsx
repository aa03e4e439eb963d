import { type SyntheticEvent, useEffect, useImperativeHandle, useRef, useState } from 'react';

import type { WebPageProps } from './WebPage.types';

const closing = 'webview://close';

/**
 * Returns the title and the address of the page in a frame, or undefined for another site's page, which scripts can't
 * read.
 */
function read({ contentDocument }: HTMLIFrameElement) {
  return contentDocument ? { title: contentDocument.title, url: contentDocument.URL } : undefined;
}

/**
 * A web page that fills its container. It runs in a sandbox, so that it can't navigate the app itself to another page.
 * The visited pages are stored here, because the browser's history belongs to the whole app.
 */
export function WebPage({ ref, uri, onTitle, onStateChange, onFailure, onClose, onMessage }: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const visited = useRef<string[]>([]);
  const [loads, setLoads] = useState(0);

  useImperativeHandle(
    ref,
    () => ({
      goBack() {
        visited.current.pop();
        const before = visited.current.pop();
        if (before) frame.current?.contentWindow?.location.replace(before);
      },
      reload() {
        if (frame.current && read(frame.current)) frame.current.contentWindow?.location.reload();
        else setLoads((count) => count + 1);
      },
      postMessage: (text, origin) => frame.current?.contentWindow?.postMessage(text, origin),
    }),
    [],
  );

  useEffect(() => {
    if (!onMessage) return;
    function hear({ source, origin, data }: MessageEvent) {
      if (source === frame.current?.contentWindow && typeof data === 'string') onMessage?.(data, origin);
    }
    window.addEventListener('message', hear);
    return () => window.removeEventListener('message', hear);
  }, [onMessage]);

  /**
   * Makes a linked page replace the current entry in the browser's history. An additional entry would remain after the
   * frame was removed, and the Back button would then do nothing. Browsers without the Navigation API do add such
   * entries, and don't close pages that navigate to "webview://close".
   */
  function followLinks({ navigation, location }: Window) {
    navigation?.addEventListener('navigate', (event) => {
      const { destination, navigationType, formData, downloadRequest } = event;
      const isClosing = destination.url === closing;
      const isLink = navigationType === 'push' && !destination.sameDocument && !formData && downloadRequest === null;
      if (!isClosing && !isLink) return;
      event.preventDefault();
      if (isClosing) onClose?.();
      else location.replace(destination.url);
    });
  }

  function onLoad({ currentTarget }: SyntheticEvent<HTMLIFrameElement>) {
    const page = read(currentTarget);
    if (page && page.url !== visited.current.at(-1)) visited.current.push(page.url);
    onStateChange?.({ url: page?.url ?? uri, loading: false, canGoBack: visited.current.length > 1 });
    if (page?.title) onTitle?.(page.title);
    if (page) followLinks(currentTarget.contentWindow!);
    // If a page of the app's own site can't be read, the browser shows an error page in its place.
    if (!page && uri.startsWith(`${window.location.origin}/`)) onFailure?.();
  }

  // A `javascript:` address would run its script with all rights of the app itself.
  const isWebAddress = /^https?:/i.test(uri);
  return (
    <iframe
      key={`${uri}#${loads}`}
      ref={frame}
      src={isWebAddress ? uri : 'about:blank'}
      sandbox="allow-scripts allow-same-origin allow-forms allow-popups allow-downloads"
      style={{ flex: 1, width: '100%', border: 0 }}
      onLoad={onLoad}
    />
  );
}
