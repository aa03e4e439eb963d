#!/usr/bin/env python3
"""Generates the fonts that the service provides and that aren't available as small packages. The sources are free
fonts, reduced to the characters of the GB 2312 standard and of the app's own texts, and their traditional forms.
Characters that a brush font lacks are composed of parts of its other characters, which `find-parts.py` finds.

    apt-get install python3-fonttools python3-brotli fonts-lxgw-wenkai fonts-smiley-sans fonts-kouzan-mouhitsu \
      python3-fontforge python3-numpy python3-pil python3-scipy
    /usr/bin/python3 assets/service/fonts/make-fonts.py          (in the project's folder, after npm install)
    /usr/bin/python3 assets/service/fonts/make-fonts.py stele-2  (only this font)

Afterwards uninstall these fonts: browsers use installed fonts for missing characters, which changes the results of the
tests.

Copy the hashes and sizes that this script prints to `src/services/suppliedFonts.ts`; a test of the service fails if
they differ. Published works keep requesting the file with which they were made. When a font changes, give it a new name
here, and add the old version to `earlier` in `server/features/fonts/fontFiles.ts`.
"""
import hashlib
import json
import sys
import tempfile
from pathlib import Path

import brotli
import fontforge
import numpy as np
from fontTools import subset
from fontTools.pens.ttGlyphPen import TTGlyphPen
from fontTools.ttLib import TTFont

from hands import DEBIAN, HERE, PACKAGES, Hand, convert, more, package, parts_file, same, wanted, written


def national_standard(last_row):
    rows = [bytes([row, cell]) for row in range(0xA1, last_row + 1) for cell in range(0xA1, 0xFF)]
    return [text for text in (row.decode("gb2312", "ignore") for row in rows) if text]


def characters(last_row):
    simplified = [*national_standard(last_row), *written()[0], *more]
    latin = [chr(code) for code in range(0x20, 0x100)]
    return sorted({*simplified, *latin, *written()[1], *convert(simplified, "t").values()})


def cut(font, name, wanted):
    options = subset.Options(hinting=False, layout_features=["vert", "vrt2"], notdef_outline=True, name_IDs=[])
    cutter = subset.Subsetter(options)
    cutter.populate(unicodes=[ord(each) for each in wanted])
    cutter.subset(font)
    return save(font, name)


def save(font, name):
    # The font licences reserve the original names for the unmodified fonts. iOS finds a font by its PostScript name (id
    # 6), which must not contain spaces.
    names = {1: f"Quillet {name}", 2: "Regular", 4: f"Quillet {name}", 6: f"Quillet-{name.replace(' ', '')}"}
    for name_id, text in names.items():
        font["name"].setName(text, name_id, 3, 1, 0x409)
    target = Path(tempfile.mkdtemp(), "font.ttf")
    font["head"].modified = font["head"].created
    font.recalcTimestamp = False
    font.save(target)
    return target.read_bytes()


def draw(hand, parts):
    """Returns a glyph that is composed of contours of other glyphs."""
    pen = TTGlyphPen(None)
    for source, contours, *size, left, low in parts:
        for index in contours:
            points, on = hand.contours(source)[index]
            # The contour must start with a point on the curve, because the pen needs a start point.
            first = int(np.argmax(on))
            points = np.roll(np.round(points * size + [left, low]).astype(int), -first, 0).tolist()
            on = np.roll(on, -first)
            pen.moveTo(tuple(points[0]))
            curve = []
            for point, is_on in zip([*points[1:], points[0]], [*on[1:], True]):
                curve.append(tuple(point))
                if is_on:
                    (pen.qCurveTo if len(curve) > 1 else pen.lineTo)(*curve)
                    curve = []
            pen.closePath()
    return pen.glyph()


def put(font, name, glyph):
    """Adds a glyph to the font, with the side bearings that phones need to position it."""
    glyphs = font["glyf"]
    like = name if name in glyphs.keys() else font.getBestCmap()[ord("一")]
    width = font["hmtx"][like][0]
    if "vmtx" in font:
        height, room = font["vmtx"][like]
        top = glyphs[like].yMax + room
    glyph.recalcBounds(glyphs)
    glyphs[name] = glyph
    font["hmtx"][name] = (width, glyph.xMin)
    if "vmtx" in font:
        font["vmtx"][name] = (height, top - glyph.yMax)


def smooth(font):
    """Simplifies the rough edges of brush strokes. The contours change by at most 3/1000 of a character's size,
    which isn't visible.
    """
    file = Path(tempfile.mkdtemp(), "font.ttf")
    font.save(file)
    order = font.getGlyphOrder()
    for glyph in fontforge.open(str(file)).glyphs():
        lines = glyph.foreground
        if len(lines) > 0:
            if order[glyph.originalgid].startswith("drawn"):
                # Where text is shown in outline, overlapping parts would be visible.
                lines.removeOverlap()
            lines.simplify(3)
            pen = TTGlyphPen(None)
            lines.draw(pen)
            put(font, order[glyph.originalgid], pen.glyph())


def write(name, version):
    """Generates a brush font with all characters: its own, those composed of parts, and similar ones in place of
    the others.
    """
    hand = Hand(name)
    font, glyphs = hand.font, hand.font["glyf"]
    known = {
        ord(each): hand.characters[ord(each)] for each in map(chr, hand.characters) if hand.has(each) or each.isspace()
    }
    for character, parts in json.loads(parts_file.read_text())[name].items():
        if hand.has(character):
            continue
        glyph_name = f"drawn{ord(character):X}"
        put(font, glyph_name, draw(hand, parts))
        known[ord(character)] = glyph_name
    every = characters(0xF7)
    missing = [each for each in every if ord(each) not in known]
    like = {**convert(missing, "jp"), **same}
    for each in missing:
        if ord(like[each]) in known:
            known[ord(each)] = known[ord(like[each])]
    # Simplified characters without a glyph use the glyph of their traditional form.
    for each, form in convert([each for each in every if ord(each) not in known], "t").items():
        if ord(form) in known:
            known[ord(each)] = known[ord(form)]
    font["maxp"].numGlyphs = len(glyphs.glyphOrder)
    for table in font["cmap"].tables:
        if table.isUnicode() and table.format in (4, 12):
            table.cmap = {code: glyph for code, glyph in known.items() if table.format == 12 or code < 0x10000}
    print(name, "lacks", "".join(each for each in wanted() if ord(each) not in known))
    kana = [chr(code) for code in range(0x3040, 0x3100)]
    smooth(font)
    keep(f"{name}-{version}", cut(font, f"{name.title()} {version}", [*every, *kana]))


def keep(name, content):
    packed = brotli.compress(content, quality=11, lgwin=24)
    (HERE / f"{name}.ttf.br").write_bytes(packed)
    digest = hashlib.md5(content).hexdigest()
    print(f"{name}: {digest} {len(content) / 1e6:.1f}M, compressed to {len(packed) / 1e6:.1f}M")


# Corrections for ZCOOL XiaoWei, which draws 己 as 巳, 于 as 干, 旦 as 日 and 回 as a black box. Each character is composed of
# contours of other characters: source, contour indexes, scale (x, y), position (x, y).
mended = {
    "回": [["回", [0, 1], 1, 1, 0, 0], ["国", [1], 1.008, 0.928, -4, 40], ["口", [1], 0.425, 0.553, 294, 165]],
    "徊": [["徊", [0, 1, 2, 3], 1, 1, 0, 0], ["徊", [4], -1, 1, 1434, 0], ["口", [1], 0.347, 0.668, 539, 83]],
    "蛔": [["虫", [0, 1, 2], 0.45, 1, 20, 0], ["洄", [0, 1, 2, 3], 1, 1, 50, 0]],
    "圃": [["国", [0, 1], 1, 1, 0, 0], ["甫", [0, 1, 2, 3, 4, 5], 0.6, 0.7, 203, 125]],
    "圄": [["国", [0, 1], 1, 1, 0, 0], ["吾", [0, 1, 2, 3], 0.6, 0.7, 203, 125]],
    "圊": [["国", [0, 1], 1, 1, 0, 0], ["青", [0, 1, 2, 3], 0.6, 0.7, 203, 125]],
    "痼": [["痼", [0, 1, 2, 4], 1, 1, 0, 0], ["痼", [5], -1, 1, 1284, 0], ["固", [2, 3], 0.622, 0.817, 323, -16]],
    "崮": [["崮", [0, 1], 1, 1, 0, 0], ["崮", [3], -1, 1, 1020, 0], ["固", [2, 3], 0.863, 0.712, 70, -30]],
    "旦": [["但", [1, 2, 3, 4], 1.15, 1, -224, 0]],
    "亘": [["亘", [0, 1, 2], 1, 1, 0, 0], ["但", [4], 1.1, 1, -192, 640], ["但", [4], 1.1, 1, -192, -20]],
    "灭": [["灭", [0, 1, 2], 1, 0.9, 0, 0], ["但", [4], 1.22, 1, -268, 690]],
    "己": [["记", [1], 1.25, 1, -354, 0]],
    "妃": [["妃", [0, 1], 1, 1, 0, 0], ["记", [1], 1, 1, 10, 0]],
    "于": [["吁", [2], 1.35, 1, -361, 0]],
    "宇": [["宇", [0], 1, 1, 0, 0], ["吁", [2], 1.3, 0.711, -332, -36]],
    "芋": [["芋", [0], 1, 1, 0, 0], ["吁", [2], 1.3, 0.744, -332, -26]],
    "竽": [["竽", [0, 1], 1, 1, 0, 0], ["吁", [2], 1.3, 0.662, -332, -36]],
    "盂": [["盂", [1, 2, 3, 4], 1, 1, 0, 0], ["吁", [2], 1.3, 0.585, -332, 307]],
    "迂": [["迂", [1, 2], 1, 1, 0, 0], ["吁", [2], 1, 0.918, -30, 61]],
    "圩": [["圩", [0], 1, 1, 0, 0], ["吁", [2], 1, 1, 0, -20]],
    "庭": [["庭", [0, 1, 3], 1, 1, 0, 0]],
    "析": [["枚", [0, 3], 1, 1, 34, 0], ["析", [1], 1, 1, 0, 0]],
    "棘": [["刺", [0, 3], 0.88, 1, -53, 0], ["刺", [0, 3], 0.88, 1, 407, 0]],
    "匀": [["勺", [0], 1, 1, 0, 0], ["匀", [1, 2], 0.74, 0.8, 178, 40]],
    "牒": [["版", [0], 1, 1, 0, 0], ["蝶", [2, 3], 0.97, 1, 91, 0]],
    "熹": [["熹", [0, 1, 2, 3, 4, 5], 1, 0.76, 0, 190], ["点", [2, 3, 4, 5], 1, 0.9, 0, -50]],
    "锛": [["锛", [0, 2], 1, 1, 0, 0], ["奔", [0, 1, 2], 0.58, 0.95, 394, 10]],
}


def mend(name, title):
    hand = Hand(name, PACKAGES / "zcool-xiaowei/400Regular/ZCOOLXiaoWei_400Regular.ttf")
    glyphs = {character: draw(hand, parts) for character, parts in mended.items()}
    for character, glyph in glyphs.items():
        put(hand.font, hand.characters[ord(character)], glyph)
    keep(name, save(hand.font, title))


def cut_down(name, source, title, last_row):
    keep(name, cut(TTFont(source), title, characters(last_row)))


if __name__ == "__main__":
    song = "@expo-google-fonts/noto-serif-sc"
    makers = {
        "song-2": lambda: cut_down("song-2", package(song) / "400Regular/NotoSerifSC_400Regular.ttf", "Song 2", 0xF7),
        "song-black-2": lambda: cut_down(
            "song-black-2", package(song) / "900Black/NotoSerifSC_900Black.ttf", "SongBlack 2", 0xD7
        ),
        "kai-2": lambda: cut_down("kai-2", DEBIAN / "lxgw-wenkai/LXGWWenKai-Regular.ttf", "Kai 2", 0xF7),
        "smiley": lambda: keep("smiley", (DEBIAN / "smiley-sans/SmileySans-Oblique.ttf").read_bytes()),
        "xiaowei": lambda: mend("xiaowei", "XiaoWei"),
        "running-2": lambda: write("running", 2),
        "stele-2": lambda: write("stele", 2),
        "clerical-2": lambda: write("clerical", 2),
    }
    for name in sys.argv[1:] or makers:
        makers[name]()
