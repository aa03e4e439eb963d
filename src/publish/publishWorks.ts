/** The way of a work to the server: its pictures, those of its templates, then the work itself. */
import type { WorksPublishRequest, WorksRecord } from '@/api/works';
import { reasonOf } from '@/models/ask';
import { deployment } from '@/platform/deployment';
import { overBreaks } from '@/platform/overBreaks';
import { videoStill } from '@/platform/videoStill';
import { API } from '@/services/endpoints';
import { mayRepeat } from '@/services/sendOnce';
import { Tools } from '@/services/Tools';
import type { ArrivedFiles, UploadItem } from '@/services/uploads';
import type { PublishChoices, PublishItem, PublishVideo } from '@/templates/draftRecords';

import { getTemplateInfo, type TemplateInfo } from './templateInfo';

export interface Publication {
  /** The same at every try: when only the answer to one was lost, the next doesn't make a second work. */
  publicationId: string;
  items: PublishItem[];
  /** In place of pictures. */
  video?: PublishVideo;
  choices: PublishChoices;
  /** Records the pictures' origin. */
  enableNFT: boolean;
  /** The catalogue's template that the pictures were made with. */
  templateId?: number | string;
  /** What the tries before have brought to the server. */
  arrived: ArrivedFiles;
  /** Told how much of the pictures has gone out, from 0 to 1. */
  onProgress?: (sent: number) => void;
  /** Awaited when all files have arrived, before the work itself goes out. */
  onRequest: () => Promise<void>;
}

export interface Published {
  worksId: number;
  works: WorksRecord;
}

/** Time for a slow server to look at many pictures. Whoever waits for a lost answer can then try again. */
const patience = 2 * 60 * 1000;

/** Files that didn't reach the server, in words for an alert. */
class UploadFailure extends Error {
  constructor(
    readonly title: string,
    message?: string,
  ) {
    super(message);
  }
}

export function tellPublishFailure(failure: any) {
  if (failure instanceof UploadFailure) Tools.alert(failure.title, failure.message);
  else Tools.toast(reasonOf(failure, '网络似乎不太给力～'));
}

/** The pictures that editors make are files of their own, whose size nobody asks for. */
const withSize = <Item extends { uri: string }>(item: Item): UploadItem => ({ width: 0, height: 0, ...item });

interface Sent {
  imageFiles: string[];
  videoStill: string | undefined;
  templates: TemplateInfo['templates'] | null;
  templateImages: string[] | null;
}

/** Also what may be absent is named, so that the compiler asks for a new field here. */
type WholeRequest = { [Field in keyof Required<WorksPublishRequest>]: WorksPublishRequest[Field] };

function makeRequest(publication: Publication, sent: Sent): WholeRequest {
  const { publicationId, items, video, choices, enableNFT, templateId } = publication;
  const { description, mentions, tags, originalOption, shareOption, templateOption, geolocation, title } = choices;
  return {
    publicationId,
    description,
    mentions,
    tags: tags.join(','),
    categories: [],
    // The pro edition has no feeds to show works in.
    isPublic: choices.isPublic && !globalThis.isAppPro,
    originalOption,
    allowShare: shareOption === 0 ? 1 : 0,
    enableNFT,
    templateId: templateId ?? 0,
    templateOption,
    geolocation,
    // A video has its own sound.
    music: video ? null : choices.selectedMusic,
    hasVideo: video !== undefined,
    imageDescriptions: items.map((item) => item.description ?? ''),
    title,
    ...sent,
  };
}

const makeStill = ({ uri }: PublishVideo) =>
  videoStill(uri).catch(() => Promise.reject(new UploadFailure('视频打不开，请换一个')));

/** Asked when nobody knows whether the work is there. */
export const mayRepeatWork = () =>
  mayRepeat({
    title: '作品可能已经发布了',
    text: '发布时网络断开了，没有收到答复。可以先到“我的”里看看，以免重复发布',
    repeat: '再次发布',
  });

/** Rejects with an `UploadFailure`, or with what `post` rejects with. */
export async function publishWorks(publication: Publication): Promise<Published> {
  const { video, choices, onProgress, arrived } = publication;
  const items: PublishItem[] = video ? [video] : publication.items;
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
  const publish = () => post({ url: API.works.publish, data, timeout: patience, alertOnError: false });
  const { worksId, works } = await overBreaks(publish, mayRepeatWork);
  return { worksId, works };
}
