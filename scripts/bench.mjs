/**
 * `npm run bench`: measures the speed of the browser app on this machine, beside the target values, and then that of
 * the local service. `npm run bench service` only measures the service.
 */
import { buildBrowserApp, installPackages, run } from './prepare.mjs';

const parts = process.argv.slice(2);

installPackages();
if (!parts.includes('service')) buildBrowserApp();
run(process.execPath, ['--import', 'tsx', 'scripts/measure.ts', ...parts]);
