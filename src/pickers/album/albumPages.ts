import { type AssetType, type PickedImage, withinEditor } from '@/models/pickedPictures';
import { album } from '@/platform/album';
import { leastSide } from '@/platform/pictureSizes';
import { Permissions } from '@/services/Permissions';
import type { FetchPage } from '@/widgets/PagedLoader';

/** The number of pictures per page. Pages are several screens long, so that fast scrolling rarely reaches their end. */
const PAGE_SIZE = 90;

interface Question {
  assetType?: AssetType;
  skipGifs?: boolean;
  /** The album whose pictures are loaded. By default, the pictures of all albums are loaded. */
  albumId?: string;
}

const isGif = ({ filename }: PickedImage) => filename.toUpperCase().includes('.GIF');

/**
 * Returns a function that loads the pages of an album, newest pictures first. Pages without any picture that can be
 * shown are skipped.
 */
export function albumPages({ assetType = 'Photos', skipGifs, albumId }: Question): FetchPage<PickedImage> {
  /** The cursor at which each page starts, by page number. The first page has no cursor. */
  const starts: (string | null)[] = [];

  return async (page) => {
    if (page === 1) await Permissions.requestPhotos();
    let after = starts[page];
    const items: PickedImage[] = [];
    do {
      const { assets, cursor } = await album.assets({
        type: assetType,
        albumId,
        first: PAGE_SIZE,
        after: after ?? undefined,
      });
      after = cursor;
      const shown = assets.filter(
        (asset) => Math.min(asset.width, asset.height) >= leastSide && !(skipGifs && isGif(asset)),
      );
      items.push(...shown.map(withinEditor));
    } while (items.length === 0 && after);
    starts[page + 1] = after;
    return { items, hasMore: after !== null };
  };
}
