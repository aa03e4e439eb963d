#!/usr/bin/env python3
"""Makes the fonts that the service hands out and no small package has: free ones, cut down to the
characters of the national standard and their traditional forms.

    apt-get install python3-fonttools python3-brotli fonts-lxgw-wenkai fonts-smiley-sans
    /usr/bin/python3 assets/service/fonts/make-fonts.py    (in the project's folder, after npm install)

Digests and sizes go into `src/services/suppliedFonts.ts`; the service's test tells when they differ.
"""
import hashlib
import json
import subprocess
import tarfile
import tempfile
import unicodedata
from pathlib import Path

import brotli
from fontTools import subset
from fontTools.pens.boundsPen import BoundsPen
from fontTools.ttLib import TTFont

HERE = Path(__file__).parent
DEBIAN = Path("/usr/share/fonts/truetype")
PACKAGES = HERE.parents[2] / "node_modules/@expo-google-fonts"


def package(name):
    """The files of a package that is too large to be installed with the app."""
    folder = tempfile.mkdtemp()
    packed = subprocess.run(["npm", "pack", "--silent", name], cwd=folder, capture_output=True, text=True, check=True)
    tarfile.open(f"{folder}/{packed.stdout.split()[-1]}").extractall(folder)
    return Path(folder, "package")


def convert(texts, target):
    """Simplified characters to traditional ones ("t"), traditional ones to Japanese forms ("jp")."""
    script = """
      const { Converter } = require('opencc-js');
      const convert = Converter({ from: process.argv[1] === 't' ? 'cn' : 't', to: process.argv[1] });
      console.log(JSON.stringify(JSON.parse(require('fs').readFileSync(0, 'utf8')).map((each) => convert(each))));
    """
    answer = subprocess.run(
        ["node", "-e", script, target], input=json.dumps(texts), capture_output=True, text=True, check=True
    )
    return dict(zip(texts, json.loads(answer.stdout)))


def national_standard(last_row):
    rows = [bytes([row, cell]) for row in range(0xA1, last_row + 1) for cell in range(0xA1, 0xFF)]
    return [text for text in (row.decode("gb2312", "ignore") for row in rows) if text]


def characters(last_row):
    simplified = national_standard(last_row)
    latin = [chr(code) for code in range(0x20, 0x100)]
    return sorted(set(simplified + latin + list(convert(simplified, "t").values())))


def is_drawn(font, character):
    bounds = BoundsPen(font.getGlyphSet())
    bounds.glyphSet[font.getBestCmap()[character]].draw(bounds)
    return bounds.bounds is not None


def borrow(source, name, wrong=""):
    """Keeps a table of characters for a Japanese font, in which the traditional ones that it lacks are
    drawn by their Japanese forms. The service puts it at the end of the font. Characters that a font only
    has as blanks are left out of it: texts would lose them, where another font can stand in. `wrong` ones,
    which it draws as others, count as lacking."""
    content = source.read_bytes()
    font = TTFont(source)
    seen = [each for each in font.getBestCmap() if unicodedata.category(chr(each))[0] not in "CZ"]
    blank = [each for each in seen if not is_drawn(font, each)]
    for table in font["cmap"].tables:
        if table.isUnicode() and table.format in (4, 12):
            for each in [*blank, *map(ord, wrong)]:
                table.cmap.pop(each, None)
    known = font.getBestCmap()
    missing = [each for each in every if ord(each) not in known]
    for each, form in convert(missing, "jp").items():
        for table in font["cmap"].tables:
            if ord(form) in known and table.isUnicode() and table.format in (4, 12):
                table.cmap[ord(each)] = known[ord(form)]
    table = font["cmap"].compile(font)
    (HERE / f"{name}.cmap").write_bytes(table)
    print(f"{name}: {len(content) / 1e6:.1f}M")


def cut(source, name, wanted):
    font = TTFont(source)
    options = subset.Options(hinting=False, layout_features=["vert", "vrt2"], notdef_outline=True, name_IDs=[])
    cutter = subset.Subsetter(options)
    cutter.populate(unicodes=[ord(each) for each in wanted])
    cutter.subset(font)
    # The makers keep their names for their own, whole fonts.
    for name_id, text in {1: f"Quillet {name}", 2: "Regular", 4: f"Quillet {name}", 6: f"Quillet-{name}"}.items():
        font["name"].setName(text, name_id, 3, 1, 0x409)
    target = Path(tempfile.mkdtemp(), "font.ttf")
    font["head"].modified = font["head"].created
    font.recalcTimestamp = False
    font.save(target)
    return target.read_bytes()


def keep(name, content):
    packed = brotli.compress(content, quality=11, lgwin=24)
    (HERE / f"{name}.ttf.br").write_bytes(packed)
    digest = hashlib.md5(content).hexdigest()
    print(f"{name}: {digest} {len(content) / 1e6:.1f}M, kept in {len(packed) / 1e6:.1f}M")


every = characters(0xF7)
common = characters(0xD7)
song = package("@expo-google-fonts/noto-serif-sc")

keep("song", cut(song / "400Regular/NotoSerifSC_400Regular.ttf", "Song", every))
keep("song-black", cut(song / "900Black/NotoSerifSC_900Black.ttf", "SongBlack", common))
keep("kai", cut(DEBIAN / "lxgw-wenkai/LXGWWenKai-Regular.ttf", "Kai", every))
keep("smiley", (DEBIAN / "smiley-sans/SmileySans-Oblique.ttf").read_bytes())
borrow(PACKAGES / "kaisei-decol/700Bold/KaiseiDecol_700Bold.ttf", "clerical-2", wrong="綠")
borrow(PACKAGES / "yuji-mai/400Regular/YujiMai_400Regular.ttf", "stele")
borrow(HERE / "KouzanGyosho.ttf", "running-2")
