import { useSyncExternalStore } from 'react';

import type { AssetType, PickedImage } from '@/models/pickedPictures';
import { otherFormat } from '@/platform/videoFault';
import { toast } from '@/services/tools/feedback';

const DEFAULT_MAX = 9;

/** Android's album has videos that iPhones don't play. */
const ofOtherFormat = /\.(webm|mkv|avi|wmv|flv|mpe?g|ts)$/i;

/** The pictures chosen in one picker, in the order of choice. */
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

  /** The number that a picture shows: 1 for the first chosen, 0 for one that isn't. */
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

  /** Tells how many can be chosen. */
  tellFull() {
    toast(`最多选择${this.allowMax}${this.assetType === 'Videos' ? '个视频' : '张图片'}`);
  }

  /** Chooses as many of them as there are places left. */
  add(images: PickedImage[]) {
    const all = [...this.images, ...images];
    this.set(all.slice(0, this.allowMax));
    if (all.length > this.allowMax) this.tellFull();
  }

  /** A copy for the hand-over, or null after telling the user that nothing is chosen. */
  take(): PickedImage[] | null {
    if (this.images.length > 0) return [...this.images];
    toast(this.assetType === 'Videos' ? '请选择视频' : '请选择图片');
    return null;
  }
}

export const useSelectedImages = (selection: Selection) =>
  useSyncExternalStore(selection.subscribe, () => selection.images);

const unused = () => () => {};

/** The picture's number; null while it can't be chosen because all places are taken. Draws again when just this changes. */
export const useNumber = (image: PickedImage, selection?: Selection) =>
  useSyncExternalStore(selection?.subscribe ?? unused, () => {
    const number = selection?.numberOf(image) ?? 0;
    return number === 0 && selection?.isFull ? null : number;
  });
