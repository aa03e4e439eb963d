import type { OtherApps } from './contracts';

export const otherApps: OtherApps = {
  // What is sent to them, or asked of them, shows a preview instead.
  isInstalled: async () => true,
};
