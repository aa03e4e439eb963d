/** `npm start`: installs packages, builds the browser app and starts the local service. */
import { buildBrowserApp, handOver, installPackages } from './prepare.mjs';

installPackages();
buildBrowserApp();
await handOver(process.execPath, ['--import', 'tsx', 'server/main.ts', ...process.argv.slice(2)]);
