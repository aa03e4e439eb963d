import type { ArtPhoto } from '@/api/photos';

const largestFile = 20_000_000;
const longestStretch = 5000;

/** Very large or very long pictures would only be a strip or a long wait in a list. */
export const isForLists = ({ img_path, width, height, size }: ArtPhoto) =>
  Boolean(img_path) && width > 0 && height > 0 && size <= largestFile && Math.abs(height - width) <= longestStretch;
