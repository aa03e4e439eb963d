const { readFileSync } = require('node:fs');

const mended = require('./scripts/phones/mends');
const { withLocalService, withManifest, withRoom } = require('./scripts/phones/project');

/** The hosts that these settings reach over unencrypted HTTP, which Android and iOS block by default. */
const plainHosts = (settings = {}) => [
  ...new Set(Object.values(settings).flatMap((value) => /^http:\/\/([^/:]+)/.exec(value)?.[1] ?? [])),
];

/**
 * Phone builds include the deployment's settings (see `src/services/deploymentSettings.ts`): the JSON file named in
 * QUILLET_SETTINGS. Browsers request the settings from the service instead.
 */
module.exports = ({ config }) => {
  const file = process.env.QUILLET_SETTINGS;
  const settings = file && JSON.parse(readFileSync(file, 'utf8'));
  const extra = settings ? { ...config.extra, settings } : config.extra;
  const hosts = plainHosts(extra?.settings);
  const local = hosts.length > 0 ? [[withLocalService, hosts]] : [];
  const mends = mended.flatMap((fault) => fault.mends);
  return { ...config, extra, plugins: [...config.plugins, withManifest, withRoom, ...mends, ...local] };
};
