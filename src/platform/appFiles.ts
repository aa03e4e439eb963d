import type { AppFiles } from './contracts';

/** Phone apps are installed with all of their files, so there is nothing to renew. */
export const appFiles: AppFiles = { renewIfUpdated: async () => undefined };
