import type { ArtPhoto } from '@/api/photos';

const largestFile = 20_000_000;
const longestStretch = 5000;

/**
 * Whether a picture is suitable for lists. Very large files take too long to load there, and very long pictures would
 * be reduced to a thin strip.
 */
export const isForLists = ({ img_path, width, height, size }: ArtPhoto) =>
  Boolean(img_path) && width > 0 && height > 0 && size <= largestFile && Math.abs(height - width) <= longestStretch;
