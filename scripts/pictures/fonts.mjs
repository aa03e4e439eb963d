/** The drawing library with the fonts that pictures are lettered in. */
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

// The list is read when the library loads, so it has to stand before that.
process.env.FONTCONFIG_FILE = list;
export const { default: sharp } = await import('sharp');
