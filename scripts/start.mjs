/** `npm start`: installs, builds the browser app, starts the local service. */
import { buildBrowserApp, installPackages, run } from './prepare.mjs';

installPackages();
buildBrowserApp();
run(process.execPath, ['--import', 'tsx', 'server/main.ts', ...process.argv.slice(2)]);
