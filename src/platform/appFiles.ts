import type { AppFiles } from './contracts';

/** A phone has all of them. */
export const appFiles: AppFiles = { renewIfUpdated: async () => undefined };
