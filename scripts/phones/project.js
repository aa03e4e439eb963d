const { mkdirSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');
const {
  AndroidConfig,
  withAndroidManifest,
  withDangerousMod,
  withGradleProperties,
  withInfoPlist,
} = require('expo/config-plugins');

/** What the app asks of the projects beside `app.json`. A project may be made again: nothing may be in it twice. */

/** Links of web pages to the phone's own apps, of which iOS tells always. */
const phoneLinks = ['tel', 'sms', 'mailto'];

/** By this the reader of QR codes finds out how to tell Google of its use, from the start on and without being asked. */
const reports = 'com.google.android.datatransport.runtime.backends.TransportBackendDiscovery';

/** What `app.json` sets for iOS alone, or has no word for. */
exports.withManifest = (config) =>
  withAndroidManifest(config, (android) => {
    const { manifest } = android.modResults;
    // Whether another app is there is told only of those that are named.
    const [{ intent }] = manifest.queries;
    const isNamed = (scheme) => intent.some(({ data }) => data?.[0].$['android:scheme'] === scheme);
    const schemes = [...config.ios.infoPlist.LSApplicationQueriesSchemes, ...phoneLinks];
    intent.push(
      ...schemes
        .filter((scheme) => !isNamed(scheme))
        .map((scheme) => ({
          action: [{ $: { 'android:name': 'android.intent.action.VIEW' } }],
          data: [{ $: { 'android:scheme': scheme } }],
        })),
    );
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(android.modResults);
    const services = (application.service ?? []).filter((service) => service.$['android:name'] !== reports);
    application.service = [...services, { $: { 'android:name': reports, 'tools:node': 'remove' } }];
    const activity = AndroidConfig.Manifest.getMainActivityOrThrow(android.modResults).$;
    // Screens are measured when the app starts: on a phone that lies on its side, too. Some let it turn later.
    activity['android:screenOrientation'] = 'portrait';
    // After these Android would open the app anew, without its screens, while its script goes on.
    const changes = 'fontScale|fontWeightAdjustment|density|locale|layoutDirection|navigation|touchscreen|colorMode';
    const known = activity['android:configChanges'].split('|');
    activity['android:configChanges'] = [...new Set([...known, ...changes.split('|')])].join('|');
    return android;
  });

/** Android's store otherwise ends at 6 MB. Kept first pages of feeds fill that, and then no draft is written any more. */
exports.withRoom = (config) =>
  withGradleProperties(config, (android) => {
    const [key, value] = ['AsyncStorage_db_size_in_MB', '200'];
    android.modResults = [...android.modResults.filter((line) => line.key !== key), { type: 'property', key, value }];
    return android;
  });

/** Where debug builds find their script. */
const developers = ['localhost', '10.0.2.2'];

const plainLines = (hosts) => `<?xml version="1.0" encoding="utf-8"?>
<network-security-config>
  <domain-config cleartextTrafficPermitted="true">
${hosts.map((host) => `    <domain>${host}</domain>`).join('\n')}
  </domain-config>
</network-security-config>
`;

/** A local service has no certificate. Android otherwise refuses it, and iOS asks people before the app may look for it. */
exports.withLocalService = (config, hosts) => {
  const allowed = withDangerousMod(config, [
    'android',
    (android) => {
      const folder = join(android.modRequest.platformProjectRoot, 'app/src/main/res/xml');
      mkdirSync(folder, { recursive: true });
      writeFileSync(join(folder, 'network_security_config.xml'), plainLines([...new Set([...hosts, ...developers])]));
      return android;
    },
  ]);
  const named = withAndroidManifest(allowed, (android) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(android.modResults);
    application.$['android:networkSecurityConfig'] = '@xml/network_security_config';
    return android;
  });
  return withInfoPlist(named, (ios) => {
    ios.modResults.NSLocalNetworkUsageDescription = '用于连接同一网络里的Quillet服务';
    return ios;
  });
};
