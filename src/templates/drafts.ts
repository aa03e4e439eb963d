/** Unfinished pictures in the store: the one in the making, and the box of those put aside. */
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

const workingKey = 'template-draft';
const boxKey = 'draft-box';
const boxSize = 10;
/** The last changes of a page that was closed. */
const note = 'draft';

const oneByOne = <Result>(step: () => Promise<Result>) => inTurn('drafts', () => tabs.exclusively('drafts', step));

const keyAt = (place: number) => (place === 0 ? workingKey : `${workingKey}-${place}`);

/** In each tab of a browser a picture of its own may be in the making. */
const ownKey = async () => keyAt(await tabs.place());

/** The pictures in the making there, the newest first: one editor can lie over another. */
const readAt = async (key: string) => [(await jsonStore.get<KeptDraft | KeptDraft[]>(key)) ?? []].flat();

const storeAt = (key: string, drafts: KeptDraft[]) =>
  drafts.length > 0 ? jsonStore.set(key, drafts) : jsonStore.remove(key);

/** What was left here, or else in a tab that is closed. */
async function findLeft(): Promise<KeptDraft[]> {
  const key = await ownKey();
  const own = await readAt(key);
  if (own.length > 0) return own;
  const open = (await tabs.openPlaces()).map(keyAt);
  const left = (await keyValue.getAllKeys()).find((other) => other.startsWith(workingKey) && !open.includes(other));
  if (!left) return [];
  const drafts = await readAt(left);
  await storeAt(key, drafts);
  await jsonStore.remove(left);
  return drafts;
}

/** As long as there is no room every change would tell it again. */
let isToldUnkept = false;

function tellUnkept(failure: unknown): void {
  const why = whyUnkept(failure);
  if (why && !isToldUnkept) toast(`修改没有自动保存：${why}`);
  isToldUnkept = why !== undefined;
}

/** A failure leaves the drafts as they were. */
const changeWorking = (change: (drafts: KeptDraft[]) => KeptDraft[]) =>
  oneByOne(async () => {
    const key = await ownKey();
    const changed = change(await readAt(key));
    await storeAt(key, JSON.parse(await keepPictures(JSON.stringify(changed))));
    isToldUnkept = false;
  }).catch(tellUnkept);

/** For steps whose failure leaves nothing worse than files that the next one clears away. */
const clearPictures = () => oneByOne(removeUnusedPictures).catch(() => undefined);

const withPictures = <Value>(stored: Value): Value => JSON.parse(findPictures(JSON.stringify(stored)));

/** A template as an editor can open it, with copies of its pictures that last as long as a draft names them. */
export const withLastingPictures = <Template>(template: Template): Promise<Template> =>
  oneByOne(async () => withPictures(await takePictures(template)));

/** Something was begun since the app was opened. */
let isNew = false;

/** On top, in place of what was kept of the same work. */
const withDraft = (draft: KeptDraft, drafts: KeptDraft[]) => [
  draft,
  ...drafts.filter(({ publicationId }) => publicationId !== draft.publicationId),
];

/** A change in what drafts know of their work. `isWanted` leaves out some of the drafts with this publication's name. */
type DraftChange = [name: string, changed: Partial<ComingWork>, isWanted?: (draft: KeptDraft) => boolean];

/** The pictures in the making, of any editor. */
export const workingDraft = {
  write(draft: KeptDraft): Promise<void> {
    isNew = true;
    return storeNoted(note, draft, () => changeWorking((drafts) => withDraft(draft, drafts)));
  },

  /** The newest first. */
  read: (): Promise<KeptDraft[]> =>
    oneByOne(async () => {
      const stored = await findLeft();
      const left = takeNoted<KeptDraft>(note).reduce((drafts, draft) => withDraft(draft, drafts), stored);
      const drafts = await takePictures(left);
      if (drafts !== stored) await storeAt(await ownKey(), drafts).catch(() => undefined);
      return withPictures(drafts);
    }),

  /** When a change gives two drafts the same name, the newer one stays. */
  changeWork: (...[name, changed, isWanted = () => true]: DraftChange) =>
    changeWorking((drafts) =>
      drafts
        .map((draft) => (draft.publicationId === name && isWanted(draft) ? { ...draft, ...changed } : draft))
        .filter(
          ({ publicationId }, place, all) => all.findIndex((other) => other.publicationId === publicationId) === place,
        ),
    ),

  /** What was in the making when the app was closed. */
  async readLeft(): Promise<KeptDraft[]> {
    const drafts = await workingDraft.read();
    // Copies that were open when their draft went have stayed.
    void clearPictures();
    return isNew ? [] : drafts;
  },

  /** The work has arrived, or nobody wants it. */
  async remove(name?: string): Promise<void> {
    await changeWorking((drafts) => drafts.filter(({ publicationId }) => publicationId !== name));
    await clearPictures();
  },
};

/** What its author decides about a work is kept with the picture, if that is kept. */
export function decide(comingWork: string, changed: ComingWork['choices']): void {
  const { publicationId, choices } = withDecision(comingWork, changed);
  void workingDraft.changeWork(publicationId, { choices });
}

/** Changes what drafts know of the work of this name, wherever they lie. */
export async function changeDrafts(...change: DraftChange): Promise<void> {
  await workingDraft.changeWork(...change);
  await Draft.changeWork(...change).catch(() => undefined);
}

export const albumDraft = (comingWork: string): KeptDraft => ({ version: 'album', ...comingWorks.get(comingWork) });

/** The same for a work that no editor has in hand. */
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

/** Whether the work that is to come of a draft has this name. */
const isOf = ({ content }: DraftRecord, name?: string) => content.includes(`"publicationId":${JSON.stringify(name)}`);

/** An entry of the draft box. */
export class Draft implements DraftRecord {
  create_at: number;
  preview: string;
  content: string;
  subject: string;

  constructor({ create_at, preview, content, subject }: DraftRecord) {
    this.create_at = create_at;
    this.content = content;
    // What a stranger's template has in their places may be anything, and the box shows them as they are.
    this.preview = textOfValue(preview);
    this.subject = textOfValue(subject);
  }

  /** Puts the draft on top of the box, in place of what was kept of the same work. The oldest goes when there are too many. */
  async save(): Promise<void> {
    const { publicationId }: KeptDraft = JSON.parse(this.content);
    await oneByOne(async () => {
      const [preview] = JSON.parse(await keepPictures(JSON.stringify([this.preview])));
      const content = await keepPictures(this.content);
      await jsonStore.update<DraftRecord[]>(boxKey, (stored) => {
        const drafts = (stored ?? []).filter((draft) => !isOf(draft, publicationId));
        const create_at = freeTime(this.create_at, drafts);
        return [{ create_at, preview, content, subject: this.subject }, ...drafts].slice(0, boxSize);
      });
    });
    await clearPictures();
  }

  /** Newest first; an empty list also when the box can't be read. */
  static query(): Promise<DraftRecord[]> {
    return oneByOne(async () => {
      const stored = (await jsonStore.get<DraftRecord[]>(boxKey)) ?? [];
      const drafts = await Promise.all(stored.map((draft) => withOwnPictures(draft).catch(() => draft)));
      const isChanged = drafts.some((draft, place) => draft !== stored[place]);
      if (isChanged) await jsonStore.set(boxKey, drafts).catch(() => undefined);
      return withPictures(drafts).map((draft) => new Draft(draft));
    }).catch(() => []);
  }

  static async delete({ create_at }: Pick<DraftRecord, 'create_at'>): Promise<'delete OK'> {
    const isOther = (draft: DraftRecord) => String(draft.create_at) !== String(create_at);
    await oneByOne(() => jsonStore.update<DraftRecord[]>(boxKey, (stored) => (stored ?? []).filter(isOther)));
    await clearPictures();
    return 'delete OK';
  }

  /** Changes what the box knows of the work of this name. */
  static async changeWork(...[name, changed, isWanted = () => true]: DraftChange): Promise<void> {
    const change = (draft: DraftRecord) => {
      const content = isOf(draft, name) && JSON.parse(draft.content);
      return content && isWanted(content) ? { ...draft, content: JSON.stringify({ ...content, ...changed }) } : draft;
    };
    await oneByOne(() => jsonStore.update<DraftRecord[]>(boxKey, (stored) => (stored ?? []).map(change)));
  }

  static async removeAll(): Promise<void> {
    await oneByOne(() => jsonStore.remove(boxKey));
    await clearPictures();
  }
}

/** Puts an unfinished work into the box. Rejects when it couldn't be written. */
export const putAside = (draft: KeptDraft): Promise<void> =>
  new Draft({ create_at: Math.floor(serviceTime() / 1000), content: JSON.stringify(draft), ...entryOf(draft) }).save();

/** How the box shows it. */
function entryOf(draft: KeptDraft): Pick<DraftRecord, 'preview' | 'subject'> {
  if (draft.version === 'album') {
    const { pictures = [], video, title, description = '' } = draft.choices ?? {};
    const preview = video?.thumb ?? pictures.find((picture) => typeof picture === 'object')?.uri ?? '';
    return { preview, subject: title || showMentions(description) || '无内容' };
  }
  const isPaged = draft.version === 'v2';
  const { preview, defaultImage } = isPaged ? draft : draft.template;
  // The preview is the template's, with a photo of its own.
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

/** Lines that say whose a verse is come after all others. */
function textsOf(draft: Extract<KeptDraft, { version: 'v2' }>): string {
  const texts = (draft.pages ?? [draft])
    .flatMap(({ components }) => components)
    .flatMap(({ type, data: { text } }) => (text && (type === 'text' || type === 'art-text') ? `${text}\n` : []));
  const isSignature = (text: string) => /^(--|—)/.test(text);
  return [...texts.filter((text) => !isSignature(text)), ...texts.filter(isSignature)].join('');
}

/** The time is also what tells drafts apart. */
function freeTime(time: number, drafts: DraftRecord[]): number {
  return drafts.some(({ create_at }) => create_at === time) ? freeTime(time + 1, drafts) : time;
}
