/**
 * Renders the sample photographs in `assets/samples/`. Each of them is a 3D scene that consists of objects, air and
 * light. You only need this after changing a scene:
 *
 *     npx tsx scenery/make.ts [name …] [--together 4]
 *
 * A picture takes a minute or two. `--look folder` renders quick previews to another folder, whose sides are shorter by
 * the factor `--part` (3 by default).
 */
import { fork } from 'node:child_process';
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { parseArgs } from 'node:util';

import { develop } from './light/develop';
import { folderOf, writeLists } from './lists';
import { shots } from './scenes';

/**
 * Pictures are rendered at this scale and enlarged. The result is as sharp as a photograph and takes half of the time.
 */
const fineness = 0.7;

const { values, positionals: names } = parseArgs({
  allowPositionals: true,
  options: {
    look: { type: 'string' },
    part: { type: 'string', default: '3' },
    together: { type: 'string', default: '4' },
    /** Whether this is a child process, which renders a single picture. */
    alone: { type: 'boolean' },
  },
});

async function take(name: string) {
  const shot = shots.find((one) => one.name === name)!;
  const { width = 1080, height = 1440, print = {} } = shot;
  const size = values.look ? 1 / Number(values.part) : fineness;
  const started = Date.now();
  const negative = shot.take({ width: Math.round(width * size), height: Math.round(height * size), care: values.look ? 0.5 : 1 });
  const file = await (values.look ? develop(negative, print) : develop(negative, print, width, height));
  writeFileSync(join(values.look ?? folderOf(shot), `${name}.jpg`), file);
  console.log(`${name}: ${(file.length / 1024).toFixed(0)} KB, ${((Date.now() - started) / 1000).toFixed(0)} s`);
}

function takeAll() {
  for (const shot of shots) mkdirSync(values.look ?? folderOf(shot), { recursive: true });
  const waiting = names.length > 0 ? [...names] : shots.map(({ name }) => name);
  let running = 0;
  const next = () => {
    const name = waiting.shift();
    if (!name) return;
    running++;
    fork(import.meta.filename, [name, '--alone', ...process.argv.slice(2).filter((word) => !names.includes(word))]).on('exit', () => {
      running--;
      next();
      if (running === 0 && !values.look) writeLists();
    });
  };
  for (let i = 0; i < Number(values.together); i++) next();
}

if (values.alone) void take(names[0]);
else takeAll();
