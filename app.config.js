const { readFileSync } = require('node:fs');

/**
 * Phone builds carry the deployment's settings (see `src/services/deploymentSettings.ts`) inside the
 * app: the JSON file named in QUILLET_SETTINGS. Browsers ask the service instead.
 */
module.exports = ({ config }) => {
  const file = process.env.QUILLET_SETTINGS;
  return file ? { ...config, extra: { ...config.extra, settings: JSON.parse(readFileSync(file, 'utf8')) } } : config;
};
