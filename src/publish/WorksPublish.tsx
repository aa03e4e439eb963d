import { useEffect, useState } from 'react';

import type { PickedImage } from '@/models/pickedPictures';
import { typeOf } from '@/platform/fileNames';
import { videoStill } from '@/platform/videoStill';
import { Tools } from '@/services/Tools';
import type { PublishVideo } from '@/templates/draftRecords';
import { decide } from '@/templates/drafts';

import { albumVideo } from './albumVideo';
import { DescriptionField } from './DescriptionField';
import { MusicBar } from './MusicBar';
import { OriginalRow, PlaceRow, PrivacyRow, SaveRow, TemplateRow } from './OptionRows';
import { PublishImageGrid } from './PublishImageGrid';
import { PublishPage } from './PublishPage';
import { PublishVideoItem } from './PublishVideoItem';
import { ChosenTags, Suggestions } from './TagChips';
import { type PublishForm, type PublishParams, usePublishForm } from './usePublishForm';

declare module '@/services/navigation/routes' {
  interface Routes {
    worksPublish: PublishParams;
  }
}

/** The maximum length of videos in seconds, unless the service sets another one for the user. */
const usualLength = 60;

function isTooLong({ playableDuration = 0 }: Pick<PublishVideo, 'playableDuration'>): boolean {
  const longest = User.allowMaxVideoLength || usualLength;
  if (playableDuration <= longest) return false;
  Tools.toast(`发布的视频时长不能超过${longest}秒，请重新选择`, { position: 'center' });
  return true;
}

const hasStill = ({ thumb = '' }: PublishVideo) => typeOf(thumb).startsWith('image/');

/** Adds a preview picture and the correct size to the video. Phones may report the size before rotation. */
function useStill({ comingWork, choices: { video } }: PublishForm) {
  useEffect(() => {
    if (!video || hasStill(video)) return;
    let isOther = false;
    videoStill(video.uri).then(
      ({ uri: thumb, width, height }) => isOther || decide(comingWork, { video: { ...video, thumb, width, height } }),
      () => undefined,
    );
    return () => {
      isOther = true;
    };
  }, [comingWork, video]);
}

/** The form to publish a video or pictures as a work. */
export default function WorksPublish(params: PublishParams) {
  const { music, image, hasWorksPhoto, startFromPhotoEditor } = params;
  const form = usePublishForm(params);
  const { isForReaders } = form;
  const { video } = form.choices;
  useStill(form);
  const [images, setImages] = useState(image ? [image] : []);
  const [isDragging, setDragging] = useState(false);

  function chooseVideo([picked]: PickedImage[]) {
    if (!picked || isTooLong(picked)) return;
    form.decide({ video: albumVideo(picked) });
  }

  function publish() {
    if (!form.mayPublish()) return;
    if (!video && images.length === 0) return Tools.alert('请选择要发布的图片或视频');
    if (!video || !isTooLong(video)) void form.publish({ items: images, video, enableNFT: false });
  }

  return (
    <PublishPage
      form={form}
      navItems={{ rightItem: { text: isForReaders ? '发布' : '保存' }, onRight: publish }}
      isDragging={isDragging}
    >
      {music && !video && <MusicBar {...form} />}
      <DescriptionField {...form} />
      {isForReaders && <ChosenTags {...form} />}
      {isForReaders && <Suggestions {...form} />}
      {video ? (
        <PublishVideoItem video={video} onRemoveVideo={() => form.decide({ video: undefined })} />
      ) : (
        <PublishImageGrid images={images} onChange={setImages} onDrag={setDragging} onVideosSelected={chooseVideo} />
      )}
      {isForReaders && <PlaceRow {...form} />}
      {isForReaders && <PrivacyRow {...form} />}
      {(hasWorksPhoto || startFromPhotoEditor) && <SaveRow {...form} />}
      {isForReaders && <OriginalRow {...form} />}
      {!video && images.some(({ template }) => template) && <TemplateRow {...form} />}
    </PublishPage>
  );
}
