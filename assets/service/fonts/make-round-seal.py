#!/usr/bin/env python3
"""Generates seal-round-3.otf.br, a lighter font for seals, from Noto Sans CJK: tall traditional characters in strokes
of equal width with rounded ends. Simplified characters show their traditional forms.

    apt-get install python3-fonttools python3-brotli fonts-noto-cjk
    /usr/bin/python3 assets/service/fonts/make-round-seal.py    (in the project's folder, after npm install)

Copy the hash that this script prints to `src/services/suppliedFonts.ts`; a test of the service fails if it differs.
"""
import hashlib
import io
import json
import math
import subprocess
from pathlib import Path

import brotli
from fontTools.fontBuilder import FontBuilder
from fontTools.misc.bezierTools import splitCubicAtT
from fontTools.pens.recordingPen import RecordingPen
from fontTools.pens.t2CharStringPen import T2CharStringPen
from fontTools.ttLib import TTCollection

from hands import written

SOURCE = "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc"
SOURCE_FAMILY = "Noto Sans CJK TC"
FAMILY = "Quillet Round Seal 3"
ASCENT, DESCENT = 880, -120
MIDDLE = (500, 380)
STRETCH = (0.86, 1.1)
ROUNDING = 38


def characters(encoding, first, last):
    found = []
    for high in range(first, last + 1):
        for low in range(0x40, 0xFF):
            try:
                found.append(bytes([high, low]).decode(encoding))
            except UnicodeDecodeError:
                pass
    return found


def traditional_forms(simplified):
    """Returns the traditional form of each character, or the character itself if it has none."""
    script = """
      const { Converter } = require('opencc-js/cn2t');
      const convert = Converter({ from: 'cn', to: 't' });
      const list = JSON.parse(require('fs').readFileSync(0, 'utf8'));
      console.log(JSON.stringify(list.map((each) => convert(each))));
    """
    answer = subprocess.run(["node", "-e", script], input=json.dumps(simplified), capture_output=True, text=True, check=True)
    return dict(zip(simplified, json.loads(answer.stdout)))


def place(point):
    return tuple(MIDDLE[axis] + (point[axis] - MIDDLE[axis]) * STRETCH[axis] for axis in (0, 1))


def between(a, b, part):
    return tuple(a[axis] + (b[axis] - a[axis]) * part for axis in (0, 1))


def contours(recording):
    """Returns each contour as a list of cubic curves. Straight lines are converted to curves, too."""
    curves = []
    for operation, points in recording:
        points = [place(point) for point in points]
        if operation == "moveTo":
            start = last = points[0]
        elif operation == "lineTo":
            curves.append((last, between(last, points[0], 1 / 3), between(last, points[0], 2 / 3), points[0]))
            last = points[0]
        elif operation == "curveTo":
            curves.append((last, *points))
            last = points[-1]
        elif operation == "closePath":
            if math.dist(last, start) > 0.5:
                curves.append((last, between(last, start, 1 / 3), between(last, start, 2 / 3), start))
            yield [curve for curve in curves if math.dist(curve[0], curve[3]) > 0.5]
            curves = []


def direction(a, b):
    return math.atan2(b[1] - a[1], b[0] - a[0])


def is_corner(before, after):
    turn = direction(before[2], before[3]) - direction(after[0], after[1])
    return abs((turn + math.pi) % (2 * math.pi) - math.pi) > math.radians(25)


def rounded(curves):
    """Rounds the corners of a contour: shortens the curves at each corner and connects them with an arc."""
    cut = []
    for place_, curve in enumerate(curves):
        before, after = curves[place_ - 1], curves[(place_ + 1) % len(curves)]
        part = min(ROUNDING / math.dist(curve[0], curve[3]), 0.49)
        start = part if is_corner(before, curve) else 0
        end = 1 - part if is_corner(curve, after) else 1
        pieces = splitCubicAtT(*curve, *[at for at in (start, end) if 0 < at < 1])
        cut.append((pieces[1 if start else 0], start > 0, curve[0]))
    result = []
    for place_, (curve, bowed, corner) in enumerate(cut):
        if bowed:
            last = cut[place_ - 1][0][3]
            result.append((last, between(last, corner, 0.56), between(curve[0], corner, 0.56), curve[0]))
        result.append(curve)
    return result


def draw(source, name):
    recording = RecordingPen()
    source[name].draw(recording)
    pen = T2CharStringPen(1000, None)
    for contour in contours(recording.value):
        curves = rounded(contour)
        pen.moveTo(curves[0][0])
        for a, b, c, d in curves:
            flat = abs((b[0] - a[0]) * (d[1] - a[1]) - (b[1] - a[1]) * (d[0] - a[0])) < 1 and \
                abs((c[0] - a[0]) * (d[1] - a[1]) - (c[1] - a[1]) * (d[0] - a[0])) < 1
            if flat:
                pen.lineTo(d)
            else:
                pen.curveTo(b, c, d)
        pen.closePath()
    return pen.getCharString()


def main():
    font = next(each for each in TTCollection(SOURCE).fonts if each["name"].getDebugName(1) == SOURCE_FAMILY)
    cmap, source = font.getBestCmap(), font.getGlyphSet()

    simplified = characters("gb2312", 0xB0, 0xF7)
    common = characters("big5", 0xA4, 0xC6)
    forms = traditional_forms(simplified)
    shown = {each: each if each in common else forms[each] for each in simplified}
    shown.update({each: each for each in [*common, *written()[1]]})

    glyphs, characters_ = {}, {0x3000: "space"}
    for character, form in shown.items():
        name = cmap.get(ord(form)) or cmap[ord(character)]
        characters_[ord(character)] = name
        if name not in glyphs:
            glyphs[name] = draw(source, name)

    empty = T2CharStringPen(1000, None).getCharString()
    order = [".notdef", "space", *glyphs]
    builder = FontBuilder(1000, isTTF=False)
    builder.setupGlyphOrder(order)
    builder.setupCharacterMap(characters_)
    builder.setupCFF("QuilletRoundSeal3", {"FullName": FAMILY}, {".notdef": empty, "space": empty, **glyphs}, {})
    builder.setupHorizontalMetrics({name: (1000, 0) for name in order})
    builder.setupHorizontalHeader(ascent=ASCENT, descent=DESCENT)
    builder.setupNameTable({
        "familyName": FAMILY,
        "styleName": "Regular",
        "psName": "QuilletRoundSeal3",
        "copyright": font["name"].getDebugName(0),
        "licenseDescription": "This Font Software is licensed under the SIL Open Font License, Version 1.1.",
        "licenseInfoURL": "https://openfontlicense.org",
    })
    builder.setupOS2(sTypoAscender=ASCENT, sTypoDescender=DESCENT, usWinAscent=ASCENT, usWinDescent=-DESCENT)
    builder.setupPost(keepGlyphNames=False)
    builder.font["head"].created = builder.font["head"].modified = 0
    builder.font.recalcTimestamp = False
    content = io.BytesIO()
    builder.save(content)
    Path("assets/service/fonts/seal-round-3.otf.br").write_bytes(brotli.compress(content.getvalue(), quality=11, lgwin=24))
    print(len(glyphs), "glyphs for", len(characters_), "characters", hashlib.md5(content.getvalue()).hexdigest())


main()
