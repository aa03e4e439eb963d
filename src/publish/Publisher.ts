import { isAnswered } from '@/services/openReply';
import { toastUnkept } from '@/services/storageFull';
import { Tools } from '@/services/Tools';
import { comingWorks } from '@/templates/comingWorks';
import type { PublishChoices, PublishItem, SaveOption } from '@/templates/draftRecords';
import { changeDrafts, putAside, workingDraft } from '@/templates/drafts';

import { downloadNft, saveToCameraRoll } from './albumCopies';
import { mayRepeatWork, type Publication, type Published, publishWorks } from './publishWorks';
import { takeName } from './takeName';

/** What an editor hands over. */
export interface FinishedPicture {
  /** The picture, or the pictures, were made by an editor, which keeps a working draft of them. */
  hasWorksPhoto?: boolean;
  startFromPhotoEditor?: boolean;
  /** The one picture, with what it was made of. */
  image?: PublishItem;
  /** Several pages of an editor, each with what it was made of. */
  images?: PublishItem[];
  template?: { templateId?: number | string };
}

export const finishedPictures = ({ image, images = [] }: FinishedPicture) => (image ? [image] : images);

export interface Outcome {
  /** Absent when the picture was only saved. */
  published?: Published;
  /** What was really done: the album may have refused the picture. */
  saveOption: SaveOption;
}

export type Work = Omit<Publication, 'publicationId' | 'templateId' | 'arrived' | 'onRequest'>;

/**
 * Takes the work of one screen to where its choices say: to the server, to the album, into the draft box.
 * Its working draft goes only when the work has arrived.
 */
export class Publisher {
  /** Addresses of the pictures that the album has. */
  private inAlbum = new Set<string>();
  private albumCopies = Promise.resolve(true);

  /** So that a further try only sends what is missing. */
  private readonly arrived: Publication['arrived'] = new Map();

  constructor(
    private readonly finished: FinishedPicture,
    private readonly comingWork: string,
  ) {}

  /** Nothing comes of it when the user doesn't want to repeat it, or knows why the picture couldn't be saved. */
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
    const { arrived } = this;
    const published = await publishWorks({ ...work, publicationId: name, templateId, arrived, onRequest }).catch(
      async (failure) => {
        // A refusal says nothing of an earlier try.
        if (isAnswered(failure)) isOwed = isUnanswered;
        await giveBack(isOwed);
        throw failure;
      },
    );
    keep();
    // The next one made of the picture is another work, to the same music. Somebody may be writing about it already.
    const isBegun = comingWorks.get(this.comingWork).choices !== decided;
    if (!isBegun) comingWorks.change(this.comingWork, { choices: { selectedMusic: choices.selectedMusic } });
    if (enableNFT && hasWorksPhoto && saveOption === 1) void downloadNft(published.works.images ?? []);
    return { published, saveOption: (await albumCopies) ? 1 : 0 };
  }

  /** The finished pictures, which the album can have as they are. Recorded ones come back from the server. */
  private picturesToCopy(enableNFT: boolean): PublishItem[] {
    const { hasWorksPhoto, startFromPhotoEditor } = this.finished;
    return enableNFT || !(hasWorksPhoto || startFromPhotoEditor) ? [] : finishedPictures(this.finished);
  }

  /** Whether nothing will be published. */
  isOnlySaved = ({ saveOption }: PublishChoices, enableNFT: boolean) =>
    saveOption === 2 && this.picturesToCopy(enableNFT).length > 0;

  /** A second try needs no second copies: it waits for the first, and saves what that couldn't. */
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

  /** Puts what the picture was made of into the draft box, in place of what is there of it. Answers whether it is there. */
  async saveDraft(): Promise<boolean> {
    const made = this.finished.image?.template;
    if (!made) return false;
    try {
      await putAside({ ...made, ...comingWorks.get(this.comingWork) });
      Tools.toast('已保存至“我的”->“草稿箱”');
      return true;
    } catch (failure) {
      toastUnkept(failure, '草稿没有保存成功，请重试');
      return false;
    }
  }
}
