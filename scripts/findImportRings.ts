/** Fails if there are circular imports in the app, on phones or in browsers, or in the service. */
import { build } from 'esbuild';

import { browserBundle } from './browserBundle';

const endings = ['.tsx', '.ts', '.js', '.json'];
const parts = [
  { entry: 'index.ts', platform: 'web' },
  { entry: 'index.ts', platform: 'ios' },
  { entry: 'index.ts', platform: 'android' },
  { entry: 'server/main.ts', platform: 'node' },
];

/** Returns the imports of each module, without type imports. */
async function readImports({ entry, platform }: (typeof parts)[number]): Promise<Map<string, string[]>> {
  const { metafile } = await build({
    ...browserBundle,
    // A module's version for this platform takes precedence over the common one.
    resolveExtensions: [...endings.slice(0, 3).map((ending) => `.${platform}${ending}`), ...endings],
    entryPoints: [entry],
    packages: 'external',
    outdir: '/',
    write: false,
    metafile: true,
    logLevel: 'error',
  });
  const inputs = Object.entries(metafile.inputs);
  return new Map(
    inputs.map(([file, { imports }]) => [file, imports.filter(({ external }) => !external).map(({ path }) => path)]),
  );
}

function findRing(imports: Map<string, string[]>): string[] | undefined {
  const isFree = new Set<string>();
  const way: string[] = [];
  function follow(file: string): string[] | undefined {
    if (isFree.has(file)) return undefined;
    if (way.includes(file)) return [...way.slice(way.indexOf(file)), file];
    way.push(file);
    for (const next of imports.get(file) ?? []) {
      const ring = follow(next);
      if (ring) return ring;
    }
    way.pop();
    isFree.add(file);
    return undefined;
  }
  for (const file of imports.keys()) {
    const ring = follow(file);
    if (ring) return ring;
  }
  return undefined;
}

async function findImportRings() {
  for (const part of parts) {
    const ring = findRing(await readImports(part));
    if (!ring) continue;
    console.error(`These import each other (${part.platform}):\n  ${ring.join('\n  → ')}`);
    process.exitCode = 1;
  }
}

void findImportRings();
