/** What the user has written and nobody has got yet, by conversation. It outlives the app. */
import { jsonStore } from '../jsonStore';

const key = 'unsent-messages';

type Stored<Line> = Record<string, Line[] | undefined>;

export const unsentMessages = {
  read: async <Line>(name: string): Promise<Line[]> => (await jsonStore.get<Stored<Line>>(key))?.[name] ?? [],

  write: <Line>(name: string, lines: Line[]) =>
    jsonStore.update<Stored<Line>>(key, (stored) => ({ ...stored, [name]: lines.length > 0 ? lines : undefined })),

  /** They are nobody else's business. */
  forget: () => jsonStore.remove(key),
};
