/** Texts that were typed into a field and not sent, by the field's name. They outlive the app. */
import { appState } from '@/platform/appState';
import { tabs } from '@/platform/tabs';

import { storeNoted, takeNoted } from './closingNotes';
import { jsonStore } from './jsonStore';

const key = 'unsent-texts';
/** Milliseconds without typing, after which a text is stored. */
const PAUSE = 300;

/** What was typed since the app was opened; undefined once it was sent. */
const typed = new Map<string, unknown>();
/** The fields of which the store doesn't know yet. What another tab has sent meanwhile mustn't be offered again. */
const changed = new Set<string>();
let timer: ReturnType<typeof setTimeout> | undefined;

function store(): void {
  clearTimeout(timer);
  timer = undefined;
  const texts = [...changed].map((name) => [name, typed.get(name)] as const);
  changed.clear();
  const write = () =>
    jsonStore
      .update<Record<string, unknown>>(key, (stored) => ({ ...stored, ...Object.fromEntries(texts) }))
      // Until the app is closed they are here anyway.
      .catch(() => texts.forEach(([name]) => changed.add(name)));
  void storeNoted(key, texts, write);
}

function keep(name: string, text: unknown): void {
  typed.set(name, text);
  changed.add(name);
}

// The app may not come back.
appState.onChange((state) => state === 'background' && timer && store());

for (const [name, text] of takeNoted<[string, unknown][]>(key).flat()) keep(name, text ?? undefined);
if (typed.size > 0) store();

/** People find what they have typed themselves, and what they typed before they signed in. */
const ownName = (name: string) => (User.isLogin ? `${User.user_id} ${name}` : name);
const hasOwner = ([name]: [string, unknown]) => /^\d+ /.test(name);

export const unsentTexts = {
  /** At once, for a field that comes back. */
  get: <Text>(name: string) => (typed.get(ownName(name)) ?? typed.get(name)) as Text | undefined,

  /** The text of an earlier time, if nothing was typed or sent since. */
  async restore<Text>(name: string): Promise<Text | undefined> {
    const own = ownName(name);
    const stored = typed.has(own) ? null : await jsonStore.get<Record<string, Text>>(key).catch(() => null);
    if (typed.has(own)) return undefined;
    return stored?.[own] ?? (typed.has(name) ? undefined : stored?.[name]);
  },

  set(name: string, text: unknown): void {
    keep(name, undefined);
    keep(ownName(name), text);
    clearTimeout(timer);
    // What was sent mustn't be offered again.
    timer = setTimeout(store, text === undefined ? 0 : PAUSE);
  },

  /** Forgets what was typed in this tab, but for what is stored. */
  leave(): void {
    clearTimeout(timer);
    typed.clear();
    changed.clear();
    tabs.forget(key);
  },

  /**
   * Before a sign-in ends by itself: what was typed before it began is its user's, too. Earlier apps kept nearly all
   * texts like that.
   */
  async claim(): Promise<void> {
    // What was typed last is stored ahead of it.
    store();
    const own = `${User.user_id} `;
    function claimed(texts: object) {
      const entries = Object.entries(texts);
      const loose = entries.filter((entry) => !hasOwner(entry)).map(([name, text]) => [own + name, text]);
      return Object.fromEntries([...loose, ...entries.filter(hasOwner)]);
    }
    const texts = Object.entries(claimed(Object.fromEntries(typed)));
    typed.clear();
    for (const [name, text] of texts) typed.set(name, text);
    await jsonStore.update<object>(key, (stored) => claimed(stored ?? {}));
  },

  /** They are nobody else's business. Those of people whose sign-in has ended by itself wait for them. */
  async forget(): Promise<void> {
    unsentTexts.leave();
    const own = `${User.user_id} `;
    const isOthers = (entry: [string, unknown]) => hasOwner(entry) && !entry[0].startsWith(own);
    await jsonStore.update<object>(key, (stored) => Object.fromEntries(Object.entries(stored ?? {}).filter(isOthers)));
  },
};
