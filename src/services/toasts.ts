/**
 * Toasts and banners, which appear above the whole app. Any code can show them with `showToast` and `showBanner`.
 * `ToastHost` in `kit` renders them.
 */
import type { ReactNode } from 'react';

import { Siblings } from './Siblings';

export interface ToastOptions {
  /** The distance of the toast from the top edge in points, or from the bottom edge if negative. */
  position: number;
  /** How long the toast is visible, in milliseconds. The default is 2000. */
  duration?: number;
  opacity?: number;
  /** True if the content has its own background, such as the banner at the top of the screen. */
  bare?: boolean;
  /** The text that screen readers on iPhones read aloud if the content isn't a string. */
  words?: string;
  onHidden?: () => void;
}

/** The banner at the top of the screen that announces a chat message or a personal notice. */
export interface Banner {
  /** The URL of the sender's avatar. */
  avatar?: string;
  title: string;
  /** The text of the banner, which is shortened to one line. */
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
  // Two toasts at the same position would overlap, so the new toast replaces the old one.
  const others = toasts.filter(({ bare, position }) => bare || position !== options.position);
  change([...others, { ...options, id, content }]);
  setTimeout(() => hideToast(id), options.duration ?? 2000);
  return id;
}

let lastBanner: ToastHandle = 0;

/** Hides the current banner. Called by screens that already show what the banner announces. */
export const hideBanner = () => hideToast(lastBanner);

/**
 * Shows a banner, which replaces the previous one. When the user taps the banner, it closes and `onPress` is called.
 * The pro edition promises its users that it shows no banners.
 */
export function showBanner(banner: Banner): ToastHandle | null {
  hideBanner();
  if (globalThis.isAppPro) return null;
  const onPress = () => {
    hideToast(toast);
    // Open overlays would cover the screen that the banner opens.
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
