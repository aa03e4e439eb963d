"""The brush fonts that users can choose. They are Japanese and lack many characters of Chinese texts."""
import json
import subprocess
import tarfile
import tempfile
from functools import lru_cache
from pathlib import Path

import numpy as np
from fontTools.ttLib import TTFont
from fontTools.ttLib.scaleUpem import scale_upem

HERE = Path(__file__).parent
ROOT = HERE.parents[2]
DEBIAN = Path("/usr/share/fonts/truetype")
PACKAGES = ROOT / "node_modules/@expo-google-fonts"

hands = {
    "running": DEBIAN / "kouzan-mouhitsu/kouzan-mouhitsu.ttf",
    "stele": PACKAGES / "yuji-mai/400Regular/YujiMai_400Regular.ttf",
    "clerical": PACKAGES / "kaisei-decol/700Bold/KaiseiDecol_700Bold.ttf",
}

# How the characters that a font lacks are composed of parts of other characters. `find-parts.py` writes this file.
parts_file = HERE / "parts.json"

# Glyphs that are wrong or badly drawn in a font: 綠 shows another character there, and 擂 contains 雪 instead of 雷.
wrong = {"clerical": "綠擂"}

# Common characters and characters of personal names that aren't in the first level of the GB 2312 standard.
more = (
    "匕丐夭叽叩叨吆妃芙尬岖沐祀姊卦拗茉咄肴怡玷盹咧咪贻胧炫浏祠莺桦唠蚣蚪蚓唧悖冥捺聆匾蚯啰帷崛铐铛笙偎徙豚庵涮悴雳睐跛蜓掰筝皓猬渲愕愣禅鹉瑙榄尴嗦跷跤蜈馍禀缤榕"
    "蜻嘀箫魅潇橄嘹蝠蝌蝙鲫鲨憔翩缭薇噩橘霎踱蹂蟆螃鹦瘾缰檐瞭蟋蟀朦臊鳄鳍璧巅簸鬓馨躏黯嗯哒呗呐噢咚嗨嘟嗲馄饨煲烩饪茄榴槟菠萝猕猴麒麟羲睿妍琪晗淇钰茜妤煜昊烨璐璇婧娴玥瑾珂祺"
    "韬梵芷芮苒嫣婕萱梓黛璟珩玮琦琛琳瑄瑜彧恺恬晟晞晔曦朔泓滢澜炜烁煊熠瀚琬瑗瑶璞璨皙祎稷筱绮缇羿翎芊芸苓茗荞莘莹菁菀菲萌蓉蔓蕙蕾薰诺谦轩逸遥邵郁鑫铮铠锦霏霖韵颖颐馥骁骞鸢咩喵汪嗷噗"
    "呃嗝啵喔唷嗖嘣咛嗒咕噜蹭踮柯萨摩耶狸"
)

# Pairs of characters that look almost the same. If a font lacks the first one, it uses the glyph of the second.
same = dict(
    "內内 吳呉 娛娯 巢巣 彥彦 徵徴 戶戸 戾戻 拋抛 查査 晚晩 步歩 歲歳 歷歴 每毎 涉渉 淚涙 溫温 狀状 絕絶 緣縁 脫脱 虛虚 說説 鄉郷 錄録 閱閲 黃黄 頹頽 瘦痩 產産 銳鋭 "
    "稅税 蔥葱 篡簒 廄厩 溼濕 皁皂 勻匀 叄參 粵粤 姬姫 剝剥 朵朶 噓嘘 寬寛 俞兪 姊姉 鱷鰐 糉粽 硷鹼 ·・ —―".split()
)


@lru_cache(None)
def package(name):
    """Downloads and unpacks an npm package that only these scripts need, and returns its folder."""
    folder = tempfile.mkdtemp()
    packed = subprocess.run(["npm", "pack", "--silent", name], cwd=folder, capture_output=True, text=True, check=True)
    tarfile.open(f"{folder}/{packed.stdout.split()[-1]}").extractall(folder)
    return Path(folder, "package")


def convert(texts, target):
    """Converts simplified characters to traditional ones ("t"), or traditional ones to Japanese forms ("jp")."""
    script = """
      const { Converter } = require('opencc-js');
      const convert = Converter({ from: process.argv[1] === 't' ? 'cn' : 't', to: process.argv[1] });
      console.log(JSON.stringify(JSON.parse(require('fs').readFileSync(0, 'utf8')).map((each) => convert(each))));
    """
    answer = subprocess.run(
        ["node", "-e", script, target], input=json.dumps(texts), capture_output=True, text=True, check=True, cwd=ROOT
    )
    return dict(zip(texts, json.loads(answer.stdout)))


@lru_cache(None)
def written():
    """Returns all characters in the texts of the app and its content: unchanged, and converted to traditional ones."""
    command = ["node", "--import", "tsx", "scripts/fonts/written.ts"]
    return json.loads(subprocess.run(command, cwd=ROOT, capture_output=True, text=True, check=True).stdout)


@lru_cache(None)
def wanted():
    """Returns the characters that a font for traditional Chinese must have."""
    return sorted({*written()[1], *convert(list(more), "t").values()})


class Hand:
    """A brush font, scaled to 1000 units per em."""

    def __init__(self, name, file=None):
        self.name = name
        self.font = TTFont(file or hands[name])
        if self.font["head"].unitsPerEm != 1000:
            # fontTools can't parse this font's `gasp` table, which only concerns hinting.
            del self.font["gasp"]
            scale_upem(self.font, 1000)
        self.characters = self.font.getBestCmap()
        for each in map(ord, wrong.get(name, "")):
            self.characters.pop(each, None)

    def has(self, character):
        """Whether the font can draw the character. Some characters only have an empty glyph."""
        return ord(character) in self.characters and bool(self.contours(character))

    @lru_cache(None)
    def contours(self, character):
        """Returns the contours of a character: the points of each, and which of them are on the curve."""
        glyphs = self.font["glyf"]
        glyph = glyphs[self.characters[ord(character)]]
        if glyph.numberOfContours == 0:
            return ()
        points, ends, flags = glyph.getCoordinates(glyphs)
        bounds = list(zip([0, *(end + 1 for end in ends)], [end + 1 for end in ends]))
        points, on = np.array(points, float), np.array(flags) & 1 == 1
        return tuple((points[start:end], on[start:end]) for start, end in bounds if end - start > 2)
