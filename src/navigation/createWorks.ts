/**
 * The create button's menu: the user picks pictures from the album for the editor, or a video for the publish screen.
 */
import { OptionSheet } from '@/kit/OptionSheet';
import type { AlbumAsset } from '@/platform/contracts';
import { albumVideo } from '@/publish/albumVideo';
import { Navigator } from '@/services/navigation/Navigator';
import { isAllowed, Permissions } from '@/services/Permissions';
import { Tools } from '@/services/Tools';
import { comingWorks } from '@/templates/comingWorks';

export function showCreateSheet() {
  const navigator = new Navigator();
  OptionSheet.show([
    { subject: '图片', onPress: () => setTimeout(() => void choosePictures(navigator), 300) },
    { subject: '视频', onPress: () => setTimeout(() => void chooseVideo(navigator), 500) },
  ]);
}

async function withPhotos(go: () => void) {
  if (await isAllowed(Permissions.requestPhotos())) go();
}

function choosePictures(navigator: Navigator) {
  return withPhotos(() => {
    Tools.UMeng.Event('StartImage');
    navigator.push('imagePickerNft', {
      startFromPhotos: true,
      skipGifs: true,
      allowMax: 12,
      multiple: true,
      onNext: editPictures,
    });
  });
}

/** Replaces the album picker with the editor. */
function editPictures(images: AlbumAsset[], picker: Navigator) {
  const chosen = images.length === 1 ? { image: images[0], isBatch: false } : { images, isBatch: true };
  picker.replace('photoEditorIndex', chosen);
}

function chooseVideo(navigator: Navigator) {
  return withPhotos(() => {
    Tools.UMeng.Event('StartVideo');
    navigator.push('imagePickerLocal', {
      multiple: true,
      allowMax: 1,
      assetType: 'Videos',
      onNext: publishVideo,
    });
  });
}

/**
 * The id of the unpublished work that the last chosen video will become. If the user goes back to choose another video,
 * the title and other choices of that work are reused.
 */
let comingWork: string | undefined;
EventEmitter.addListener('user-logout', () => (comingWork = undefined));

function publishVideo([picked]: AlbumAsset[], picker: Navigator) {
  const video = albumVideo(picked);
  const known = comingWork ? comingWorks.get(comingWork) : undefined;
  // While that work is being published, its text isn't offered for another one.
  const last = comingWorks.findInProgress(known?.publicationId) ? undefined : known;
  // The user chose the same video again after a publication without a response. That work may have been published, so
  // its id is reused to avoid a duplicate.
  const isAgain = last?.isUnanswered && last.choices.video?.uri === video.uri;
  if (!isAgain) comingWork = comingWorks.begin({ choices: { ...last?.choices, video } });
  picker.replace('worksPublish', { startFromPublish: true, comingWork });
}
