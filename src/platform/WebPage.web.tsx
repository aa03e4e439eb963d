import { type SyntheticEvent, useEffect, useImperativeHandle, useRef, useState } from 'react';

import type { WebPageProps } from './WebPage.types';

const closing = 'webview://close';

/** What a page tells of itself; one of another site tells nothing. */
function read({ contentDocument }: HTMLIFrameElement) {
  return contentDocument ? { title: contentDocument.title, url: contentDocument.URL } : undefined;
}

/**
 * A page of the web that fills its place. It can't take the app's own page elsewhere. The pages that it
 * leads to are remembered here, since the browser's own history belongs to the whole app.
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
   * A page that is linked takes the place of the one before: in the browser's history it would stay when the frame has
   * gone, and Back would do nothing. Browsers without this interface do that, and leave a page open that asks to be closed.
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
    // What the browser shows in place of a page is foreign to it.
    if (!page && uri.startsWith(`${window.location.origin}/`)) onFailure?.();
  }

  // A "javascript:" address would run as the app itself.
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
