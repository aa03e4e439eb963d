/**
 * Stores unfinished pictures: the working drafts of open editors, and the draft box with the drafts that users have
 * saved.
 */
import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';

import { showMentions } from '@/models/mentionMarkup';
import { serviceTime } from '@/platform/clock';
import { keyValue } from '@/platform/keyValue';
import { inTurn } from '@/platform/promises';
import { tabs } from '@/platform/tabs';
import { storeNoted, takeNoted } from '@/services/closingNotes';
import { jsonStore } from '@/services/jsonStore';
import { whyUnkept } from '@/services/storageFull';
import { toast } from '@/services/tools/feedback';

import { comingWorks } from './comingWorks';
import type { ComingWork, DraftRecord, KeptDraft, MarkupDraft } from './draftRecords';
import { findPictures, keepPictures, removeUnusedPictures, takePictures } from './keptPictures';
import { textOfValue } from './markup/encoding';
import { isSame } from './plainRecords';

const workingKey = 'template-draft';
const boxKey = 'draft-box';
const boxSize = 10;
/** The key for the latest changes of a browser page that was closed. */
const note = 'draft';

const oneByOne = <Result>(step: () => Promise<Result>) => inTurn('drafts', () => tabs.exclusively('drafts', step));

const keyAt = (tab: number) => (tab === 0 ? workingKey : `${workingKey}-${tab}`);

/** Each browser tab has working drafts of its own. */
const ownKey = async () => keyAt(await tabs.number());

/**
 * Returns the working drafts under this key, newest first. There are several if one editor was opened on top of
 * another.
 */
const readAt = async (key: string) => [(await jsonStore.get<KeptDraft | KeptDraft[]>(key)) ?? []].flat();

/**
 * Gives an id to drafts of earlier versions of the app, which had none. It is derived from the draft, so that the draft
 * has the same id each time, even if it can't be stored with it because storage is full.
 */
function withIds(drafts: KeptDraft[]): KeptDraft[] {
  if (drafts.every(({ publicationId }) => publicationId)) return drafts;
  const idOf = (draft: KeptDraft) => bytesToHex(md5(utf8ToBytes(JSON.stringify(draft))));
  return drafts.map((draft) => ({ ...draft, publicationId: draft.publicationId || idOf(draft) }));
}

const storeAt = (key: string, drafts: KeptDraft[]) =>
  drafts.length > 0 ? jsonStore.set(key, drafts) : jsonStore.remove(key);

/** Returns the working drafts of this tab. If it has none, takes over those of a browser tab that was closed. */
async function findLeft(): Promise<KeptDraft[]> {
  const key = await ownKey();
  const own = await readAt(key);
  if (own.length > 0) return own;
  const open = (await tabs.openNumbers()).map(keyAt);
  const left = (await keyValue.getAllKeys()).find((other) => other.startsWith(workingKey) && !open.includes(other));
  if (!left) return [];
  const drafts = await readAt(left);
  await storeAt(key, drafts);
  await jsonStore.remove(left);
  return drafts;
}

/** Prevents the message from appearing after every change while storage is full. */
let isToldUnkept = false;

function tellUnkept(failure: unknown): void {
  const why = whyUnkept(failure);
  if (why && !isToldUnkept) toast(`修改没有自动保存：${why}`);
  isToldUnkept = why !== undefined;
}

/** Changes the stored working drafts. If this fails, they stay unchanged. */
const changeWorking = (change: (drafts: KeptDraft[]) => KeptDraft[]) =>
  oneByOne(async () => {
    const key = await ownKey();
    const changed = change(withIds(await readAt(key)));
    await storeAt(key, JSON.parse(await keepPictures(JSON.stringify(changed))));
    isToldUnkept = false;
  }).catch(tellUnkept);

/** Deletes the pictures that no draft uses any more. If this fails, the next call deletes them. */
const clearPictures = () => oneByOne(removeUnusedPictures).catch(() => undefined);

const withPictures = <Value>(stored: Value): Value => JSON.parse(findPictures(JSON.stringify(stored)));

/** Whether the user has started a new picture since the app was opened. */
let isNew = false;

/** Adds a draft at the beginning of the list, and removes the previous draft of the same work. */
const withDraft = (draft: KeptDraft, drafts: KeptDraft[]) => [
  draft,
  ...drafts.filter(({ publicationId }) => publicationId !== draft.publicationId),
];

/**
 * A change of the data that drafts contain about their work. It applies to drafts with the publication id `name`, or
 * only to those for which `isWanted` returns true.
 */
type DraftChange = [name: string, changed: Partial<ComingWork>, isWanted?: (draft: KeptDraft) => boolean];

/** The working drafts of both editors. */
export const workingDraft = {
  write(draft: KeptDraft): Promise<void> {
    isNew = true;
    return storeNoted(note, draft, () => changeWorking((drafts) => withDraft(draft, drafts)));
  },

  /** Returns the working drafts, newest first. */
  read: (): Promise<KeptDraft[]> =>
    oneByOne(async () => {
      const stored = await findLeft();
      const noted = takeNoted<KeptDraft>(note);
      const left = noted.reduce((drafts, draft) => withDraft(draft, drafts), withIds(stored));
      const drafts = await takePictures(left);
      if (drafts !== stored) await storeAt(await ownKey(), drafts).catch(() => undefined);
      return withPictures(drafts);
    }),

  /** Changes the data about a work. If two drafts then have the same publication id, only the newer one is kept. */
  changeWork: (...[name, changed, isWanted = () => true]: DraftChange) =>
    changeWorking((drafts) =>
      drafts
        .map((draft) => (draft.publicationId === name && isWanted(draft) ? { ...draft, ...changed } : draft))
        .filter(
          ({ publicationId }, index, all) => all.findIndex((other) => other.publicationId === publicationId) === index,
        ),
    ),

  /** Returns the pictures that were unfinished when the app was closed. */
  async readLeft(): Promise<KeptDraft[]> {
    const drafts = await workingDraft.read();
    // When a draft is deleted while an editor shows its pictures, their copies stay until the next start.
    void clearPictures();
    return isNew ? [] : drafts;
  },

  /** Deletes the working draft of a work that was published or discarded. */
  async remove(name?: string): Promise<void> {
    await changeWorking((drafts) => drafts.filter(({ publicationId }) => publicationId !== name));
    await clearPictures();
  },
};

/** Changes the author's choices for a work, and stores them with its working draft if there is one. */
export function decide(comingWork: string, changed: ComingWork['choices']): void {
  const { publicationId, choices } = withDecision(comingWork, changed);
  void workingDraft.changeWork(publicationId, { choices });
}

/**
 * Stores choices with which a work is being sent. Entries of the draft box that could replace the work later get them,
 * too, unless they have other ones.
 */
export function decideForAll(comingWork: string, changed: ComingWork['choices']): void {
  decide(comingWork, changed);
  const { publicationId, choices } = comingWorks.get(comingWork);
  const complete = (kept: KeptDraft) => {
    const own = { ...kept.choices };
    // If the author has made the work public or its template available, the entry follows the last publication again.
    if (choices.isPublic) own.isPublic ||= undefined;
    if (choices.templateOption) own.templateOption ||= undefined;
    return { ...kept, choices: { ...changed, ...own } };
  };
  void Draft.change(publicationId, complete).catch(() => undefined);
}

/** Changes the data about a work in all drafts, both in the working drafts and in the draft box. */
export async function changeDrafts(...change: DraftChange): Promise<void> {
  await workingDraft.changeWork(...change);
  await Draft.changeWork(...change).catch(() => undefined);
}

export const albumDraft = (comingWork: string): KeptDraft => ({ version: 'album', ...comingWorks.get(comingWork) });

/** Changes the author's choices for a work without an editor, whose pictures come directly from the album. */
export function decideOnAlbumWork(comingWork: string, changed: ComingWork['choices']): void {
  withDecision(comingWork, changed);
  void workingDraft.write(albumDraft(comingWork));
}

function withDecision(comingWork: string, changed: ComingWork['choices']): ComingWork {
  comingWorks.change(comingWork, { choices: { ...comingWorks.get(comingWork).choices, ...changed } });
  return comingWorks.get(comingWork);
}

async function withOwnPictures(draft: DraftRecord): Promise<DraftRecord> {
  const found = { preview: draft.preview, content: JSON.parse(draft.content) };
  const { preview, content } = await takePictures(found);
  return content === found.content ? draft : { ...draft, preview, content: JSON.stringify(content) };
}

/** Whether a draft belongs to the work with this publication id. */
const isOf = ({ content }: DraftRecord, name?: string) => content.includes(`"publicationId":${JSON.stringify(name)}`);

const isAt = ({ create_at }: DraftRecord, time?: number) => String(create_at) === String(time);

/** An entry of the draft box. */
export class Draft implements DraftRecord {
  create_at: number;
  preview: string;
  content: string;
  subject: string;

  constructor({ create_at, preview, content, subject }: DraftRecord) {
    this.create_at = create_at;
    this.content = content;
    // Drafts of templates from other users may contain values of any type here, but the draft box needs strings.
    this.preview = textOfValue(preview);
    this.subject = textOfValue(subject);
  }

  /**
   * Adds the draft at the top of the draft box, and removes its previous version, which was saved at the time
   * `savedAt`. If the box is full, the oldest draft is deleted. Resolves with the time that identifies the new entry.
   */
  async save(savedAt?: number): Promise<number> {
    const { publicationId }: KeptDraft = JSON.parse(this.content);
    await oneByOne(async () => {
      const [preview] = JSON.parse(await keepPictures(JSON.stringify([this.preview])));
      const content = await keepPictures(this.content);
      await jsonStore.update<DraftRecord[]>(boxKey, (stored) => {
        const drafts = stored ?? [];
        this.create_at = freeTime(this.create_at, drafts);
        const ofWork = drafts.filter((draft) => isOf(draft, publicationId));
        const replaced = savedAt ?? ofWork.at(-1)?.create_at;
        // If the app was closed right after a draft had been saved, the same draft is saved again at the next start.
        const saved = ofWork.filter((draft) => isSame(JSON.parse(draft.content), JSON.parse(content)));
        const others = drafts.filter((draft) => !isAt(draft, replaced) && !saved.includes(draft));
        return [{ ...this, preview, content }, ...others].slice(0, boxSize);
      });
    });
    await clearPictures();
    return this.create_at;
  }

  /** Returns all drafts, newest first, or an empty list if the draft box can't be read. */
  static query(): Promise<DraftRecord[]> {
    return oneByOne(async () => {
      const stored = (await jsonStore.get<DraftRecord[]>(boxKey)) ?? [];
      const drafts = await Promise.all(stored.map((draft) => withOwnPictures(draft).catch(() => draft)));
      const isChanged = drafts.some((draft, index) => draft !== stored[index]);
      if (isChanged) await jsonStore.set(boxKey, drafts).catch(() => undefined);
      return withPictures(drafts).map((draft) => new Draft(draft));
    }).catch(() => []);
  }

  static async delete({ create_at }: Pick<DraftRecord, 'create_at'>): Promise<'delete OK'> {
    const isOther = (draft: DraftRecord) => !isAt(draft, create_at);
    await oneByOne(() => jsonStore.update<DraftRecord[]>(boxKey, (stored) => (stored ?? []).filter(isOther)));
    await clearPictures();
    return 'delete OK';
  }

  /** Changes all entries of the draft box that belong to the work with this publication id. */
  static async change(name: string, change: (kept: KeptDraft) => KeptDraft): Promise<void> {
    const changed = (draft: DraftRecord) =>
      isOf(draft, name) ? { ...draft, content: JSON.stringify(change(JSON.parse(draft.content))) } : draft;
    await oneByOne(() => jsonStore.update<DraftRecord[]>(boxKey, (stored) => (stored ?? []).map(changed)));
  }

  /** Changes the data about a work in all entries of the draft box. */
  static changeWork(...[name, changed, isWanted = () => true]: DraftChange): Promise<void> {
    return Draft.change(name, (kept) => (isWanted(kept) ? { ...kept, ...changed } : kept));
  }

  static async removeAll(): Promise<void> {
    await oneByOne(() => jsonStore.remove(boxKey));
    await clearPictures();
  }
}

/** Copies the pictures that were downloaded after drafts with them had been stored (`keepDownload`). */
export async function copyDownloads(): Promise<void> {
  await changeWorking((drafts) => drafts);
  await Draft.query();
}

/**
 * Saves an unfinished work in the draft box, and resolves with its new `savedAt`. The promise rejects if the draft
 * couldn't be stored.
 */
export function putAside({ savedAt, ...draft }: KeptDraft): Promise<number> {
  const create_at = Math.floor(serviceTime() / 1000);
  const save = (kept: KeptDraft, replaced?: number) =>
    new Draft({ create_at, content: JSON.stringify(kept), ...entryOf(kept) }).save(replaced);
  const published = comingWorks.findInProgress(draft.publicationId);
  if (!published) return save(draft, savedAt);
  // An earlier version of the picture is being published. The entry that it was made from stays, because the
  // publication may fail. If its response is lost, even because the app is closed, publishing this draft replaces that
  // work.
  const { publicationId } = published;
  return save({ ...draft, publicationId, isUnanswered: true }, savedAt === published.savedAt ? 0 : savedAt);
}

/** Saves the work of an open screen in the draft box. Saving it again replaces that entry. */
export async function saveInBox(comingWork: string, draft: KeptDraft): Promise<void> {
  const savedAt = await putAside(draft);
  comingWorks.change(comingWork, { savedAt });
  await workingDraft.changeWork(comingWorks.get(comingWork).publicationId, { savedAt });
}

/** Returns the picture and the text with which the draft box shows a draft. */
function entryOf(draft: KeptDraft): Pick<DraftRecord, 'preview' | 'subject'> {
  if (draft.version === 'album') {
    const { pictures = [], video, title, description = '' } = draft.choices ?? {};
    const preview = video?.thumb ?? pictures.find((picture) => typeof picture === 'object')?.uri ?? '';
    return { preview, subject: title || showMentions(description) || '无内容' };
  }
  const isPaged = draft.version === 'v2';
  const { preview, defaultImage } = isPaged ? draft : draft.template;
  // `preview` shows the template with its original photo, so the user's photo takes precedence.
  return {
    preview: defaultImage?.uri || preview || '',
    subject: (isPaged ? textsOf(draft) : sentenceOf(draft)) || '无内容',
  };
}

const sentenceOf = ({ template, elements = [], predefinedElements = [] }: MarkupDraft): string | undefined =>
  [...Object.values(template.components ?? {}), ...elements, ...predefinedElements]
    .flatMap(({ data = {} }) => Object.entries(data))
    .find(
      ([name, field]) => (field.dataType === 'sentence-content' || name === 'sentenceContent') && field.default,
    )?.[1].default;

/** Returns the texts of a photo document. Lines that name the author of a verse come last. */
function textsOf(draft: Extract<KeptDraft, { version: 'v2' }>): string {
  const texts = (draft.pages ?? [draft])
    .flatMap(({ components }) => components)
    .flatMap(({ type, data: { text } }) => (text && (type === 'text' || type === 'art-text') ? `${text}\n` : []));
  const isSignature = (text: string) => /^(--|—)/.test(text);
  return [...texts.filter((text) => !isSignature(text)), ...texts.filter(isSignature)].join('');
}

/** Returns a time that no other draft has, because the time identifies the draft. */
function freeTime(time: number, drafts: DraftRecord[]): number {
  return drafts.some(({ create_at }) => create_at === time) ? freeTime(time + 1, drafts) : time;
}
