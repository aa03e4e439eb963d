const { readFileSync } = require('node:fs');
const { AndroidConfig, withAndroidManifest, withGradleProperties } = require('expo/config-plugins');

/** What `app.json` sets for iOS alone. */
const withManifest = (config) =>
  withAndroidManifest(config, (android) => {
    const { manifest } = android.modResults;
    // Whether another app is there is told only of those that are named.
    manifest.queries[0].intent.push(
      ...config.ios.infoPlist.LSApplicationQueriesSchemes.map((scheme) => ({
        action: [{ $: { 'android:name': 'android.intent.action.VIEW' } }],
        data: [{ $: { 'android:scheme': scheme } }],
      })),
    );
    // Screens are measured when the app starts: on a phone that lies on its side, too. Some let it turn later.
    AndroidConfig.Manifest.getMainActivityOrThrow(android.modResults).$['android:screenOrientation'] = 'portrait';
    return android;
  });

/** Android's store otherwise ends at 6 MB. Kept first pages of feeds fill that, and then no draft is written any more. */
const withRoom = (config) =>
  withGradleProperties(config, (android) => {
    android.modResults.push({ type: 'property', key: 'AsyncStorage_db_size_in_MB', value: '200' });
    return android;
  });

/**
 * Phone builds carry the deployment's settings (see `src/services/deploymentSettings.ts`) inside the
 * app: the JSON file named in QUILLET_SETTINGS. Browsers ask the service instead.
 */
module.exports = ({ config }) => {
  const file = process.env.QUILLET_SETTINGS;
  const extra = file ? { ...config.extra, settings: JSON.parse(readFileSync(file, 'utf8')) } : config.extra;
  return { ...config, extra, plugins: [...config.plugins, withManifest, withRoom] };
};
