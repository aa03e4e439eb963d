import { useSyncExternalStore } from 'react';

import type { AssetType, PickedImage } from '@/models/pickedPictures';
import { otherFormat } from '@/platform/videoFault';
import { toast } from '@/services/tools/feedback';

const DEFAULT_MAX = 9;

/** Video formats that iPhones can't play. The albums of Android phones may contain such files. */
const ofOtherFormat = /\.(webm|mkv|avi|wmv|flv|mpe?g|ts)$/i;

/** The pictures that are selected in a picker, in the order of their selection. */
export class Selection {
  images: readonly PickedImage[] = [];
  readonly allowMax: number;
  private listeners = new Set<() => void>();

  constructor(
    allowMax: number | undefined,
    private assetType: AssetType = 'Photos',
  ) {
    this.allowMax = allowMax || DEFAULT_MAX;
  }

  subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  set(images: readonly PickedImage[]) {
    this.images = images;
    for (const listener of this.listeners) listener();
  }

  /**
   * Returns the number on a picture's badge: 1 for the picture that was selected first, 0 for pictures that aren't
   * selected.
   */
  numberOf({ id }: PickedImage): number {
    return this.images.findIndex((image) => image.id === id) + 1;
  }

  get isFull() {
    return this.images.length >= this.allowMax;
  }

  toggle(image: PickedImage) {
    if (this.numberOf(image)) this.set(this.images.filter(({ id }) => id !== image.id));
    else if (ofOtherFormat.test(image.filename)) toast(otherFormat);
    else if (!this.isFull) this.set([...this.images, image]);
    else this.tellFull();
  }

  /** Shows a toast with the maximum number of pictures that can be selected. */
  tellFull() {
    toast(`最多选择${this.allowMax}${this.assetType === 'Videos' ? '个视频' : '张图片'}`);
  }

  /** Selects as many of these pictures as the maximum allows. */
  add(images: PickedImage[]) {
    const all = [...this.images, ...images];
    this.set(all.slice(0, this.allowMax));
    if (all.length > this.allowMax) this.tellFull();
  }

  /** Returns a copy of the selected pictures. If nothing is selected, shows a toast and returns null. */
  take(): PickedImage[] | null {
    if (this.images.length > 0) return [...this.images];
    toast(this.assetType === 'Videos' ? '请选择视频' : '请选择图片');
    return null;
  }
}

export const useSelectedImages = (selection: Selection) =>
  useSyncExternalStore(selection.subscribe, () => selection.images);

const unused = () => () => {};

/**
 * Returns the number on a picture's badge, or null if the picture can't be selected because the maximum is reached.
 * Components re-render only when this value changes.
 */
export const useNumber = (image: PickedImage, selection?: Selection) =>
  useSyncExternalStore(selection?.subscribe ?? unused, () => {
    const number = selection?.numberOf(image) ?? 0;
    return number === 0 && selection?.isFull ? null : number;
  });
