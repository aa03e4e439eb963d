"""The brush fonts that people write in. They come from Japan, and lack many characters that Chinese texts have."""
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

# How those are drawn that they lack, see `find-parts.py`.
parts_file = HERE / "parts.json"

# Wrong in a font, or badly drawn: 綠 is another character there, and 擂 has 雪.
wrong = {"clerical": "綠擂"}

# Common ones beyond the standard's first level, and those of names.
more = (
    "匕丐夭叽叩叨吆妃芙尬岖沐祀姊卦拗茉咄肴怡玷盹咧咪贻胧炫浏祠莺桦唠蚣蚪蚓唧悖冥捺聆匾蚯啰帷崛铐铛笙偎徙豚庵涮悴雳睐跛蜓掰筝皓猬渲愕愣禅鹉瑙榄尴嗦跷跤蜈馍禀缤榕"
    "蜻嘀箫魅潇橄嘹蝠蝌蝙鲫鲨憔翩缭薇噩橘霎踱蹂蟆螃鹦瘾缰檐瞭蟋蟀朦臊鳄鳍璧巅簸鬓馨躏黯嗯哒呗呐噢咚嗨嘟嗲馄饨煲烩饪茄榴槟菠萝猕猴麒麟羲睿妍琪晗淇钰茜妤煜昊烨璐璇婧娴玥瑾珂祺"
    "韬梵芷芮苒嫣婕萱梓黛璟珩玮琦琛琳瑄瑜彧恺恬晟晞晔曦朔泓滢澜炜烁煊熠瀚琬瑗瑶璞璨皙祎稷筱绮缇羿翎芊芸苓茗荞莘莹菁菀菲萌蓉蔓蕙蕾薰诺谦轩逸遥邵郁鑫铮铠锦霏霖韵颖颐馥骁骞鸢咩喵汪嗷噗"
    "呃嗝啵喔唷嗖嘣咛嗒咕噜蹭踮柯萨摩耶狸"
)

# Alike enough that nobody sees it.
same = dict(
    "內内 吳呉 娛娯 巢巣 彥彦 徵徴 戶戸 戾戻 拋抛 查査 晚晩 步歩 歲歳 歷歴 每毎 涉渉 淚涙 溫温 狀状 絕絶 緣縁 脫脱 虛虚 說説 鄉郷 錄録 閱閲 黃黄 頹頽 瘦痩 產産 銳鋭 "
    "稅税 蔥葱 篡簒 廄厩 溼濕 皁皂 勻匀 叄參 粵粤 姬姫 剝剥 朵朶 噓嘘 寬寛 俞兪 姊姉 鱷鰐 糉粽 硷鹼 ·・ —―".split()
)


@lru_cache(None)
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
        ["node", "-e", script, target], input=json.dumps(texts), capture_output=True, text=True, check=True, cwd=ROOT
    )
    return dict(zip(texts, json.loads(answer.stdout)))


@lru_cache(None)
def written():
    """The characters of what people write: as they are, and as traditional ones."""
    command = ["node", "--import", "tsx", "scripts/fonts/written.ts"]
    return json.loads(subprocess.run(command, cwd=ROOT, capture_output=True, text=True, check=True).stdout)


@lru_cache(None)
def wanted():
    """What a font of traditional characters has to have."""
    return sorted({*written()[1], *convert(list(more), "t").values()})


class Hand:
    """A font, in which a character is as wide as a thousand units."""

    def __init__(self, name, file=None):
        self.name = name
        self.font = TTFont(file or hands[name])
        if self.font["head"].unitsPerEm != 1000:
            # It can't be read, and nothing needs it.
            del self.font["gasp"]
            scale_upem(self.font, 1000)
        self.characters = self.font.getBestCmap()
        for each in map(ord, wrong.get(name, "")):
            self.characters.pop(each, None)

    def has(self, character):
        """Some characters are there as blanks alone."""
        return ord(character) in self.characters and bool(self.contours(character))

    @lru_cache(None)
    def contours(self, character):
        """Points, and which of them lie on the line."""
        glyphs = self.font["glyf"]
        glyph = glyphs[self.characters[ord(character)]]
        if glyph.numberOfContours == 0:
            return ()
        points, ends, flags = glyph.getCoordinates(glyphs)
        bounds = list(zip([0, *(end + 1 for end in ends)], [end + 1 for end in ends]))
        points, on = np.array(points, float), np.array(flags) & 1 == 1
        return tuple((points[start:end], on[start:end]) for start, end in bounds if end - start > 2)
