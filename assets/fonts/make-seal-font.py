#!/usr/bin/env python3
"""Generates seal.otf, the font of the seals, from ZCOOL QingKe HuangYou.

There is no free font of real seal script. This font comes close: its upright strokes of equal width fill the whole
square, as on cast seals of the Han dynasty. Simplified characters show their traditional forms. The few characters that
it lacks in every form, or has only in a simplified form that doesn't fit between traditional ones, come from Noto Sans
CJK.

    apt-get install python3-fonttools fonts-noto-cjk
    npm install --no-save @expo-google-fonts/zcool-qingke-huangyou
    /usr/bin/python3 assets/fonts/make-seal-font.py    (in the project's folder)
"""
import json
import subprocess

from fontTools.fontBuilder import FontBuilder
from fontTools.pens.boundsPen import BoundsPen
from fontTools.pens.t2CharStringPen import T2CharStringPen
from fontTools.pens.transformPen import TransformPen
from fontTools.ttLib import TTCollection, TTFont

SOURCE = "node_modules/@expo-google-fonts/zcool-qingke-huangyou/400Regular/ZCOOLQingKeHuangYou_400Regular.ttf"
OTHERS = "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc"
FAMILY = "Quillet Seal"
ASCENT, DESCENT = 880, -120
MIDDLE = (500, 380)
# `SIZE` is the maximum width and height of a character within its square of 1000 units, `STRETCH` the maximum factor by
# which it is enlarged to reach that size.
SIZE = (830, 930)
STRETCH = 1.25
# Traditional characters that the source only has in their simplified form, which is another character (面 for 麵) or
# looks very different. Those of Noto Sans CJK are `TALLER` by this factor, like the characters beside them.
OWN_FORMS = (
    "髮鬚鬍鬆麵隻醜鬱薑複繫準製籤曆錶颱齣檯罈糰彙儘睏癥穫臟蔔鹹瀋朮籲滷彆噹瀰麼"
    "雞線繡鏽絛鑑飢豔灩溼閒蓴縴贓頹譁罵獎勳齧繃豎嫋"
)
TALLER = 1.2


def characters(encoding, first, last):
    rows = [bytes([high, low]) for high in range(first, last + 1) for low in range(0x40, 0xFF)]
    return [text for text in (row.decode(encoding, "ignore") for row in rows) if len(text) == 1 and text >= "\u4e00"]


def written():
    """Returns the traditional characters that users are likely to write."""
    command = ["node", "--import", "tsx", "scripts/fonts/written.ts"]
    return json.loads(subprocess.run(command, capture_output=True, text=True, check=True).stdout)[1]


def other_forms(texts):
    """Returns the other forms of each character: the traditional ones first, and the simplified one last."""
    script = """
      const { Converter } = require('opencc-js');
      const forms = [['cn', 't'], ['tw', 't'], ['t', 'jp'], ['t', 'hk'], ['t', 'cn']].map(([from, to]) => Converter({ from, to }));
      const texts = JSON.parse(require('fs').readFileSync(0, 'utf8'));
      console.log(JSON.stringify(texts.map((text) => forms.map((convert) => convert(text)))));
    """
    answer = subprocess.run(["node", "-e", script], input=json.dumps(texts), capture_output=True, text=True, check=True)
    return dict(zip(texts, json.loads(answer.stdout)))


def draw(glyph, glyphs, taller=1):
    """Centres a character in its square, and enlarges it as far as `SIZE` and `STRETCH` allow."""
    bounds = BoundsPen(glyphs)
    glyph.draw(bounds)
    left, bottom, right, top = bounds.bounds
    across = min(SIZE[0] / (right - left), STRETCH)
    up = min(SIZE[1] / (top - bottom), across * taller)
    pen = T2CharStringPen(1000, glyphs)
    x, y = MIDDLE[0] - across * (left + right) / 2, MIDDLE[1] - up * (bottom + top) / 2
    glyph.draw(TransformPen(pen, (across, 0, 0, up, x, y)))
    return pen.getCharString()


def main():
    font, others = TTFont(SOURCE), TTCollection(OTHERS).fonts[3]
    known, known_to_others = font.getBestCmap(), others.getBestCmap()
    sources = {"": font.getGlyphSet(), "other-": others.getGlyphSet()}

    simplified, common = characters("gb2312", 0xB0, 0xF7), characters("big5", 0xA4, 0xC6)
    standard = sorted({*simplified, *common})
    # The app converts text in this font to traditional characters, rare ones too.
    converted = [first for first, *_ in other_forms(standard).values()]
    forms = other_forms(sorted({*standard, *converted, *written()}))
    glyphs, characters_ = {}, {0x3000: "space"}
    for character, (traditional, *variants) in forms.items():
        is_own = character in OWN_FORMS
        first = character if character in common or is_own else traditional
        found = None if is_own else next((form for form in (first, *variants) if ord(form) in known), None)
        kind, name = ("", known[ord(found)]) if found else ("other-", known_to_others[ord(first)])
        characters_[ord(character)] = kind + name
        if kind + name not in glyphs:
            glyphs[kind + name] = draw(sources[kind][name], sources[kind], TALLER if is_own else 1)

    empty = T2CharStringPen(1000, None).getCharString()
    order = [".notdef", "space", *glyphs]
    builder = FontBuilder(1000, isTTF=False)
    builder.setupGlyphOrder(order)
    builder.setupCharacterMap(characters_)
    builder.setupCFF("QuilletSeal", {"FullName": FAMILY}, {".notdef": empty, "space": empty, **glyphs}, {})
    builder.setupHorizontalMetrics({name: (1000, 0) for name in order})
    builder.setupHorizontalHeader(ascent=ASCENT, descent=DESCENT)
    builder.setupNameTable({
        "familyName": FAMILY,
        "styleName": "Regular",
        "psName": "QuilletSeal",
        "copyright": f"{font['name'].getDebugName(0)}; {others['name'].getDebugName(0)}",
        "licenseDescription": "This Font Software is licensed under the SIL Open Font License, Version 1.1.",
        "licenseInfoURL": "https://openfontlicense.org",
    })
    builder.setupOS2(sTypoAscender=ASCENT, sTypoDescender=DESCENT, usWinAscent=ASCENT, usWinDescent=-DESCENT)
    builder.setupPost(keepGlyphNames=False)
    builder.save("assets/fonts/seal.otf")
    print(len(glyphs), "glyphs for", len(characters_), "characters,", sum(name.startswith("other-") for name in glyphs), "from Noto")


main()
