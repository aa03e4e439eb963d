#!/usr/bin/env python3
"""Composes Chinese characters that a brush font lacks from strokes of its other characters: for 你, it takes 亻 from one
character and 尔 from another. The results are stored in `parts.json`, from which `make-fonts.py` draws the glyphs.

Check the overview picture that this script saves for each font in the temporary folder. The characters that resemble
the correct shape least come first.
The entries for 桌, 甩, 乒, 卡 and 氧, for 龔, 剡, 尷, 尬 and 愜 of the font stele, and for 霉 of the font clerical were edited by
hand.

    /usr/bin/python3 assets/service/fonts/find-parts.py              (characters that are missing in parts.json)
    /usr/bin/python3 assets/service/fonts/find-parts.py stele 你您    (searches again for these characters)
"""
import json
import math
import re
import sys
import tempfile
from functools import lru_cache
from multiprocessing import Pool
from pathlib import Path

import numpy as np
from PIL import Image, ImageDraw, ImageFont
from scipy.ndimage import binary_dilation, gaussian_filter

from hands import Hand, hands, package, parts_file, same, wanted

# `strokes_folder` has the centre lines of each character's strokes, in writing order. `made_of` has how each character
# is composed of smaller components.
strokes_folder = package("hanzi-writer-data")
known = {file.stem for file in strokes_folder.glob("?.json")}
made_of = {}
for line in (package("hanzi") / "lib/data/cjk-decomp.txt.js").read_text().splitlines():
    if found := re.match(r"^(?:module\.exports = `)?(\S+):([^()]+)\((.*)\)$", line.strip()):
        made_of[found[1]] = (found[2], found[3].split(",") if found[3] else [])

for character, way, *parts in (
    each.split(",")
    for each in """恿,d,甬,心 凳,d,登,几 篡,d,算,厶 髒,a,骨,葬 鑫,d,金,鍂 鍂,a,金,金 揍,a,扌,奏 湊,a,氵,奏 撐,a,扌,牚 牚,d,尚,牙 掌,d,尚,手
    堂,d,尚,土 棠,d,尚,木 裳,d,尚,衣 隺,d,冖,隹""".split()
):
    made_of[character] = (way, parts)
# The components of these characters are joined and can't be separated.
for character in "確鶴":
    del made_of[character]
for character, (way, parts) in list(made_of.items()):
    # Converts a row or column of three components to one component beside a pair.
    if way[0] in "ad" and len(parts) == 3:
        made_of[character] = (way, [parts[0], parts[1] + parts[2]])
        made_of[parts[1] + parts[2]] = (way, parts[1:])
    if way in ("ra", "rd"):
        made_of[character] = (way[1], parts * 2)

# Characters that can't be drawn well from the components available in a font.
poor = {"clerical": "丫丰尬尷籲噩虯翃豳蕤蘄牖癟", "stele": "丫噩頲豳翃蕤虯", "running": ""}

SCALE = 8
GRID = 176


@lru_cache(None)
def strokes(character):
    return [np.array(each, float) for each in json.loads((strokes_folder / f"{character}.json").read_text())["medians"]]


@lru_cache(None)
def plain(part):
    """Returns the base form of a component. Some are listed as variants of another component."""
    seen = set()
    while part in made_of and part not in seen and made_of[part][0][0] == "m" and len(made_of[part][1]) == 1:
        seen.add(part)
        part = made_of[part][1][0]
    return part


@lru_cache(None)
def count(part, depth=0):
    if part in known:
        return len(strokes(part))
    if part not in made_of or depth > 12:
        return 1
    way, parts = made_of[part]
    times = {"2": 2, "3": 3, "4": 4}.get(next(filter(str.isdigit, way), ""), 2) if way[0] == "r" else 1
    return sum(count(each, depth + 1) for each in parts) * times or 1


def halves(part, order):
    """Splits a component in two. Returns their arrangement and the strokes of each; `order` has the strokes of the
    whole.
    """
    way, parts = made_of.get(part, ("", []))
    if len(parts) != 2 or way[:1] not in ("a", "d", "s"):
        return None
    first, second = map(count, parts)
    if first + second != len(order):
        # The stroke counts can differ, because some components have one stroke more or less in other characters.
        if parts[1] in known and parts[0] not in known:
            first = len(order) - second
        elif not (parts[0] in known and (parts[1] not in known or abs(first + second - len(order)) < 3)):
            return None
    if not 0 < first < len(order):
        return None
    way = way.split("/")[0]
    if way == "s" and plain(parts[0]) == "囗":
        return way, [(parts[0], order[:2] + order[-1:]), (parts[1], order[2:-1])]
    if plain(parts[0]) in "匚匸":
        return way, [(parts[0], order[:1] + order[-1:]), (parts[1], order[1:-1])]
    if way == "sbl" and plain(parts[0]) in "辶廴":
        return way, [(parts[0], order[-first:]), (parts[1], order[:-first])]
    return way, [(parts[0], order[:first]), (parts[1], order[first:])]


def pieces(part, order, place="", depth=0):
    yield plain(part), tuple(order), place
    if depth < 3 and (found := halves(part, order)):
        for index, (each, its) in enumerate(found[1]):
            yield from pieces(each, its, f"{found[0]}{index}", depth + 1)


def box(points):
    return np.array([*points.min(0), *points.max(0)])


def along(line, step):
    """Returns points at equal distances on a line."""
    length = np.concatenate([[0], np.cumsum(np.hypot(*np.diff(line, axis=0).T))])
    at = np.linspace(0, length[-1], max(2, int(length[-1] / step)))
    return np.stack([np.interp(at, length, line[:, axis]) for axis in (0, 1)], 1)


def outline(points, on):
    """Converts the quadratic curves of a contour to straight lines."""
    before, after = np.roll(points, 1, 0), np.roll(points, -1, 0)
    start = np.where(np.roll(on, 1)[:, None], before, (before + points) / 2)
    end = np.where(np.roll(on, -1)[:, None], after, (after + points) / 2)
    curves = [(1 - t) ** 2 * start + 2 * t * (1 - t) * points + t * t * end for t in (0, 1 / 3, 2 / 3, 1)]
    return np.where(on[:, None, None], points[:, None], np.stack(curves, 1)).reshape(-1, 2)


class Searcher(Hand):
    """A font, with an index of the components that are drawn separately from the rest of their character."""

    def __init__(self, name):
        super().__init__(name)
        self.places = {}
        self.seen = [each for each in map(chr, self.characters) if each in known and self.contours(each)]
        for character in self.seen:
            for part, order, place in pieces(character, list(range(len(strokes(character))))):
                self.places.setdefault(part, []).append((character, order, place))
        sizes = []
        for character in set("國園圖團圓固因困回四目田門間問開高書東南") & set(self.seen):
            ours, theirs = self.reach(character), box(np.concatenate(strokes(character)))
            sizes.append((ours[2:] - ours[:2] - 70) / (theirs[2:] - theirs[:2]))
        self.size = np.median(sizes, 0)
        limits = {way: [self.reach(each) for each in self.seen if made_of.get(each, " ")[0][0] == way] for way in "ads"}
        self.limits = {way: np.percentile(each, [20, 80], 0) for way, each in limits.items()}

    @lru_cache(None)
    def reach(self, character):
        return box(np.concatenate([points for points, _ in self.contours(character)]))

    @lru_cache(None)
    def shapes(self, character):
        """Returns each outer contour with its holes, the fraction of it that lies closest to each stroke, and
        its area.
        """
        contours = self.contours(character)
        lines = [outline(*each) for each in contours]
        areas = [np.cross(line, np.roll(line, -1, 0)).sum() / 2 for line in lines]
        way = np.sign(areas[int(np.argmax(np.abs(areas)))])
        outer = {index: [index] for index, area in enumerate(areas) if area * way > 0}
        for index, area in enumerate(areas):
            if area * way <= 0:
                around = [each for each in outer if is_inside(lines[index][0], lines[each])]
                if around:
                    outer[min(around, key=lambda each: abs(areas[each]))].append(index)
        ours, theirs = self.reach(character) + [35, 35, -35, -35], box(np.concatenate(strokes(character)))
        size = np.maximum(theirs[2:] - theirs[:2], 1)
        fit = np.maximum(ours[2:] - ours[:2], 1) / size
        fit = np.where(size < 120, fit[::-1], fit)
        marks = [
            (along(each, 15) - (theirs[:2] + theirs[2:]) / 2) * fit + (ours[:2] + ours[2:]) / 2
            for each in strokes(character)
        ]
        owner = np.repeat(np.arange(len(marks)), [len(each) for each in marks])
        marks = np.concatenate(marks)
        shapes = []
        for index, members in outer.items():
            line = along(np.vstack([lines[index], lines[index][:1]]), 14)
            nearest = owner[((line[:, None] - marks[None]) ** 2).sum(2).argmin(1)]
            shapes.append((members, np.bincount(nearest, minlength=owner[-1] + 1) / len(nearest), abs(areas[index])))
        return shapes

    @lru_cache(None)
    def part(self, character, order):
        """Returns the contours that belong to some strokes, their bounding box, the error of this assignment,
        and the edges that coincide with those of the whole character. Returns None if the strokes are joined
        with others.
        """
        taken, strange, whole = [], 0, 0
        for members, shares, size in self.shapes(character):
            share = shares[list(order)].sum()
            strange += (1 - share if share >= 0.6 else share) * size
            if share >= 0.6:
                taken += members
                whole += size
        if not taken or strange > 0.3 * whole:
            return None
        reach = box(np.concatenate([self.contours(character)[index][0] for index in taken]))
        own = np.where(np.abs(self.reach(character) - reach) < 25, reach, np.nan)
        return tuple(taken), reach, strange / whole, own

    def picture(self, parts):
        picture = np.zeros((GRID, GRID), bool)
        for character, taken, size, place in parts:
            part = np.zeros((GRID, GRID), bool)
            for index in taken:
                line = (outline(*self.contours(character)[index]) * size + place + [200, 350]) / SCALE
                image = Image.new("1", (GRID, GRID))
                ImageDraw.Draw(image).polygon(line.ravel().tolist(), fill=1)
                part ^= np.array(image)
            picture |= part
        return picture

    def around(self, parts):
        return box(
            np.concatenate(
                [
                    self.contours(character)[index][0] * size + place
                    for character, taken, size, place in parts
                    for index in taken
                ]
            )
        )


def is_inside(point, line):
    (x, y), (next_x, next_y) = line.T, np.roll(line, -1, 0).T
    crosses = (y > point[1]) != (next_y > point[1])
    with np.errstate(divide="ignore", invalid="ignore"):
        return bool((crosses & (point[0] < (next_x - x) * (point[1] - y) / (next_y - y) + x)).sum() % 2)


def moved(parts, by):
    return [(character, taken, size, place + by) for character, taken, size, place in parts]


def stretched(parts, by, middle, to):
    return [(character, taken, size * by, (place - middle) * by + to) for character, taken, size, place in parts]


def from_others(hand, part, room, place, but):
    """Finds a component in other characters. Those where its size and position are most similar come first."""
    size, middle = np.maximum(room[2:] - room[:2], 1), (room[2:] + room[:2]) / 2
    candidates = []
    for character, order, its_place in hand.places.get(part, []):
        if character == but:
            continue
        theirs = box(np.concatenate([strokes(character)[index] for index in order]))
        its_size, its_middle = np.maximum(theirs[2:] - theirs[:2], 1), (theirs[2:] + theirs[:2]) / 2
        stretch = np.where(np.minimum(size, its_size) > 90, size / its_size, 1)
        cost = 2.2 * np.abs(np.log(stretch)).sum() + np.abs(its_middle - middle).sum() / 700
        cost += (its_place[-2:] != place[-2:]) / 4 + (np.abs(np.log(stretch)) > 0.6).any()
        candidates.append((cost, character, order, stretch, its_middle))
    found = []
    for cost, character, order, stretch, its_middle in sorted(candidates, key=lambda each: each[0])[:60]:
        if len(found) < 8 and (taken := hand.part(character, order)):
            contours, reach, strange, own = taken
            its_place = (reach[:2] + reach[2:]) / 2
            to = its_place + (middle - its_middle) * hand.size
            found.append((cost + 3 * strange, [(character, contours, stretch, to - its_place * stretch)], own))
    return found


def clearance(first, second):
    """Returns the smallest horizontal gap between two components."""
    first, second = (binary_dilation(each, np.ones((3, 1))) for each in (first, second))
    rows = first.any(1) & second.any(1)
    if not rows.any():
        return None
    return int((second[rows].argmax(1) - (GRID - 1 - first[rows][:, ::-1].argmax(1)) - 1).min()) * SCALE


def together(hand, way, firsts, seconds, cost):
    """Combines two components and adjusts the gap between them, so that they neither touch nor lie too far apart."""
    found = []
    pictures = [[hand.picture(parts) for _, parts, _ in each] for each in (firsts, seconds)]
    for index, (first_cost, first, first_own) in enumerate(firsts):
        for place, (second_cost, second, second_own) in enumerate(seconds):
            one, other, total = pictures[0][index], pictures[1][place], cost + first_cost + second_cost
            low, high = np.fmin(first_own, second_own), np.fmax(first_own, second_own)
            if way[0] == "s":
                own, inner = first_own, second
                for size in (1, 0.94, 0.88, 0.82, 0.76):
                    reach = hand.around(second)
                    middle = (reach[:2] + reach[2:]) / 2
                    inner = stretched(second, size, middle, middle)
                    touch = (binary_dilation(one, iterations=2) & hand.picture(inner)).sum()
                    if touch < 3:
                        break
                    total += 0.12
                found.append((total + touch / 60, first + inner, own))
                continue
            gap = clearance(one, other) if way[0] == "a" else clearance(other.T, one.T)
            shift = 0 if gap is None else min(max(gap, 24), 64) - gap
            by = np.array([shift / 2, 0] if way[0] == "a" else [0, -shift / 2])
            own = (
                [first_own[0], low[1], second_own[2], high[3]]
                if way[0] == "a"
                else [low[0], second_own[1], high[2], first_own[3]]
            )
            found.append((total + abs(shift) / 150, moved(first, -by) + moved(second, by), np.array(own)))
    return sorted(found, key=lambda each: each[0])[:10]


def ways_to_draw(hand, part, order, place, lines, but, depth=0):
    room = box(np.concatenate([lines[index] for index in order]))
    found = from_others(hand, plain(part), room, place, but)
    if depth < 3 and (not found or found[0][0] > 0.9 or depth == 0):
        if parts := halves(part, order) or halves(plain(part), order):
            way, both = parts
            lists = [
                ways_to_draw(hand, each, its, f"{way}{index}", lines, but, depth + 1)
                for index, (each, its) in enumerate(both)
            ]
            if all(lists):
                found += together(hand, way, *lists, 0.25 if depth else 0)
    return sorted(found, key=lambda each: each[0])[:10]


def in_place_of(character):
    """Returns a character with the same structure, for a character whose strokes aren't in the data."""
    way, parts = made_of[character]
    alike = []
    for other in known & made_of.keys():
        its_way, its_parts = made_of[other]
        if its_way.split("/")[0] != way.split("/")[0] or len(its_parts) != len(parts) or len(parts) != 2:
            continue
        if halves(other, list(range(count(other)))):
            for index in (0, 1):
                if plain(its_parts[index]) == plain(parts[index]):
                    alike.append((abs(count(its_parts[1 - index]) - count(parts[1 - index])) + index / 2, other))
    return min(alike)[1] if alike else None


def drawings(hand, character):
    if character in known:
        lines = strokes(character)
        return ways_to_draw(hand, character, list(range(len(lines))), "", lines, character)
    other = in_place_of(character)
    if not other:
        return []
    way, both = halves(other, list(range(len(strokes(other)))))
    lists = []
    for index, ((_, order), part) in enumerate(zip(both, made_of[character][1])):
        room = box(np.concatenate([strokes(other)[each] for each in order]))
        found = from_others(hand, plain(part), room, f"{way}{index}", character)
        if not found and part in known:
            theirs = box(np.concatenate(strokes(part)))
            fit = (room[2:] - room[:2]) / np.maximum(theirs[2:] - theirs[:2], 1)
            lines = [(each - theirs[:2]) * fit + room[:2] for each in strokes(part)]
            found = ways_to_draw(hand, part, list(range(len(lines))), f"{way}{index}", lines, character, 1)
        lists.append(found)
    return together(hand, way, *lists, 0.1) if all(lists) else []


model = ImageFont.truetype("/usr/share/fonts/truetype/lxgw-wenkai/LXGWWenKai-Regular.ttf", 128)


def blurred(picture):
    rows, columns = np.nonzero(picture)
    image = Image.fromarray(
        picture[rows.min() : rows.max() + 1, columns.min() : columns.max() + 1].astype("uint8") * 255
    )
    soft = gaussian_filter(np.array(image.resize((48, 48), Image.BOX), float), 3.2)
    soft -= soft.mean()
    return soft / np.linalg.norm(soft)


def likeness(hand, character, parts):
    image = Image.new("L", (200, 200))
    ImageDraw.Draw(image).text((30, 150), character, font=model, fill=255, anchor="ls")
    return float((blurred(np.array(image) > 100) * blurred(hand.picture(parts)[::-1])).sum())


def draw(hand, character):
    """Returns the best composition for a character, scaled to the usual size of the font's characters."""
    best = []
    for cost, parts, own in drawings(hand, character):
        reach = hand.around(parts)
        low, high = hand.limits[made_of[character][0][0] if made_of[character][0][0] in "as" else "d"]
        room = np.where(np.isnan(own), np.clip(reach, low, high), own)
        by = (room[2:] - room[:2]) / (reach[2:] - reach[:2])
        if reach[3] - reach[1] < 450:
            by[1] = 1
        parts = stretched(parts, by, reach[:2], room[:2])
        like = likeness(hand, character, parts)
        best.append((cost + 2 * np.abs(np.log(by)).sum() + 6 * (1 - like), like, parts))
    return min(best, key=lambda each: each[0])[1:] if best else None


def sheet(hand, found, target):
    side, across = 84, 18
    order = sorted(found, key=lambda each: found[each][0])
    image = Image.new("L", (across * side, math.ceil(len(order) / across) * (side + 18)), 255)
    label = ImageFont.truetype(model.path, 15)
    for index, character in enumerate(order):
        x, y = index % across * side, index // across * (side + 18)
        drawing = Image.fromarray(~hand.picture(found[character][1])[::-1][8:158, 20:156] * np.uint8(255))
        image.paste(drawing.resize((side, side * 150 // 136)), (x, y + 14))
        ImageDraw.Draw(image).text((x + 2, y), character, font=label, fill=90)
    image.save(target)


def main():
    kept = json.loads(parts_file.read_text()) if parts_file.exists() else {}
    only, characters = (sys.argv[1:] + [None, None])[:2]
    for name in [only] if only else hands:
        hand = Searcher(name)
        mine = kept.setdefault(name, {})
        lacking = characters or [
            each
            for each in wanted()
            if not hand.has(each) and not hand.has(same.get(each, each)) and each not in mine and each not in poor[name]
        ]
        global search

        def search(character):
            return character, draw(hand, character) if character in made_of else None

        with Pool(4) as pool:
            found = dict(pool.map(search, lacking, chunksize=4))
        print(name, "can't draw", "".join(each for each in found if not found[each]))
        found = {each: parts for each, parts in found.items() if parts}
        if found:
            sheet(hand, found, Path(tempfile.gettempdir(), f"{name}.png"))
        for character, (_, parts) in found.items():
            mine[character] = [
                [source, list(taken), *np.round(size, 3).tolist(), *np.round(place).astype(int).tolist()]
                for source, taken, size, place in parts
            ]
    lines = [
        f'"{name}": {{\n'
        + ",\n".join(
            f"{json.dumps(each, ensure_ascii=False)}: {json.dumps(mine[each], ensure_ascii=False)}"
            for each in sorted(mine)
        )
        + "\n}"
        for name, mine in kept.items()
    ]
    parts_file.write_text("{\n" + ",\n".join(lines) + "\n}\n")


if __name__ == "__main__":
    main()
