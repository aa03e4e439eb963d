/** Unfinished pictures in the store: the one in the making, and the box of those put aside. */
import { keyValue } from '@/platform/keyValue';
import { inTurn } from '@/platform/promises';
import { tabs } from '@/platform/tabs';
import { jsonStore } from '@/services/jsonStore';

import type { ComingWork, DraftRecord, KeptDraft, LegacyDraft } from './draftRecords';
import { findPictures, keepPictures, removeUnusedPictures } from './keptPictures';

const workingKey = 'template-draft';
const boxKey = 'draft-box';
const boxSize = 10;

const oneByOne = <Result>(step: () => Promise<Result>) => inTurn('drafts', () => tabs.exclusively('drafts', step));

const keyAt = (place: number) => (place === 0 ? workingKey : `${workingKey}-${place}`);

/** In each tab of a browser a picture of its own may be in the making. */
const ownKey = async () => keyAt(await tabs.place());

/** What was left here, or else in a tab that is closed. */
async function findLeft(): Promise<KeptDraft | null> {
  const key = await ownKey();
  const own = await jsonStore.get<KeptDraft>(key);
  if (own) return own;
  const open = (await tabs.openPlaces()).map(keyAt);
  const left = (await keyValue.getAllKeys()).find((other) => other.startsWith(workingKey) && !open.includes(other));
  if (!left) return null;
  const draft = await jsonStore.get<KeptDraft>(left);
  await jsonStore.set(key, draft);
  await jsonStore.remove(left);
  return draft;
}

/** For steps whose failure leaves nothing worse than files that the next one clears away. */
const clearPictures = () => oneByOne(removeUnusedPictures).catch(() => undefined);

const withPictures = <Value>(stored: Value): Value => JSON.parse(findPictures(JSON.stringify(stored)));

/**
 * The pictures begun since the app was opened, by the works that are to come of them. One editor can lie over
 * another: the store has the draft of the one that was changed last, and once that is finished, the one before.
 */
const begun = new Map<string | undefined, object>();
let isNew = false;

const store = (draft: object) => {
  const json = JSON.stringify(draft);
  return oneByOne(async () => jsonStore.set(await ownKey(), JSON.parse(await keepPictures(json)))).catch(
    () => undefined,
  );
};

/** The picture in the making, of any editor. */
export const workingDraft = {
  /** Takes the draft as it is now; it may change while this is written. A failure leaves the one before. */
  async write(draft: object & { publicationId?: string }): Promise<void> {
    isNew = true;
    begun.delete(draft.publicationId);
    begun.set(draft.publicationId, draft);
    await store(draft);
  },

  /** Null when there is none. */
  read: (): Promise<KeptDraft | null> => oneByOne(async () => withPictures(await findLeft())),

  /** What was in the making when the app was closed. */
  async readLeft(): Promise<KeptDraft | null> {
    const draft = await workingDraft.read();
    return isNew ? null : draft;
  },

  /** The work has arrived, or nobody wants it. */
  async remove(publicationId?: string): Promise<void> {
    // One that nobody has changed isn't in the store: another may be.
    const isStored = begun.delete(publicationId) || begun.size === 0;
    const before = [...begun.values()].at(-1);
    if (isStored && before) await store(before);
    else if (isStored) await oneByOne(async () => jsonStore.remove(await ownKey())).catch(() => undefined);
    await clearPictures();
  },
};

/** What its author decides about a work is kept with the picture, if that is kept. */
export function decide(work: ComingWork, changed: ComingWork['choices']): void {
  const choices = { ...work.choices, ...changed };
  work.choices = choices;
  const kept = begun.get(work.id);
  if (kept) begun.set(work.id, { ...kept, choices });
  oneByOne(async () => {
    const key = await ownKey();
    const draft = await jsonStore.get<KeptDraft>(key);
    // The picture that is in the store may be another one.
    if (draft?.publicationId === work.id)
      await jsonStore.set(key, JSON.parse(await keepPictures(JSON.stringify({ ...draft, choices }))));
  }).catch(() => undefined);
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
    this.preview = preview;
    this.content = content;
    this.subject = subject;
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
    return oneByOne(async () => withPictures((await jsonStore.get<DraftRecord[]>(boxKey)) ?? [])).catch(() => []);
  }

  static async delete({ create_at }: Pick<DraftRecord, 'create_at'>): Promise<'delete OK'> {
    const isOther = (draft: DraftRecord) => String(draft.create_at) !== String(create_at);
    await oneByOne(() => jsonStore.update<DraftRecord[]>(boxKey, (stored) => (stored ?? []).filter(isOther)));
    await clearPictures();
    return 'delete OK';
  }

  /** The work has arrived under this name: what is made of its draft from now on is another one. */
  static async renamePublication(name: string, publicationId: string): Promise<void> {
    const rename = (draft: DraftRecord) =>
      isOf(draft, name)
        ? { ...draft, content: JSON.stringify({ ...JSON.parse(draft.content), publicationId }) }
        : draft;
    await oneByOne(() => jsonStore.update<DraftRecord[]>(boxKey, (stored) => (stored ?? []).map(rename)));
  }

  static async removeAll(): Promise<void> {
    await oneByOne(() => jsonStore.remove(boxKey));
    await clearPictures();
  }
}

/** Puts the unfinished picture of any editor into the box. Rejects when it couldn't be written. */
export const putAside = (draft: KeptDraft): Promise<void> =>
  new Draft({ create_at: Math.floor(Date.now() / 1000), content: JSON.stringify(draft), ...entryOf(draft) }).save();

/** How the box shows it. */
function entryOf(draft: KeptDraft): Pick<DraftRecord, 'preview' | 'subject'> {
  const isPaged = draft.version === 'v2';
  const { preview, defaultImage } = isPaged ? draft : draft.template;
  // Drafts of one template are told apart by their photos.
  const picture = isPaged ? preview || defaultImage?.uri : defaultImage?.uri || preview;
  return { preview: picture || '', subject: (isPaged ? textsOf(draft) : sentenceOf(draft)) || '无内容' };
}

const sentenceOf = ({ template, predefinedElements = [] }: LegacyDraft): string | undefined =>
  [...Object.values(template.components ?? {}), ...predefinedElements]
    .flatMap(({ data = {} }) => Object.entries(data))
    .find(
      ([name, field]) => (field.dataType === 'sentence-content' || name === 'sentenceContent') && field.default,
    )?.[1].default;

const textsOf = (draft: Extract<KeptDraft, { version: 'v2' }>) =>
  (draft.pages ?? [draft])
    .flatMap(({ components }) => components)
    .filter(({ type }) => type === 'text' || type === 'art-text')
    .map(({ data }) => `${data.text ?? ''}\n`)
    .join('');

/** The time is also what tells drafts apart. */
function freeTime(time: number, drafts: DraftRecord[]): number {
  return drafts.some(({ create_at }) => create_at === time) ? freeTime(time + 1, drafts) : time;
}
