const { readFileSync } = require('node:fs');
const { withAndroidManifest } = require('expo/config-plugins');

/** Android tells whether another app is there only of those that are named here; iOS has the same list in `app.json`. */
const withOtherApps = (config) =>
  withAndroidManifest(config, (android) => {
    const [queries] = android.modResults.manifest.queries;
    queries.intent.push(
      ...config.ios.infoPlist.LSApplicationQueriesSchemes.map((scheme) => ({
        action: [{ $: { 'android:name': 'android.intent.action.VIEW' } }],
        data: [{ $: { 'android:scheme': scheme } }],
      })),
    );
    return android;
  });

/**
 * Phone builds carry the deployment's settings (see `src/services/deploymentSettings.ts`) inside the
 * app: the JSON file named in QUILLET_SETTINGS. Browsers ask the service instead.
 */
module.exports = ({ config }) => {
  const file = process.env.QUILLET_SETTINGS;
  const extra = file ? { ...config.extra, settings: JSON.parse(readFileSync(file, 'utf8')) } : config.extra;
  return { ...config, extra, plugins: [...config.plugins, withOtherApps] };
};
