/** What the user has written and nobody has got yet, by conversation. It outlives the app. */
import { jsonStore } from '../jsonStore';

const key = 'unsent-messages';

type Stored<Line> = Record<string, Line[] | undefined>;

export const unsentMessages = {
  read: async <Line>(name: string): Promise<Line[]> => (await jsonStore.get<Stored<Line>>(key))?.[name] ?? [],

  /** In place of those `known` here before: others may have been written in another tab. */
  write: <Line extends { key: string }>(name: string, lines: Line[], known: string[]) =>
    jsonStore.update<Stored<Line>>(key, (stored) => {
      const own = new Set([...known, ...lines.map((line) => line.key)]);
      const all = [...lines, ...(stored?.[name] ?? []).filter((line) => !own.has(line.key))];
      return { ...stored, [name]: all.length > 0 ? all : undefined };
    }),

  /** They are nobody else's business. */
  forget: () => jsonStore.remove(key),
};
