/** What the user has written and nobody has got yet, by conversation. It outlives the app. */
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

  /** In place of those `known` here before: others may have been written in another tab. */
  write: (...change: Change) => storeNoted(key, change, () => store(change)),

  /** They are nobody else's business. Those of people whose sign-in has ended by itself wait for them. */
  forget: (ownChatId: string) =>
    jsonStore.update<Stored<unknown>>(key, (stored) =>
      Object.fromEntries(Object.entries(stored ?? {}).filter(([name]) => !name.startsWith(`${ownChatId} `))),
    ),
};

for (const change of takeNoted<Change>(key)) unsentMessages.write(...change).catch(() => undefined);
