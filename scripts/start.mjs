/** `npm start`: installs packages, builds the browser app and starts the local service. */
import { buildBrowserApp, installPackages, run } from './prepare.mjs';

installPackages();
buildBrowserApp();
run(process.execPath, ['--import', 'tsx', 'server/main.ts', ...process.argv.slice(2)]);
