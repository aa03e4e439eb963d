/**
 * `npm run android`, `npm run ios`: builds the phone app and starts it. Unless QUILLET_SETTINGS names
 * other settings, it speaks to the local service of this machine, which must have been started once.
 */
import { existsSync } from 'node:fs';
import { join } from 'node:path';

import { installPackages, offline, root, run } from './prepare.mjs';

// Xcode and Android Studio take them from there, too.
const ownSettings = join(root, '.env.local');
if (existsSync(ownSettings)) process.loadEnvFile(ownSettings);
const settings = process.env.QUILLET_SETTINGS ?? join(root, 'data/app-settings.json');
if (!existsSync(settings)) {
  console.error(`There are no settings at ${settings}. Run npm start once, or name your own in QUILLET_SETTINGS.`);
  process.exit(1);
}
installPackages();
const [platform, ...rest] = process.argv.slice(2);
// The script server tells the whole network what it knows, these settings too. Release builds have their script inside.
const isRelease = rest.some((option) => /(^|=)release$/i.test(option));
const env = { ...offline, QUILLET_SETTINGS: settings };
// A project that is there was made for the settings of its time, such as the address of the service.
if (existsSync(join(root, platform)))
  run('npx', ['expo', 'prebuild', '--platform', platform, '--no-clean', '--no-install'], { env });
run('npx', ['expo', `run:${platform}`, ...rest, ...(isRelease ? ['--no-bundler'] : [])], { env });
