/** The `sharp` library, set up with the fonts for lettering in pictures. */
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { brotliDecompressSync } from 'node:zlib';

const root = fileURLToPath(new URL('../..', import.meta.url));
const served = join(root, 'assets/service/fonts');
const unpacked = join(tmpdir(), 'quillet-unpacked-fonts');
mkdirSync(unpacked, { recursive: true });
for (const file of readdirSync(served).filter((name) => name.endsWith('.br'))) {
  writeFileSync(join(unpacked, file.slice(0, -3)), brotliDecompressSync(readFileSync(join(served, file))));
}

const folders = [join(root, 'node_modules/@expo-google-fonts'), join(root, 'assets/fonts'), served, unpacked, '/usr/share/fonts'];
const list = join(tmpdir(), 'quillet-fonts.conf');
writeFileSync(
  list,
  `<fontconfig>${folders.map((folder) => `<dir>${folder}</dir>`).join('')}<cachedir>${tmpdir()}/quillet-fonts</cachedir></fontconfig>`,
);

// Fontconfig reads this variable when `sharp` is loaded, so it must be set before the import.
process.env.FONTCONFIG_FILE = list;
export const { default: sharp } = await import('sharp');
