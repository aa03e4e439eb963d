import { isAnswered } from '@/services/openReply';
import { toastUnkept } from '@/services/storageFull';
import { Tools } from '@/services/Tools';
import { comingWorks } from '@/templates/comingWorks';
import type { PublishChoices, PublishItem, SaveOption } from '@/templates/draftRecords';
import { changeDrafts, saveInBox, workingDraft } from '@/templates/drafts';

import { downloadNft, saveToCameraRoll } from './albumCopies';
import { mayRepeatWork, type Publication, type Published, publishWorks } from './publishWorks';
import { takeName } from './takeName';

/** What an editor passes to the publish screen. */
export interface FinishedPicture {
  /** Whether the pictures were made by an editor, which stores a working draft of them. */
  hasWorksPhoto?: boolean;
  startFromPhotoEditor?: boolean;
  /** A single picture, with the document that it was made from. */
  image?: PublishItem;
  /** Several pages of an editor, each with the document that it was made from. */
  images?: PublishItem[];
  template?: { templateId?: number | string };
}

export const finishedPictures = ({ image, images = [] }: FinishedPicture) => (image ? [image] : images);

export interface Outcome {
  /** The published work. Undefined if the picture was only saved. */
  published?: Published;
  /**
   * What was actually done with the work: published, saved or both. Differs from the author's choice if the picture
   * couldn't be saved to the album.
   */
  saveOption: SaveOption;
}

export type Work = Pick<Publication, 'items' | 'video' | 'choices' | 'enableNFT' | 'onProgress'>;

/**
 * Publishes the work of one publish screen, or saves it to the album or the draft box, depending on the author's
 * choices. The working draft is deleted only after the work has arrived.
 */
export class Publisher {
  /** URIs of the pictures that have already been saved to the album. */
  private inAlbum = new Set<string>();
  private albumCopies = Promise.resolve(true);

  /** Files that have already been uploaded, so that another attempt only uploads the missing ones. */
  private readonly arrived: Publication['arrived'] = new Map();

  constructor(
    private readonly finished: FinishedPicture,
    private readonly comingWork: string,
  ) {}

  /**
   * Resolves with undefined if the author decides not to repeat a publication that may have succeeded, or if the
   * picture couldn't be saved. In that case the author has already seen the error.
   */
  async publish(work: Work): Promise<Outcome | undefined> {
    const { choices, enableNFT } = work;
    const { hasWorksPhoto, template } = this.finished;
    const { saveOption } = choices;
    const copied = saveOption === 0 ? [] : this.picturesToCopy(enableNFT);
    const albumCopies = copied.length > 0 && this.saveCopies(copied);
    if (albumCopies && saveOption === 2) {
      if (!(await albumCopies)) return undefined;
      const isDraftDone = choices.templateOption !== 3 || (await this.saveDraft());
      if (isDraftDone) void workingDraft.remove(comingWorks.get(this.comingWork).publicationId);
      return { saveOption };
    }

    const { choices: decided } = comingWorks.get(this.comingWork);
    const { name, isUnanswered, giveBack, keep } = await takeName(this.comingWork);
    let isOwed = isUnanswered;
    if (isUnanswered && !(await mayRepeatWork())) {
      await giveBack(isOwed);
      return undefined;
    }
    const templateId = hasWorksPhoto ? template?.templateId : undefined;
    const onRequest = () => changeDrafts(name, { isUnanswered: (isOwed = true) });
    let wasLost = isUnanswered;
    const onLostResponse = () => void (wasLost = true);
    const sending = { publicationId: name, isUnanswered, templateId, arrived: this.arrived, onRequest, onLostResponse };
    const published = await publishWorks({ ...work, ...sending }).catch(async (failure) => {
      // If the service refuses this attempt, an earlier attempt may still have succeeded.
      if (isAnswered(failure)) isOwed = wasLost;
      await giveBack(isOwed);
      throw failure;
    });
    keep();
    // The next work made from this picture starts without these choices, except for the music. If the author has
    // already made choices for it, they stay.
    const isBegun = comingWorks.get(this.comingWork).choices !== decided;
    if (!isBegun) comingWorks.change(this.comingWork, { choices: { selectedMusic: choices.selectedMusic } });
    if (enableNFT && hasWorksPhoto && saveOption === 1) void downloadNft(published.works.images ?? []);
    return { published, saveOption: (await albumCopies) ? 1 : 0 };
  }

  /**
   * Returns the finished pictures that are saved to the album. If their origin is recorded, the server's copies are
   * downloaded instead.
   */
  private picturesToCopy(enableNFT: boolean): PublishItem[] {
    const { hasWorksPhoto, startFromPhotoEditor } = this.finished;
    return enableNFT || !(hasWorksPhoto || startFromPhotoEditor) ? [] : finishedPictures(this.finished);
  }

  /** Whether the work is only saved and not published. */
  isOnlySaved = ({ saveOption }: PublishChoices, enableNFT: boolean) =>
    saveOption === 2 && this.picturesToCopy(enableNFT).length > 0;

  /**
   * Saves pictures to the album. Another call waits for the previous one, and saves only the pictures that are missing.
   */
  private saveCopies(pictures: PublishItem[]): Promise<boolean> {
    this.albumCopies = this.albumCopies.then(async () => {
      for (const { uri } of pictures) {
        if (this.inAlbum.has(uri)) continue;
        if (!(await saveToCameraRoll(uri))) return false;
        this.inAlbum.add(uri);
      }
      return true;
    });
    return this.albumCopies;
  }

  /**
   * Saves the document of the picture to the draft box, where it replaces its previous version. Resolves with whether
   * the draft was saved.
   */
  async saveDraft(): Promise<boolean> {
    const made = this.finished.image?.template;
    if (!made) return false;
    try {
      await saveInBox(this.comingWork, { ...made, ...comingWorks.get(this.comingWork) });
      Tools.toast('已保存至“我的”->“草稿箱”');
      return true;
    } catch (failure) {
      toastUnkept(failure, '草稿没有保存成功，请重试');
      return false;
    }
  }
}
