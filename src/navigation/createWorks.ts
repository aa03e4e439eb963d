/** What the create button leads to: a picture or a video, from the album to its editor. */
import type { AlbumAsset } from '@/platform/contracts';
import { OptionSheet } from '@/kit/OptionSheet';
import { fileAddress } from '@/services/fileNames';
import { Images } from '@/services/Images';
import { Navigator } from '@/services/navigation/Navigator';
import { Permissions } from '@/services/Permissions';
import { Tools } from '@/services/Tools';

/** The picker closes itself right after it has handed over, and the next move has to come after that one. */
const AFTER_PICKER = 500;

/** Without a handle of its own it moves through that of the screen in front. */
const navigator = new Navigator();

export function showCreateSheet() {
  OptionSheet.show([
    { subject: '图片', onPress: () => setTimeout(choosePictures, 300) },
    { subject: '视频', onPress: () => setTimeout(chooseVideo, 500) },
  ]);
}

/** The permission service tells the user about a refusal, which ends the way here. */
async function withPhotos(go: () => void) {
  try {
    await Permissions.requestPhotos();
  } catch {
    return;
  }
  go();
}

function choosePictures() {
  return withPhotos(() => {
    Tools.UMeng.Event('StartImage');
    navigator.push(
      'imagePickerNft',
      {
        startFromPhotos: true,
        skipGifs: true,
        allowMax: 12,
        multiple: true,
        onNext: (images: AlbumAsset[]) => setTimeout(() => editPictures(images), AFTER_PICKER),
      },
      true,
    );
  });
}

function editPictures(images: AlbumAsset[]) {
  const chosen = images.length === 1 ? { image: images[0], isBatch: false } : { images, isBatch: true };
  navigator.push('photoEditorIndex', chosen, true);
}

function chooseVideo() {
  return withPhotos(() => {
    Tools.UMeng.Event('StartVideo');
    navigator.push('imagePickerLocal', {
      multiple: true,
      allowMax: 1,
      assetType: 'Videos',
      onNext: ([video]: AlbumAsset[]) => setTimeout(() => publishVideo(video), AFTER_PICKER),
    });
  });
}

function publishVideo(video: AlbumAsset) {
  const uri = fileAddress(Images.resolveAsset(video.uri, video.filename));
  navigator.push('worksPublish', { video: { ...video, uri, orgURI: video.uri }, startFromPublish: true });
}
