/** What the app requests when it starts: which features are enabled, and whether there is a newer version. */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

import { type Feature, on } from '../contracts';
import { api } from '../endpoints';
import { text } from '../input';

export const configuration: Feature = {
  name: 'configuration',
  endpoints: [
    on(api.getConfig, () => ({ enableWechat: true, enableTips: true, enableDonate: true })),

    // `JSON.stringify` keeps the report on one line of the log, whatever the app has sent.
    on(api.error, (data) => {
      console.warn(`Error reported by an app: ${JSON.stringify(text(data.error).slice(0, 2000))}`);
      return {};
    }),

    /**
     * Returns the latest releases from `releases.json` in the data folder, which has an entry "android" and an entry
     * "ios".
     */
    on(api.checkVersion, (_data, { service }) => {
      const releases = join(service.dataFolder, 'releases.json');
      return existsSync(releases) ? JSON.parse(readFileSync(releases, 'utf8')) : {};
    }),
  ],
};
