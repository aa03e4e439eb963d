/**
 * Short notices over the whole app. Any code shows one here; `ToastHost` of the kit draws them.
 */
import type { ReactNode } from 'react';

import { Siblings } from './Siblings';

export interface ToastOptions {
  /** Points: positive from the top edge, negative from the bottom edge. */
  position: number;
  /** Milliseconds; 2000 when absent. */
  duration?: number;
  opacity?: number;
  /** Content that brings its own frame, such as the banner across the top. */
  bare?: boolean;
  /** What iPhones read out of content that is drawn. */
  words?: string;
  onHidden?: () => void;
}

/** The row across the top of the screen that announces a chat message or a personal notice. */
export interface Banner {
  /** Address of the sender's picture. */
  avatar?: string;
  title: string;
  /** Cut to one line. */
  line: string;
  onPress: () => void;
}

export interface Toast extends ToastOptions {
  id: number;
  content: ReactNode | { banner: Banner };
}

export type ToastHandle = number;

let toasts: readonly Toast[] = [];
let lastId = 0;
const listeners = new Set<() => void>();

function change(next: readonly Toast[]) {
  toasts = next;
  for (const listener of listeners) listener();
}

export function showToast(content: Toast['content'], options: ToastOptions): ToastHandle {
  const id = ++lastId;
  // Two texts in one place can't be read.
  const others = toasts.filter(({ bare, position }) => bare || position !== options.position);
  change([...others, { ...options, id, content }]);
  setTimeout(() => hideToast(id), options.duration ?? 2000);
  return id;
}

let lastBanner: ToastHandle = 0;

/** For screens that show what a banner tells of. */
export const hideBanner = () => hideToast(lastBanner);

/**
 * In place of the one before. A press takes the banner away and then does what it is for. Whoever has chosen the
 * professional edition was promised that there are none.
 */
export function showBanner(banner: Banner): ToastHandle | null {
  hideBanner();
  if (globalThis.isAppPro) return null;
  const onPress = () => {
    hideToast(toast);
    // What it opens would lie below them.
    Siblings.destroy();
    banner.onPress();
  };
  const toast = showToast(
    { banner: { ...banner, onPress } },
    {
      position: 0,
      duration: 5000,
      bare: true,
      words: `${banner.title}，${banner.line}`,
    },
  );
  lastBanner = toast;
  return toast;
}

export function hideToast(handle: ToastHandle): void {
  const toast = toasts.find((each) => each.id === handle);
  if (!toast) return;
  change(toasts.filter((each) => each !== toast));
  toast.onHidden?.();
}

export const toastStore = {
  subscribe(listener: () => void) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
  current: () => toasts,
};
