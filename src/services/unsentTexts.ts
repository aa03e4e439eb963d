/**
 * Stores text that the user has typed but not sent, by the name of the text field. The text survives a restart of the
 * app.
 */
import { appState } from '@/platform/appState';
import { uniqueName } from '@/platform/fileNames';
import { tabs } from '@/platform/tabs';

import { storeNoted, takeNoted } from './closingNotes';
import { jsonStore } from './jsonStore';

const key = 'unsent-texts';
/** Milliseconds without typing, after which the text is stored. */
const PAUSE = 300;

/** What the user has typed since the app was opened, by field. Undefined if the text has been sent. */
const typed = new Map<string, unknown>();
/**
 * The fields whose text hasn't been stored yet. Only these are written, because another browser tab may have sent the
 * text of the other fields.
 */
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
      // If storing fails, the text is still in memory until the app closes. The next write includes it again.
      .catch(() => texts.forEach(([name]) => changed.add(name)));
  void storeNoted(key, texts, write);
}

function keep(name: string, text: unknown, pause = 0): void {
  typed.set(name, text);
  changed.add(name);
  clearTimeout(timer);
  timer = setTimeout(store, pause);
}

// The system may close the app while it is in the background.
appState.onChange((state) => state === 'background' && timer && store());

for (const [name, text] of takeNoted<[string, unknown][]>(key).flat()) keep(name, text ?? undefined);

/**
 * Returns the key for a field's text. It contains the user's id, so that users only find text that they have typed
 * themselves, or that was typed before they signed in.
 */
const ownName = (name: string) => (User.isLogin ? `${User.user_id} ${name}` : name);
const hasOwner = ([name]: [string, unknown]) => /^\d+ /.test(name);

/**
 * While a text is being sent, it is stored under a key of its own, and its field is free for the next text. Here are
 * the keys of the texts that this tab is sending.
 */
const underWay = new Set<string>();
const isSentFrom = (own: string) => (name: string) => name.startsWith(`${own} sent `) && !underWay.has(name);

/** Puts a text that couldn't be sent back into its field, unless something else has been written there. */
function putBack(own: string, texts = Object.fromEntries(typed)): void {
  const left = Object.keys(texts).find((name) => isSentFrom(own)(name) && texts[name] !== undefined);
  if (!left || texts[own] !== undefined) return;
  keep(own, texts[left]);
  keep(left, undefined);
}

export const unsentTexts = {
  /** Returns text that was typed since the app was opened. Works synchronously, for a field that is rendered again. */
  get: <Text>(name: string) => (typed.get(ownName(name)) ?? typed.get(name)) as Text | undefined,

  /**
   * Resolves with the text from before the app was last closed, if nothing has been typed or sent since, or else with a
   * text that couldn't be sent.
   */
  async restore<Text>(name: string): Promise<Text | undefined> {
    const own = ownName(name);
    // This text is returned without waiting for the storage, because whatever is typed meanwhile would replace it.
    if (typed.get(own) !== undefined) return typed.get(own) as Text;
    const stored = (await jsonStore.get<Record<string, Text>>(key).catch(() => null)) ?? {};
    for (const sent of Object.keys(stored).filter(isSentFrom(own))) {
      const release = await tabs.hold(sent);
      release?.();
      // Another tab is still sending this text.
      if (!release) delete stored[sent];
    }
    putBack(own, { ...stored, ...Object.fromEntries(typed) });
    if (typed.has(own)) return typed.get(own) as Text | undefined;
    return stored[own] ?? (typed.has(name) ? undefined : stored[name]);
  },

  set(name: string, text: unknown): void {
    keep(name, undefined);
    keep(ownName(name), text, text === undefined ? 0 : PAUSE);
  },

  /**
   * Sends the text of a field with `request`. The field doesn't offer the text meanwhile, and can take the next one. If
   * the request rejects or resolves with false, or the app is closed before the response, the field offers the text
   * again as soon as it is empty.
   */
  async send<Result>(name: string, text: unknown, request: () => Promise<Result>): Promise<Result> {
    const own = ownName(name);
    const sent = `${own} sent ${uniqueName()}`;
    underWay.add(sent);
    keep(sent, text);
    unsentTexts.set(name, undefined);
    const holding = tabs.hold(sent);
    try {
      const result = await request();
      if (result !== false) keep(sent, undefined);
      return result;
    } finally {
      void holding.then((release) => release?.());
      underWay.delete(sent);
      // This text comes back before those that have failed earlier.
      putBack(own, { [sent]: typed.get(sent), ...Object.fromEntries(typed) });
      EventEmitter.emit('text-sent', name);
    }
  },

  /** Removes the text that was typed in this tab from memory. Stored text stays. */
  leave(): void {
    clearTimeout(timer);
    typed.clear();
    changed.clear();
    tabs.forget(key);
  },

  /**
   * Called when a sign-in expires. Assigns text that was typed before signing in to the user. Earlier versions of the
   * app stored nearly all text without a user.
   */
  async claim(): Promise<void> {
    // Stores the latest text first, because the update below only changes stored text.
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

  /**
   * Deletes the user's text when the user signs out, so that nobody else can read it. Text of users whose sign-in has
   * expired stays until they sign in again.
   */
  async forget(): Promise<void> {
    unsentTexts.leave();
    const own = `${User.user_id} `;
    const isOthers = (entry: [string, unknown]) => hasOwner(entry) && !entry[0].startsWith(own);
    await jsonStore.update<object>(key, (stored) => Object.fromEntries(Object.entries(stored ?? {}).filter(isOthers)));
  },
};
