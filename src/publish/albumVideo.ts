import type { AlbumAsset } from '@/platform/contracts';
import { fileAddress } from '@/services/fileNames';
import { Images } from '@/services/Images';
import type { PublishVideo } from '@/templates/draftRecords';

/**
 * Converts a video of the photo album to a record for publishing. The record contains only one URI of the video,
 * because a draft stores a copy of every file that its record refers to.
 */
export const albumVideo = ({ uri, filename, width, height, playableDuration, fileSize }: AlbumAsset): PublishVideo => ({
  uri: fileAddress(Images.resolveAsset(uri, filename)),
  filename,
  width,
  height,
  playableDuration,
  fileSize,
});
