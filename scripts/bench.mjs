/** `npm run bench`: how fast the browser app is on this machine, beside the marks that it should stay ahead of. */
import { buildBrowserApp, installPackages, run } from './prepare.mjs';

installPackages();
buildBrowserApp();
run(process.execPath, ['--import', 'tsx', 'scripts/measure.ts']);
