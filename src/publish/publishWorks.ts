/** Publishes a work: uploads its pictures and those of its templates, and then sends the work itself. */
import type { WorksPublishRequest, WorksRecord } from '@/api/works';
import { reasonOf } from '@/models/ask';
import { alerts } from '@/platform/alerts';
import { deployment } from '@/platform/deployment';
import { overBreaks } from '@/platform/overBreaks';
import { videoStill } from '@/platform/videoStill';
import { API } from '@/services/endpoints';
import { OtherSender, rememberSender } from '@/services/sender';
import { mayRepeat } from '@/services/sendOnce';
import { whyUnkept } from '@/services/storageFull';
import { Tools } from '@/services/Tools';
import type { ArrivedFiles, UploadItem } from '@/services/uploads';
import type { PublishChoices, PublishItem, PublishVideo } from '@/templates/draftRecords';

import { getTemplateInfo, type TemplateInfo } from './templateInfo';

export interface Publication {
  /**
   * The id of the publication. It stays the same in all attempts, so that the service doesn't create a second work if
   * only a response was lost.
   */
  publicationId: string;
  /** Whether the response to an earlier attempt was lost, so the work may already be published. */
  isUnanswered: boolean;
  items: PublishItem[];
  /** The video, which is published instead of pictures. */
  video?: PublishVideo;
  choices: PublishChoices;
  /** Whether the origin of the pictures is recorded. */
  enableNFT: boolean;
  /** The template of the catalogue that the pictures were made with. */
  templateId?: number | string;
  /** Files that earlier attempts have already uploaded. */
  arrived: ArrivedFiles;
  /** Called with the uploaded fraction of the pictures, from 0 to 1. */
  onProgress?: (sent: number) => void;
  /** Called when all files have been uploaded. The work itself is sent after the promise has resolved. */
  onRequest: () => Promise<void>;
  /** Called when the response was lost and the work may be sent again. */
  onLostResponse: () => void;
}

export interface Published {
  worksId: number;
  works: WorksRecord;
}

/**
 * The timeout of the request in milliseconds. A slow server may need this long to process many pictures. After that,
 * the author can try again.
 */
const patience = 2 * 60 * 1000;

/** Thrown when files couldn't be uploaded. Contains the texts for an alert. */
class UploadFailure extends Error {
  constructor(
    readonly title: string,
    message?: string,
  ) {
    super(message);
  }
}

/**
 * Shows why a work wasn't published. An author who has left the form is also told which work is meant, and by `hint`
 * how to continue.
 */
export function tellPublishFailure(failure: any, hint?: string) {
  const isUpload = failure instanceof UploadFailure;
  const otherwise = failure instanceof OtherSender ? failure.message : '网络似乎不太给力～';
  const reason = isUpload ? failure.title : reasonOf(failure, otherwise);
  if (hint) Tools.alert('作品没有发布', `${reason}\n${hint}`);
  else if (isUpload) Tools.alert(reason, failure.message);
  else Tools.toast(reason);
}

/** Adds a size of 0 to pictures without a size, such as files made by an editor. Their size isn't used. */
const withSize = <Item extends { uri: string }>(item: Item): UploadItem => ({ width: 0, height: 0, ...item });

interface Sent {
  isPublic: boolean;
  imageFiles: string[];
  videoStill: string | undefined;
  templates: TemplateInfo['templates'] | null;
  templateImages: string[] | null;
}

/** Optional fields are required here, so that the compiler reports new fields that `makeRequest` doesn't set. */
type WholeRequest = { [Field in keyof Required<WorksPublishRequest>]: WorksPublishRequest[Field] };

function makeRequest(publication: Publication, sent: Sent): WholeRequest {
  const { publicationId, isUnanswered, items, video, choices, enableNFT, templateId } = publication;
  const { description, mentions, tags, originalOption, shareOption, templateOption, geolocation, title } = choices;
  return {
    publicationId,
    isUnanswered,
    description,
    mentions,
    tags: tags.join(','),
    categories: [],
    originalOption,
    allowShare: shareOption === 0 ? 1 : 0,
    enableNFT,
    templateId: templateId ?? 0,
    templateOption,
    geolocation,
    // A video has its own sound, so it gets no background music.
    music: video ? null : choices.selectedMusic,
    hasVideo: video !== undefined,
    imageDescriptions: items.map((item) => item.description ?? ''),
    title,
    ...sent,
  };
}

const makeStill = ({ uri }: PublishVideo) =>
  videoStill(uri).catch((failure) => Promise.reject(new UploadFailure(whyUnkept(failure) ?? '视频打不开，请换一个')));

/** Asks the author whether to publish again, if the work may already have been published. */
export const mayRepeatWork = () =>
  mayRepeat({
    title: '作品可能已经发布了',
    text: '发布时网络断开了，没有收到答复。可以先到“我的”里看看，以免重复发布',
    repeat: '再次发布',
  });

/** Asks an author who has returned to a picture while it is being published whether to publish it again. */
export const mayPublishAgain = () =>
  new Promise<boolean>((resolve) =>
    alerts.show('这张图片正在发布', '如果再发布一次，会有两件作品', [
      { text: '取消', onPress: () => resolve(false) },
      { text: '再次发布', onPress: () => resolve(true) },
    ]),
  );

/** Publishes a work. Rejects with an `UploadFailure` or with the error of `post`. */
export async function publishWorks(publication: Publication): Promise<Published> {
  const { video, choices, onProgress, arrived } = publication;
  const items: PublishItem[] = video ? [video] : publication.items;
  const checkSender = rememberSender();
  // The pro edition has no feeds to show works in. The author can change the edition during the upload.
  const isPublic = choices.isPublic && !globalThis.isAppPro;
  const still = video && deployment.get('wantsVideoStills') && (await makeStill(video));
  Tools.UMeng.Event('UploadWorks');
  const addresses = await uploadMultiple({
    items: (still ? [...items, still] : items).map(withSize),
    oss: false,
    scene: 'works',
    onProgress,
    arrived,
  }).catch(({ message }) => Promise.reject(new UploadFailure(message)));
  const sent: Sent = {
    isPublic,
    imageFiles: addresses.slice(0, items.length),
    videoStill: addresses[items.length],
    templates: null,
    templateImages: null,
  };
  if (choices.templateOption > 0) {
    const { templates, images } = getTemplateInfo(items);
    sent.templates = templates;
    sent.templateImages = await uploadMultiple({
      items: images.map(withSize),
      oss: false,
      scene: 'works-template',
      arrived,
    }).catch(({ message }) => Promise.reject(new UploadFailure('模板包含的原图上传失败了', message)));
  }
  const data = makeRequest(publication, sent);
  await publication.onRequest();
  const publish = async () => {
    checkSender();
    return post({ url: API.works.publish, data, timeout: patience, alertOnError: false });
  };
  const { worksId, works } = await overBreaks(publish, async () => {
    publication.onLostResponse();
    return (data.isUnanswered = await mayRepeatWork());
  });
  return { worksId, works };
}
