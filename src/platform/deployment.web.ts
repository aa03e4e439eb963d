import type { Deployment } from './contracts';

declare global {
  interface Window {
    /** The deployment settings. They are set by the service's `/settings.js`, which the page loads before the app. */
    __QUILLET_SETTINGS__?: Record<string, string>;
  }
}

const settings = window.__QUILLET_SETTINGS__ ?? {};

export const deployment: Deployment = {
  get: (name) => settings[name] ?? '',
};
