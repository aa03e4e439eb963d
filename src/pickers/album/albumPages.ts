import { type AssetType, type PickedImage, withinEditor } from '@/models/pickedPictures';
import { album } from '@/platform/album';
import { leastSide } from '@/platform/pictureSizes';
import { Permissions } from '@/services/Permissions';
import type { FetchPage } from '@/widgets/PagedLoader';

/** Some screens full, so that a quick scroll doesn't meet the end. */
const PAGE_SIZE = 90;

interface Question {
  assetType?: AssetType;
  skipGifs?: boolean;
  /** All albums when absent. */
  albumId?: string;
}

const isGif = ({ filename }: PickedImage) => filename.toUpperCase().includes('.GIF');

/** The pages of an album, the newest pictures first. A page on which nothing can be shown is passed over. */
export function albumPages({ assetType = 'Photos', skipGifs, albumId }: Question): FetchPage<PickedImage> {
  /** Where each page begins, by its number; the first has none. */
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
