import type { OtherApps } from './contracts';

export const otherApps: OtherApps = {
  // Always true, because the app doesn't contact other companies' apps: it shows a preview of what it would send to
  // them.
  isInstalled: async () => true,
};
