import { uniqueName } from '@/platform/fileNames';
import { toastUnkept } from '@/services/storageFull';
import { Tools } from '@/services/Tools';
import { Draft } from '@/templates/drafts';
import { draftEntry } from '@/templates/draftEntry';
import { TemplateData } from '@/templates/TemplateData';

import { downloadNft, saveToCameraRoll } from './albumCopies';
import type { PublishChoices, SaveOption } from './choices';
import { type Publication, type Published, publishWorks } from './publishWorks';
import type { PublishItem } from './templateInfo';

/** What an editor hands over. */
export interface FinishedPicture {
  /** The picture, or the pictures, were made by an editor, which keeps a working draft of them. */
  hasWorksPhoto?: boolean;
  startFromPhotoEditor?: boolean;
  /** The one picture, with what it was made of. */
  image?: PublishItem;
  template?: { templateId?: number | string };
  /** The name that the next try goes under. The editor writes it into the working draft. */
  publication?: { id: string };
}

export interface Outcome {
  /** Absent when the picture was only saved. */
  published?: Published;
  /** What was really done: the album may have refused the picture. */
  saveOption: SaveOption;
}

type Work = Omit<Publication, 'id' | 'templateId'>;

/**
 * Takes the work of one screen to where its choices say: to the server, to the album, into the draft box.
 * The editor's working draft goes only when the work has arrived.
 */
export class Publisher {
  private albumCopy?: Promise<boolean>;
  private isInDraftBox = false;

  private readonly publication;

  constructor(private readonly finished: FinishedPicture) {
    this.publication = finished.publication ?? { id: uniqueName() };
  }

  /** Nothing comes of it when the picture was only to be saved and couldn't be; the user knows why. */
  async publish(work: Work): Promise<Outcome | undefined> {
    const { choices, enableNFT } = work;
    const { hasWorksPhoto, template } = this.finished;
    const { saveOption } = choices;
    const copied = saveOption === 0 ? undefined : this.pictureToCopy(enableNFT);
    const albumCopy = copied && this.saveCopy(copied.uri);
    if (albumCopy && saveOption === 2) {
      if (!(await albumCopy)) return undefined;
      const isDraftDone = choices.templateOption !== 3 || (await this.saveDraft());
      if (isDraftDone) this.removeWorkingDraft();
      return { saveOption };
    }

    const templateId = hasWorksPhoto ? template?.templateId : undefined;
    const { id } = this.publication;
    // Whoever goes back and publishes something else meanwhile makes another work.
    this.publication.id = uniqueName();
    const published = await publishWorks({ ...work, id, templateId }).catch((failure) => {
      this.publication.id = id;
      throw failure;
    });
    this.removeWorkingDraft();
    if (enableNFT && hasWorksPhoto && saveOption === 1) void downloadNft(published.works.images ?? []);
    return { published, saveOption: (await albumCopy) ? 1 : 0 };
  }

  /** The finished picture, which the album can have as it is. Recorded ones come back from the server. */
  private pictureToCopy(enableNFT: boolean): PublishItem | undefined {
    const { hasWorksPhoto, startFromPhotoEditor, image } = this.finished;
    return (hasWorksPhoto || startFromPhotoEditor) && !enableNFT ? image : undefined;
  }

  /** Whether nothing will be published. */
  isOnlySaved = ({ saveOption }: PublishChoices, enableNFT: boolean) =>
    saveOption === 2 && this.pictureToCopy(enableNFT) !== undefined;

  /** A second try needs no second copy. */
  private saveCopy(uri: string): Promise<boolean> {
    this.albumCopy ??= saveToCameraRoll(uri).then((isSaved) => {
      if (!isSaved) this.albumCopy = undefined;
      return isSaved;
    });
    return this.albumCopy;
  }

  private removeWorkingDraft() {
    if (this.finished.hasWorksPhoto) TemplateData.removeDraft();
  }

  /** Puts what the picture was made of into the draft box, once. Answers whether it is there. */
  async saveDraft(): Promise<boolean> {
    const made = this.finished.image?.template;
    if (!made || this.isInDraftBox) return this.isInDraftBox;
    this.isInDraftBox = true;
    try {
      if (made.version === 'v2') await TemplateData.saveDraftNew(made);
      else await new Draft(draftEntry(made)).save();
      Tools.toast('已保存至“我的”->“草稿箱”');
    } catch (failure) {
      this.isInDraftBox = false;
      toastUnkept(failure, '草稿没有保存成功，请重试');
    }
    return this.isInDraftBox;
  }
}
