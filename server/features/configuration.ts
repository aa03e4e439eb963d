/** What the app asks at its start: which parts of it are on, and whether there is a newer version. */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

import { type Feature, on } from '../contracts';
import { api } from '../endpoints';
import { text } from '../input';

export const configuration: Feature = {
  name: 'configuration',
  endpoints: [
    on(api.getConfig, () => ({ enableWechat: true, enableTips: true, enableDonate: true })),

    // In one line, whatever it says.
    on(api.error, (data) => {
      console.warn(`An app reports: ${JSON.stringify(text(data.error).slice(0, 500))}`);
      return {};
    }),

    /** The newest releases stand in `releases.json` in the data folder: an entry for "android", one for "ios". */
    on(api.checkVersion, (_data, { service }) => {
      const releases = join(service.dataFolder, 'releases.json');
      return existsSync(releases) ? JSON.parse(readFileSync(releases, 'utf8')) : {};
    }),
  ],
};
