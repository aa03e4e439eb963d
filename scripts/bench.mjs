/**
 * `npm run bench`: how fast the browser app is on this machine, beside the marks that it should stay ahead of, and
 * then the local service. `npm run bench service`: the service alone.
 */
import { buildBrowserApp, installPackages, run } from './prepare.mjs';

const parts = process.argv.slice(2);

installPackages();
if (!parts.includes('service')) buildBrowserApp();
run(process.execPath, ['--import', 'tsx', 'scripts/measure.ts', ...parts]);
