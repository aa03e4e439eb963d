/**
 * Stores the messages that the user has written but that haven't been sent, by conversation. They survive a restart of
 * the app.
 */
import { storeNoted, takeNoted } from '../closingNotes';
import { jsonStore } from '../jsonStore';

const key = 'unsent-messages';

type Stored<Line> = Record<string, Line[] | undefined>;
type Change = [name: string, lines: { key: string }[], known: string[]];

function store([name, lines, known]: Change) {
  return jsonStore.update<Stored<{ key: string }>>(key, (stored) => {
    const own = new Set([...known, ...lines.map((line) => line.key)]);
    const all = [...lines, ...(stored?.[name] ?? []).filter((line) => !own.has(line.key))];
    return { ...stored, [name]: all.length > 0 ? all : undefined };
  });
}

export const unsentMessages = {
  read: async <Line>(name: string): Promise<Line[]> => (await jsonStore.get<Stored<Line>>(key))?.[name] ?? [],

  /**
   * Stores this tab's unsent messages in place of those that it stored before (`known`). Messages from other browser
   * tabs stay.
   */
  write: (...change: Change) => storeNoted(key, change, () => store(change)),

  /**
   * Deletes a user's unsent messages when the user signs out, so that nobody else can read them. If a sign-in expires,
   * the messages stay until the user signs in again.
   */
  forget: (ownChatId: string) =>
    jsonStore.update<Stored<unknown>>(key, (stored) =>
      Object.fromEntries(Object.entries(stored ?? {}).filter(([name]) => !name.startsWith(`${ownChatId} `))),
    ),
};

for (const change of takeNoted<Change>(key)) unsentMessages.write(...change).catch(() => undefined);
