import type { AlbumAsset } from '@/platform/contracts';
import { fileAddress } from '@/services/fileNames';
import { Images } from '@/services/Images';
import type { PublishVideo } from '@/templates/draftRecords';

/** A video of the album, as it is published. A draft keeps whatever file its records name, so it has one address. */
export const albumVideo = ({ uri, filename, width, height, playableDuration, fileSize }: AlbumAsset): PublishVideo => ({
  uri: fileAddress(Images.resolveAsset(uri, filename)),
  filename,
  width,
  height,
  playableDuration,
  fileSize,
});
