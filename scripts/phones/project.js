const { mkdirSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');
const {
  AndroidConfig,
  withAndroidManifest,
  withDangerousMod,
  withGradleProperties,
  withInfoPlist,
} = require('expo/config-plugins');

/**
 * Settings of the native projects that `app.json` can't express. A project can be generated several times, so nothing
 * may be added twice.
 */

/** URL schemes of the phone's own apps. On iOS apps can always query them. */
const phoneLinks = ['tel', 'sms', 'mailto'];

/**
 * The component through which the QR code scanner (ML Kit) finds out how to send usage data to Google, which it would
 * do from the first start and without consent.
 */
const reports = 'com.google.android.datatransport.runtime.backends.TransportBackendDiscovery';

/** Sets what `app.json` only supports on iOS, or not at all. */
exports.withManifest = (config) =>
  withAndroidManifest(config, (android) => {
    const { manifest } = android.modResults;
    // Android only reveals whether an app is installed if the manifest declares its URL scheme.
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
    // The app measures the screen when it starts, which must not happen in landscape. Some screens allow rotation
    // later.
    activity['android:screenOrientation'] = 'portrait';
    // After these configuration changes Android would recreate the activity without its screens, while the script keeps
    // running.
    const changes = 'fontScale|fontWeightAdjustment|density|locale|layoutDirection|navigation|touchscreen|colorMode';
    const known = activity['android:configChanges'].split('|');
    activity['android:configChanges'] = [...new Set([...known, ...changes.split('|')])].join('|');
    return android;
  });

/**
 * The default limit of AsyncStorage on Android is 6 MB. The cached first pages of feeds can fill it, and then no draft
 * could be saved any more.
 */
exports.withRoom = (config) =>
  withGradleProperties(config, (android) => {
    const [key, value] = ['AsyncStorage_db_size_in_MB', '200'];
    android.modResults = [...android.modResults.filter((line) => line.key !== key), { type: 'property', key, value }];
    return android;
  });

/** The hosts from which debug builds load their script. */
const developers = ['localhost', '10.0.2.2'];

const plainLines = (hosts) => `<?xml version="1.0" encoding="utf-8"?>
<network-security-config>
  <domain-config cleartextTrafficPermitted="true">
${hosts.map((host) => `    <domain>${host}</domain>`).join('\n')}
  </domain-config>
</network-security-config>
`;

/**
 * A local service has no TLS certificate. Without these settings Android refuses to connect, and iOS needs the user's
 * permission to access the local network.
 */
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
