/**
 * `npm run android`, `npm run ios`: builds the phone app and starts it. Unless QUILLET_SETTINGS names other settings,
 * the app connects to the local service on this machine, which must have been started once.
 */
import { existsSync } from 'node:fs';
import { join } from 'node:path';

import { installPackages, offline, root, run } from './prepare.mjs';

// Builds in Xcode and Android Studio also read this file.
const ownSettings = join(root, '.env.local');
if (existsSync(ownSettings)) process.loadEnvFile(ownSettings);
const settings = process.env.QUILLET_SETTINGS ?? join(root, 'data/app-settings.json');
if (!existsSync(settings)) {
  console.error(`There are no settings at ${settings}. Run npm start once, or name your own in QUILLET_SETTINGS.`);
  process.exit(1);
}
installPackages();
const [platform, ...rest] = process.argv.slice(2);
// A debug build loads its script from this machine's bundler, which also serves the settings to the whole network.
// Release builds include their script.
const isRelease = rest.some((option) => /(^|=)release$/i.test(option));
const env = { ...offline, QUILLET_SETTINGS: settings };
// An existing project may have been generated with other settings, such as another address of the service.
if (existsSync(join(root, platform)))
  run('npx', ['expo', 'prebuild', '--platform', platform, '--no-clean', '--no-install'], { env });
run('npx', ['expo', `run:${platform}`, ...rest, ...(isRelease ? ['--no-bundler'] : [])], { env });
