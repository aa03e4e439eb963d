/** What the create button leads to: a picture or a video, from the album to its editor. */
import { OptionSheet } from '@/kit/OptionSheet';
import type { AlbumAsset } from '@/platform/contracts';
import { albumVideo } from '@/publish/albumVideo';
import { Navigator } from '@/services/navigation/Navigator';
import { isAllowed, Permissions } from '@/services/Permissions';
import { Tools } from '@/services/Tools';
import { comingWorks } from '@/templates/comingWorks';

/** Without a handle of its own it moves through that of the screen in front. */
const navigator = new Navigator();

export function showCreateSheet() {
  OptionSheet.show([
    { subject: '图片', onPress: () => setTimeout(choosePictures, 300) },
    { subject: '视频', onPress: () => setTimeout(chooseVideo, 500) },
  ]);
}

async function withPhotos(go: () => void) {
  if (await isAllowed(Permissions.requestPhotos())) go();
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
        onNext: editPictures,
      },
      true,
    );
  });
}

/** The editor takes the picker's place. */
function editPictures(images: AlbumAsset[], picker: Navigator) {
  const chosen = images.length === 1 ? { image: images[0], isBatch: false } : { images, isBatch: true };
  picker.replace('photoEditorIndex', chosen);
}

function chooseVideo() {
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

/** What was written about the last video stays for whoever goes back to choose another, until it is published. */
let comingWork: string | undefined;

function publishVideo([picked]: AlbumAsset[], picker: Navigator) {
  const video = albumVideo(picked);
  const last = comingWork ? comingWorks.get(comingWork) : undefined;
  // The work of this video may have arrived without an answer.
  const isAgain = last?.isUnanswered && last.choices.video?.uri === video.uri;
  if (!isAgain) comingWork = comingWorks.begin({ choices: { ...last?.choices, video } });
  picker.replace('worksPublish', { startFromPublish: true, comingWork });
}
