/*
 * Builds the list of flower, fruit and bird pictures, each a record whose paint function draws one
 * composition on the sheet it is given. Positions are mostly fractions of the sheet, turned into
 * pixels before the drawing helpers get them. Order matters inside a paint function, since later
 * paint lies over earlier: grounds and stems come first, then leaves, blooms and creatures. Some
 * helpers return the points where twigs or leaves join, and later steps place blossoms, fruit or
 * snow there. Direct strokes and fills gather on the sheet until set gives them a colour, so
 * several marks can share one set.
 */
import { layered } from '../chance.mjs';
import { azurite, carmine, cinnabar, coolInk, indigo, ink, leafGreen, malachite, ochre, rattan, rouge, white } from '../colours.mjs';
import { bee, bird, butterfly, dragonfly, duck, flyingCrane, standingCrane, swallow } from '../creatures.mjs';
import {
  bamboo, bloom, blossom, bunch, chrysanthemum, cluster, fruit, hangingTwigs, lobed, lotus, lotusLeaf, orchid, peony, plumBough, reeds, spray, stem, trumpet,
} from '../flowers.mjs';
import { inscribe } from '../inscribe.mjs';
import { rocks } from '../land.mjs';
import { pine } from '../trees.mjs';
import { work } from './record.mjs';

/**
 * Turns fractional points into pixels and passes the third value, the relative thickness along a
 * stroke, through unchanged. On a sheet 1100 by 1750, [0.36, 0.32, 0.8] becomes [396, 560, 0.8]. A
 * point given with two numbers gets undefined in third place, so use such points only where that
 * value is ignored. Fractions below 0 or above 1 are allowed and push an end off the sheet.
 */
export const at = (sheet, points) => points.map(([x, y, p]) => [x * sheet.width, y * sheet.height, p]);

/** A soft dark or misty background. */
export function dusk(sheet, colour, strength, free = () => 1) {
  // The noise takes its seed from the sheet, so one seed gives one cloud pattern. Dividing by 500
  // and 400 stretches the pattern a little more across than down. The free function scales the
  // wash at each point: returning 0 leaves that place bare, and the default of 1 covers the sheet
  // evenly apart from the cloud. As it floods the whole sheet, call it before anything else is
  // painted.
  const cloud = layered(sheet.seed + 9, 3);
  sheet.flood((x, y) => strength * free(x, y) * (0.85 + 0.4 * cloud(x / 500, y / 400))).run(3).set(colour);
}

/** The colour of peach blossom. It is paler than rouge because the petals overlap. */
const blush = [0.96, 0.66, 0.7];

/**
 * Fixes the category so that an entry below gives just its id, title and details.
 */
const flower = (id, name, about) => work(id, 'flowers', name, about);

/** Peony leaves around a flower, some in front of it and some behind it. */
function peonyLeaves(sheet, x, y, size, count, look = {}) {
  // Callers paint the bloom after this ring of leaves, so the flower covers the leaf bases near
  // the centre. A count of 0 draws nothing.
  const { random } = sheet;
  for (let number = 0; number < count; number++) {
    // Spaces the leaves evenly round a circle, then jitters each one: 8 leaves stand about 0.785
    // radians apart. The angle serves twice, for the leaf's place and for its direction, so leaves
    // point outwards.
    const way = (number / count) * 6.28 + random.about(0, 0.3);
    // The bases lie on an ellipse slightly wider than tall: for size 520 about 239 pixels out
    // sideways and 218 up or down, with leaves 177 to 270 long. Because look is spread last, a
    // caller can replace any option here, including the random strength.
    lobed(sheet, x + Math.cos(way) * size * 0.46, y + Math.sin(way) * size * 0.42, size * random.between(0.34, 0.52), way + random.about(0, 0.3), { lobes: 3, spread: 1.5, colour: leafGreen, strength: random.between(0.8, 1.3), fat: 0.34, ...look });
  }
}

/**
 * An entry's size gives width and height, and the pixel lengths written inside its paint function
 * are chosen for that size. Changing the size moves the fractional positions but leaves those
 * lengths as they are, so check both.
 */
export const flowers = [
  flower('ink-lotus', '墨荷', {
    manner: '清初', material: '纸本墨笔', tags: '荷 墨荷 写意 夏 清代', explain: '荷叶以大笔泼出，趁湿勾筋；一朵白荷从叶底探出。',
    size: [1100, 1750], paper: 'old',
    paint(sheet) {
      const { width, height } = sheet;
      // The stem starts at the centre of the first leaf and ends at 1.02, past the bottom edge, so
      // no cut end shows. The start repeats the leaf's position below, so move the two together.
      stem(sheet, at(sheet, [[0.36, 0.32, 0.8], [0.42, 0.66, 1], [0.36, 1.02, 1.1]]), 15);
      stem(sheet, at(sheet, [[0.74, 0.3, 0.8], [0.62, 0.6, 1], [0.58, 1.02, 1]]), 12);
      lotusLeaf(sheet, width * 0.36, height * 0.32, 700, { fold: 0.45, turn: -0.15 });
      lotusLeaf(sheet, width * 0.84, height * 0.68, 460, { fold: 0.75, turn: 0.2, strength: 0.4 });
      // Sits at the top of the second stem, which starts at 0.74, 0.3.
      lotus(sheet, width * 0.74, height * 0.31, 300, { colour: coolInk, strength: 0.12 });
      reeds(sheet, width * 0.2, height * 1.01, 420, { count: 7, heads: false, wind: 0.3 });
      // Unlike the plant helpers, inscribe takes its position as fractions, not pixels. The text
      // is in traditional characters while the entry's details are in simplified ones, so the two
      // are not meant to match letter for letter.
      inscribe(sheet, ['出淤泥而不染', '濯清漣而不妖'], 0.93, 0.05, { size: 0.021 });
    },
  }),
  flower('lotus-dragonfly', '小荷才露', {
    manner: '南宋院体', material: '绢本设色', tags: '荷 蜻蜓 夏 杨万里', explain: '小荷才露尖尖角，早有蜻蜓立上头。',
    size: [1300, 1300], paper: 'paleSilk',
    paint(sheet) {
      const { width, height } = sheet;
      stem(sheet, at(sheet, [[0.52, 0.5, 0.8], [0.55, 0.75, 1], [0.5, 1.02, 1]]), 11, { colour: leafGreen, strength: 1 });
      stem(sheet, at(sheet, [[0.24, 0.76, 0.8], [0.3, 0.9, 1], [0.28, 1.02, 1]]), 11, { colour: leafGreen, strength: 1 });
      lotusLeaf(sheet, width * 0.23, height * 0.78, 480, { fold: 0.85, colour: leafGreen, strength: 1 });
      lotusLeaf(sheet, width * 0.84, height * 0.92, 420, { fold: 0.95, colour: malachite, strength: 0.7, turn: -0.1 });
      // The very low open value keeps this a bud, as the poem needs, and its position is exactly
      // the start of the first stem.
      lotus(sheet, width * 0.52, height * 0.5, 210, { open: 0.08, pod: false });
      // The dragonfly is 0.145 of the height above the bud's centre, about 188 pixels on a sheet
      // 1300 high, which puts it at the bud's tip. Move it whenever the bud moves.
      dragonfly(sheet, width * 0.55, height * 0.355, 230, { turn: 0.5 });
      inscribe(sheet, ['小荷才露尖尖角', '早有蜻蜓立上頭'], 0.92, 0.07, { size: 0.023 });
    },
  }),
  flower('red-lotus', '接天莲叶', {
    material: '纸本设色', tags: '荷 红荷 夏 满构图', explain: '叶满纸，花三朵，只在右上角留一口气。',
    size: [1750, 1150], paper: 'xuan',
    paint(sheet) {
      const { width, height, random } = sheet;
      // Each row holds x, y, size, fold and strength. Rows are painted in order, so a later leaf
      // overlaps an earlier one where they meet.
      for (const [x, y, size, fold, tone] of [[0.12, 0.5, 560, 0.6, 0.8], [0.4, 0.78, 620, 0.5, 1.1], [0.7, 0.66, 560, 0.7, 0.9], [0.94, 0.86, 520, 0.5, 1.1], [0.16, 0.95, 520, 0.7, 1.2]]) {
        // The stem runs to 1.05 of the height so that even the lowest leaf, at 0.95, still has a
        // stalk going down off the sheet.
        stem(sheet, [[x * width, y * height, 1], [x * width + 20, height * 1.05, 1]], 13, { colour: leafGreen, strength: 1 });
        lotusLeaf(sheet, x * width, y * height, size, { fold, colour: random.happens(0.4) ? [0.2, 0.36, 0.3] : leafGreen, strength: tone, turn: random.about(0, 0.2) });
      }
      // The flowers have their own loop after the leaves, so no leaf can cover one.
      for (const [x, y, size, open] of [[0.3, 0.42, 290, 0.9], [0.6, 0.3, 250, 0.7], [0.82, 0.4, 190, 0.15]]) {
        // These stems lie over the leaves already painted, so they are kept to 190 pixels instead
        // of running to the bottom. On a sheet 1150 high the first goes from 483 down to 673 and
        // seems to sink among the leaves.
        stem(sheet, [[x * width, y * height, 0.9], [x * width + 14, y * height + 190, 1]], 10, { colour: leafGreen, strength: 1 });
        lotus(sheet, x * width, y * height, size, { open });
      }
      inscribe(sheet, ['映日荷花別樣紅'], 0.95, 0.05, { size: 0.022 });
    },
  }),
  flower('withered-lotus', '留得枯荷', {
    manner: '清代', material: '纸本墨笔', tags: '枯荷 秋 李商隐 翠鸟', explain: '留得枯荷听雨声。焦墨写枯叶，一只翠鸟是全幅唯一的颜色。',
    size: [1150, 1600], paper: 'old',
    paint(sheet) {
      const { width, height } = sheet;
      // The stalk climbs from the leaf at 0.42 to a bend at 0.3 and only then falls to the bottom
      // edge, so the leaf hangs from a broken stem. The bend is also the bird's perch.
      stem(sheet, at(sheet, [[0.3, 0.42, 1], [0.46, 0.3, 0.9], [0.56, 0.6, 1], [0.52, 1.02, 1.1]]), 15, { dry: 0.6 });
      stem(sheet, at(sheet, [[0.78, 0.62, 0.8], [0.7, 0.5, 0.9], [0.66, 0.8, 1], [0.62, 1.02, 1]]), 11, { dry: 0.6 });
      lotusLeaf(sheet, width * 0.28, height * 0.47, 460, { fold: 0.9, turn: 0.8, torn: 0.9, strength: 0.85 });
      lotusLeaf(sheet, width * 0.8, height * 0.66, 330, { fold: 0.95, turn: -0.9, torn: 0.9, strength: 0.55 });
      // Placed just beside the bend of the first stalk at 0.46, 0.3, so reshaping that stalk means
      // moving the bird too.
      bird(sheet, width * 0.49, height * 0.315, 210, 'kingfisher', { turn: 0.5 });
      inscribe(sheet, ['留得枯荷聽雨聲'], 0.9, 0.08, { size: 0.023 });
    },
  }),
  flower('peony', '国色天香', {
    manner: '清代恽派', material: '绢本设色', tags: '牡丹 富贵 没骨 春 清代', explain: '没骨牡丹，不用墨线，以色接色，花瓣边缘留出水痕。',
    size: [1200, 1600], paper: 'paleSilk',
    paint(sheet) {
      const { width, height } = sheet;
      // Both stems share their last two points, so they join at 0.5, 0.78 and go on as one stalk.
      // Spreading head puts the flower's own position first, giving [0.42, 0.34, 0.8] for the
      // first.
      for (const head of [[0.42, 0.34], [0.7, 0.58]]) stem(sheet, at(sheet, [[...head, 0.8], [0.5, 0.78, 1], [0.46, 1.02, 1.1]]), 17, { colour: ochre, strength: 1.3, prickles: false });
      // All three groups of leaves come before both flowers, otherwise the leaves of one flower
      // could lie across the other. The third group has no flower and fills out the foot of the
      // stalk.
      peonyLeaves(sheet, width * 0.42, height * 0.34, 520, 9);
      peonyLeaves(sheet, width * 0.7, height * 0.58, 430, 8);
      peonyLeaves(sheet, width * 0.44, height * 0.8, 330, 5);
      peony(sheet, width * 0.7, height * 0.58, 370, { colour: [0.6, 0.2, 0.42] });
      peony(sheet, width * 0.42, height * 0.34, 480, {});
      butterfly(sheet, width * 0.8, height * 0.2, 170, { turn: 2.4 });
      inscribe(sheet, ['花開時節動京城'], 0.93, 0.28, { size: 0.021 });
    },
  }),
  flower('ink-peony', '墨牡丹', {
    manner: '明代', material: '纸本墨笔', tags: '牡丹 墨笔 写意 明代', explain: '不借胭脂，只用五色之墨。',
    size: [1500, 1100], paper: 'xuan',
    paint(sheet) {
      const { width, height } = sheet;
      stem(sheet, at(sheet, [[0.42, 0.5, 0.8], [0.56, 0.7, 1], [0.86, 0.98, 1.2]]), 18, { prickles: false, strength: 0.9 });
      // The look given here replaces the green and the random strength, so the leaves of one group
      // share a single ink tone and differ just in size and angle.
      peonyLeaves(sheet, width * 0.42, height * 0.48, 560, 10, { colour: ink, strength: 0.75 });
      peonyLeaves(sheet, width * 0.72, height * 0.8, 330, 4, { colour: ink, strength: 0.5 });
      peony(sheet, width * 0.42, height * 0.48, 500, { colour: coolInk, strength: 0.55, heart: false });
      inscribe(sheet, ['不借胭脂', '自是花王'], 0.92, 0.08, { size: 0.026 });
    },
  }),
  flower('magpies-plum', '喜上眉梢', {
    manner: '清代', material: '纸本设色', tags: '喜鹊 梅 吉祥 新年', explain: '双鹊登梅，“梅”谐“眉”，新年常挂。',
    size: [1150, 1700], paper: 'xuan',
    paint(sheet) {
      // Both boughs return their seats, and these are joined into one list so that a single bloom
      // call covers the whole tree. The second bough starts at 0.28, 0.66, which lies on the first
      // one, so it reads as a fork.
      const seats = [
        ...plumBough(sheet, at(sheet, [[-0.04, 0.94, 1], [0.16, 0.74, 0.95], [0.36, 0.62, 0.8], [0.62, 0.56, 0.6], [0.98, 0.42, 0.28]]), 64, { twigs: 10 }),
        ...plumBough(sheet, at(sheet, [[0.28, 0.66, 0.8], [0.26, 0.46, 0.6], [0.42, 0.3, 0.42], [0.4, 0.1, 0.2]]), 38, { twigs: 7 }),
      ];
      bloom(sheet, seats, 62, { share: 0.55 });
      // Between the bough's points at 0.36 and 0.62 the wood passes x 0.58 at about 0.57 of the
      // height, and the bird is set slightly above that. Its position is not worked out from the
      // bough, so a change to one needs a change to the other.
      bird(sheet, sheet.width * 0.58, sheet.height * 0.555, 250, 'magpie', { turn: 0.45 });
      bird(sheet, sheet.width * 0.37, sheet.height * 0.315, 210, 'magpie', { flip: true, turn: 0.3, back: true });
      inscribe(sheet, ['喜上眉梢'], 0.12, 0.07, { size: 0.027 });
    },
  }),
  flower('sparrows-bamboo', '竹雀图', {
    manner: '宋代', material: '绢本设色', tags: '麻雀 竹 花鸟 宋代', explain: '数竿修竹，两只麻雀，一问一答。',
    size: [1150, 1500], paper: 'silk',
    paint(sheet) {
      const { width, height } = sheet;
      // The cane runs from below the bottom edge to 10 pixels above the top, so neither end is
      // seen.
      bamboo(sheet, [width * 0.26, height * 1.02], [width * 0.36, -10], 24, { colour: leafGreen, strength: 1, leafStrength: 1.2, leafSize: 130, density: 0.7 });
      // Starts at 0.31, 0.6, close to where the cane passes that height, so it looks like a side
      // shoot.
      stem(sheet, at(sheet, [[0.31, 0.6, 1], [0.56, 0.55, 0.8], [0.86, 0.6, 0.4]]), 11, { colour: leafGreen, strength: 1.2, prickles: false });
      bird(sheet, width * 0.5, height * 0.563, 200, 'sparrow', { turn: 0.5 });
      // The height follows the shoot: from 0.55 at x 0.56 to 0.6 at x 0.86, x 0.72 falls at 0.577.
      // The other sparrow's 0.563 comes from the same shoot further left.
      bird(sheet, width * 0.72, height * 0.577, 190, 'sparrow', { flip: true, turn: 0.35 });
      inscribe(sheet, ['竹深雀語喧'], 0.92, 0.07, { size: 0.023 });
    },
  }),
  flower('orioles-willow', '两个黄鹂', {
    material: '纸本设色', tags: '黄鹂 柳 春 杜甫', explain: '两个黄鹂鸣翠柳。',
    size: [1100, 1700], paper: 'xuan',
    paint(sheet) {
      const { width, height } = sheet;
      // With no twigs asked for, the plum bough serves as a bare willow limb. Its seats are not
      // needed, as nothing blooms here.
      plumBough(sheet, at(sheet, [[1.03, 0.16, 1], [0.78, 0.24, 0.8], [0.5, 0.23, 0.6], [0.2, 0.34, 0.3]]), 46, { twigs: 0 });
      // Starts at 0.23 of the height, level with the limb at that place. The birds come
      // afterwards, so the hanging leaves do not cover them.
      hangingTwigs(sheet, width * 0.56, height * 0.23, width * 0.72, height * 0.62, { count: 11, tender: true, leafSize: 44, wind: -0.12 });
      bird(sheet, width * 0.6, height * 0.228, 210, 'oriole', { turn: 0.4 });
      bird(sheet, width * 0.34, height * 0.268, 190, 'oriole', { flip: true, turn: 0.3 });
      inscribe(sheet, ['鳴翠柳'], 0.1, 0.6, { size: 0.021 });
    },
  }),
  flower('swallows-blossom', '桃花双燕', {
    manner: '明代', material: '绢本设色', tags: '燕子 桃花 春 明代', explain: '桃花一枝横出，燕子斜飞，一去一回。',
    size: [1600, 1100], paper: 'paleSilk',
    paint(sheet) {
      const seats = plumBough(sheet, at(sheet, [[-0.03, 0.3, 1], [0.16, 0.4, 0.8], [0.36, 0.4, 0.6], [0.62, 0.54, 0.3]]), 40, { twigs: 14, spread: 1.3, colour: [0.25, 0.17, 0.13], twigLong: 5 });
      // Seats 0, 3, 6 and so on get two small leaves on a 40 pixel twig that follows the seat's
      // own direction. They are painted before the blossoms, so petals lie over leaves.
      for (const [x, y, way] of seats.filter((_, index) => index % 3 === 0)) spray(sheet, [[x, y, 1], [x + Math.cos(way) * 40, y + Math.sin(way) * 40, 0.4]], 4, { count: 2, size: 66, fat: 0.22, veins: false });
      bloom(sheet, seats, 72, { colour: blush, share: 0.62, stamens: carmine });
      swallow(sheet, sheet.width * 0.62, sheet.height * 0.25, 200, { turn: -0.4, flip: true });
      swallow(sheet, sheet.width * 0.8, sheet.height * 0.66, 170, { turn: 0.5, flip: true });
      inscribe(sheet, ['似曾相識燕歸來'], 0.94, 0.07, { size: 0.022 });
    },
  }),
  flower('wisteria-bees', '紫藤', {
    manner: '近代海派', material: '纸本设色', tags: '紫藤 蜜蜂 春 海派', explain: '藤以草书笔意写出，花穗垂垂，几只蜂嗡嗡有声。',
    size: [1000, 1800], paper: 'xuan',
    paint(sheet) {
      const { width, height, random } = sheet;
      // Two vines, both entering from above the top edge and thinning towards their ends.
      for (const vine of [[[0.95, -0.02, 1], [0.6, 0.12, 0.9], [0.75, 0.3, 0.7], [0.3, 0.34, 0.6], [0.2, 0.6, 0.3]], [[0.5, -0.02, 1], [0.3, 0.1, 0.8], [0.5, 0.24, 0.7], [0.86, 0.22, 0.5], [0.9, 0.5, 0.25]]])
        sheet.stroke(at(sheet, vine), { width: 24, ink: 0.85, dry: 0.45, rough: 0.35 }).set(ink);
      // Nine sprays start at random in the top third of the sheet, where the vines are thickest,
      // and droop 170 pixels while drifting sideways. They are placed without regard to the vines'
      // exact course.
      for (let twig = 0; twig < 9; twig++) {
        const [x, y] = [width * random.between(0.12, 0.88), height * random.between(0.06, 0.34)];
        spray(sheet, [[x, y, 1], [x + random.about(0, 90), y + 70, 0.7], [x + random.about(0, 150), y + 170, 0.3]], 5, { count: 8, size: 88, fat: 0.36, strength: random.between(0.6, 1.1) });
      }
      // The third number is a length in pixels. On a sheet 1800 high the longest, hung straight
      // down from 0.24, would end near 1072, which leaves clear paper for the bees from 1260 down.
      for (const [x, y, long] of [[0.24, 0.3, 520], [0.44, 0.24, 640], [0.64, 0.32, 480], [0.82, 0.26, 560], [0.12, 0.2, 330]]) cluster(sheet, x * width, y * height, long, { sway: random.about(0, 0.1) });
      for (const [x, y] of [[0.3, 0.76], [0.42, 0.8], [0.66, 0.7]]) bee(sheet, x * width, y * height, 44, { turn: random.about(0, 2) });
      inscribe(sheet, ['紫藤掛雲木'], 0.92, 0.7, { size: 0.022 });
    },
  }),
  flower('persimmon-branch', '柿柿如意', {
    manner: '近代', material: '纸本设色', tags: '柿 秋 吉祥 写意', explain: '霜叶已稀，柿子正红。“柿”谐“事”。',
    size: [1200, 1500], paper: 'xuan',
    paint(sheet) {
      const { width, height } = sheet;
      plumBough(sheet, at(sheet, [[1.03, 0.06, 1], [0.8, 0.2, 0.8], [0.52, 0.26, 0.6], [0.24, 0.44, 0.3]]), 44, { twigs: 5, up: 1.4 });
      // The last number is an angle in radians. As y grows downwards, 2.6 points left and down and
      // -1.6 almost straight up. A single lobe gives a plain, undivided leaf.
      for (const [x, y, way] of [[0.72, 0.16, 0.2], [0.38, 0.3, 2.6], [0.56, 0.22, -1.6], [0.2, 0.44, 2.2]]) lobed(sheet, x * width, y * height, 190, way, { lobes: 1, fat: 0.55, colour: [0.72, 0.32, 0.16], strength: 1 });
      for (const [x, y, size] of [[0.66, 0.42, 220], [0.46, 0.48, 240], [0.26, 0.62, 210], [0.6, 0.58, 200]]) {
        // The stalk goes on before the fruit so that the fruit's paint lies over its lower end.
        // For size 220 it runs from 88 to 176 pixels above the fruit's centre.
        sheet.stroke([[x * width, y * height - size * 0.4, 1], [x * width + 14, y * height - size * 0.8, 0.8]], { width: 11, ink: 0.9, dry: 0.2 }).set(ink);
        fruit(sheet, x * width, y * height, size, { colour: [0.9, 0.34, 0.13], tall: 0.84 });
      }
      bird(sheet, width * 0.5, height * 0.235, 180, 'whiteEye', { turn: 0.3 });
      inscribe(sheet, ['柿柿如意'], 0.9, 0.55, { size: 0.03 });
    },
  }),
  flower('loquats', '枇杷', {
    manner: '宋代', material: '绢本设色', tags: '枇杷 夏 果 宋代', explain: '金丸累累，叶背泛黄，一只绿绣眼正要啄下去。',
    size: [1250, 1250], paper: 'silk', shape: 'leaf',
    paint(sheet) {
      const { width, height, random } = sheet;
      // The joints of the leafy branch are kept because the fruit hangs from them.
      const joints = spray(sheet, at(sheet, [[0.98, 0.2, 1], [0.7, 0.3, 0.8], [0.46, 0.46, 0.6], [0.28, 0.66, 0.4]]), 22, { count: 12, size: 270, fat: 0.27, spread: 0.9, wood: [0.35, 0.25, 0.18] });
      // Takes every third joint beginning with the second. If the branch returns twelve joints,
      // numbers 1, 4, 7 and 10 pass, giving four clusters of four. The offsets are centred 20
      // pixels right of the joint and 70 below, so the fruit hangs instead of sitting on the wood.
      for (const [x, y] of joints.filter((_, index) => index % 3 === 1))
        for (let number = 0; number < 4; number++) fruit(sheet, x + random.about(20, 60), y + random.about(70, 50), 84, { colour: [0.94, 0.66, 0.2], crown: 'dot', tall: 1.08 });
      bird(sheet, width * 0.68, height * 0.315, 190, 'whiteEye', { flip: true, turn: 0.2 });
      inscribe(sheet, ['金丸'], 0.2, 0.2, { size: 0.028 });
    },
  }),
  flower('pomegranate', '榴开百子', {
    material: '纸本设色', tags: '石榴 秋 吉祥 多子', explain: '石榴裂开一角，籽粒如红宝石。',
    size: [1100, 1400], paper: 'tea',
    paint(sheet) {
      const { width, height, random } = sheet;
      spray(sheet, at(sheet, [[0.1, -0.02, 1], [0.3, 0.2, 0.8], [0.52, 0.32, 0.6], [0.76, 0.3, 0.3]]), 18, { count: 17, size: 130, fat: 0.24 });
      // Begins at the second point of the first branch, with the same 0.8 thickness value but a
      // thinner stroke, so it reads as a side branch.
      spray(sheet, at(sheet, [[0.3, 0.2, 0.8], [0.28, 0.42, 0.6], [0.36, 0.6, 0.3]]), 13, { count: 12, size: 120, fat: 0.24 });
      for (const [x, y, size] of [[0.6, 0.5, 300], [0.34, 0.7, 250]]) {
        fruit(sheet, x * width, y * height, size, { colour: [0.84, 0.4, 0.26], crown: 'none', tall: 0.96 });
        // Draws the three-pointed crown under the fruit, which is why the helper's own crown is
        // turned off. For size 300 the points start 132 pixels below the centre and end at 186,
        // spread 31 to either side.
        for (const side of [-0.4, 0, 0.4]) sheet.stroke([[x * width, y * height + size * 0.44, 1], [x * width + side * size * 0.26, y * height + size * 0.62, 0.4]], { width: size * 0.1, ink: 1 });
        // Colours the three strokes together. It has to stay inside the outer loop, so that they
        // are finished before the next fruit is drawn.
        sheet.set([0.66, 0.3, 0.2]);
      }
      // Centre of the split in the first fruit, set 0.04 of the width to the right of that fruit's
      // centre at 0.6. Moving the fruit means moving this as well.
      const [cx, cy] = [0.64 * width, 0.5 * height];
      // Lays pale flesh over the skin. The paint must be opaque or the fruit's red would show
      // through, and the short run softens the edge of the five-sided shape.
      sheet.fill([[[cx - 10, cy - 96], [cx + 72, cy - 20], [cx + 52, cy + 70], [cx - 14, cy + 92], [cx - 40, cy]]]).run(2).set([0.97, 0.88, 0.7], 1, { opaque: true });
      for (let seed = 0; seed < 44; seed++) {
        const [x, y] = [cx + 8 + random.about(0, 34), cy + random.about(0, 62)];
        // Each seed is set on its own so that it gets its own rim. With one set after the loop,
        // overlapping seeds would be rimmed as a single blot.
        sheet.stroke([[x, y, 1], [x + 5, y + 4, 0.8]], { width: 17, ink: random.between(0.6, 1) }).rim(3, 0.6).set(carmine);
      }
      inscribe(sheet, ['榴開百子'], 0.91, 0.68, { size: 0.027 });
    },
  }),
  flower('magnolia', '玉堂春', {
    manner: '明代', material: '磁青纸设色', tags: '玉兰 春 白花 明代', explain: '深青地上，玉兰如灯。',
    size: [1100, 1600], paper: 'indigoPaper',
    paint(sheet) {
      // Switched on before the first stroke so that it holds for the whole picture, which has
      // light flowers on dark paper.
      sheet.covering = true;
      // The components go far above 1, and so do the other colours written out in this picture.
      // They belong with the dark paper and the covering mode, so do not clamp them or reuse them
      // on pale paper.
      const pale = [8, 5.5, 3.4];
      const seats = plumBough(sheet, at(sheet, [[0.3, 1.03, 1], [0.38, 0.76, 0.8], [0.3, 0.52, 0.6], [0.46, 0.3, 0.4], [0.42, 0.14, 0.2]]), 34, { twigs: 6, colour: [2.7, 1.5, 0.7], twigLong: 8, strength: 0.9 });
      // Takes every second seat and stops at 15 flowers: 40 seats would give 20 candidates and
      // lose 5, while 20 seats would give 10. If there are fewer, fewer flowers are drawn.
      for (const [x, y, way] of seats.filter((_, index) => index % 2 === 0).slice(0, 15)) {
        const size = sheet.random.between(120, 190);
        // Petal angles relative to the twig, outer pairs first and the near-central one last, so
        // the middle petal overlaps those at its sides.
        for (const turn of [-0.75, 0.8, -0.35, 0.4, 0.02]) {
          // Shortens the outer petals slightly: a turn of 0.8 leaves 92 percent of the size, while
          // 0.02 keeps nearly all of it.
          const long = size * (1 - Math.abs(turn) * 0.1);
          const [ex, ey] = [x + Math.cos(way + turn) * long, y + Math.sin(way + turn) * long];
          // The thickness values 0.3, 1 and 0.25 make the stroke swell into a petal, widest a
          // little past half way. The extra turn times 12 bows side petals outwards by up to about
          // 10 pixels.
          sheet.stroke([[x, y, 0.3], [(x * 0.45 + ex * 0.55) + turn * 12, y * 0.45 + ey * 0.55, 1], [ex, ey, 0.25]], { width: size * 0.36, ink: 0.96, rough: 0.1, soft: 2 });
          // Thins the paint near the base, from 0.45 of its strength there to full strength at
          // 0.55 of the size. For size 160, a point 40 pixels out gets 0.7. It works on the stroke
          // just made, so it must come between the stroke and its set.
          sheet.each((value, px, py) => value * Math.min(1, 0.45 + Math.hypot(px - x, py - y) / size)).set(pale, 1);
          sheet.stroke([[x, y, 0.6], [(x + ex) / 2, (y + ey) / 2, 1], [ex, ey, 0.2]], { width: 2, ink: 0.3 }).set([3, 1.6, 1.4]);
        }
      }
      inscribe(sheet, ['玉堂春'], 0.88, 0.08, { size: 0.028, colour: [7.2, 4.1, 1.45] });
    },
  }),
  flower('morning-glory', '牵牛花', {
    manner: '近代', material: '纸本设色', tags: '牵牛花 夏 篱笆 写意', explain: '花开只一个早晨。',
    size: [1000, 1500], paper: 'xuan',
    paint(sheet) {
      const { width, height, random } = sheet;
      for (const x of [0.28, 0.72]) sheet.stroke([[x * width, height * 1.02, 1], [x * width + 20, height * 0.1, 0.9]], { width: 20, ink: 0.35, dry: 0.5 }).set(ink);
      // The vine weaves between the two stakes. Its points are kept in pixels because the leaves
      // below reuse them.
      const vine = at(sheet, [[0.3, 1.02, 1], [0.2, 0.8, 0.9], [0.44, 0.66, 0.9], [0.24, 0.5, 0.8], [0.6, 0.4, 0.8], [0.72, 0.24, 0.6], [0.6, 0.1, 0.4], [0.8, 0.06, 0.2]]);
      sheet.stroke(vine, { width: 8, ink: 0.9, dry: 0.3 }).set(ink);
      // Leaves out the thin tip and puts a leaf on either side of the other seven points, 14 in
      // all. Half of Math.PI points straight down, and each side tilts away from that by up to 0.9
      // radians.
      for (const [x, y] of vine.slice(0, -1)) for (const side of [-1, 1]) lobed(sheet, x + side * random.between(30, 80), y + random.about(0, 60), random.between(100, 165), Math.PI / 2 + side * random.between(0, 0.9), { lobes: 3, spread: 2, fat: 0.5, strength: random.between(0.4, 0.9) });
      // Rows without a fourth value pass an empty look, which leaves the colour to the helper.
      for (const [x, y, size, colour] of [[0.52, 0.62, 190], [0.3, 0.42, 210, [0.56, 0.2, 0.5]], [0.66, 0.36, 180], [0.5, 0.17, 160, [0.56, 0.2, 0.5]], [0.24, 0.78, 170]]) trumpet(sheet, x * width, y * height, size, colour ? { colour } : {});
      inscribe(sheet, ['牽牛'], 0.9, 0.5, { size: 0.03 });
    },
  }),
  flower('grapes', '水墨葡萄', {
    manner: '明代徐渭一路', material: '纸本墨笔', tags: '葡萄 写意 墨笔 明代', explain: '笔底明珠无处卖，闲抛闲掷野藤中。水墨淋漓，藤如狂草。',
    size: [950, 1750], paper: 'old',
    paint(sheet) {
      const { width, height, random } = sheet;
      // The second vine starts on the second point of the first with the same thickness, so the
      // two read as one plant that forks.
      for (const vine of [[[1.03, 0.02, 1], [0.7, 0.12, 0.8], [0.4, 0.08, 0.7], [0.24, 0.3, 0.5], [0.4, 0.56, 0.3], [0.28, 0.72, 0.1]], [[0.7, 0.12, 0.8], [0.8, 0.36, 0.5], [0.66, 0.56, 0.2]]]) sheet.stroke(at(sheet, vine), { width: 17, ink: 0.95, dry: 0.5, rough: 0.3 }).set(ink);
      // Angles from 0.9 to 2.2 radians lie around straight down, about 1.57, so the leaves hang.
      // The wide range of strengths gives both pale and dark ink leaves.
      for (const [x, y] of at(sheet, [[0.74, 0.1], [0.46, 0.08], [0.26, 0.22], [0.86, 0.26], [0.56, 0.2], [0.3, 0.38]])) lobed(sheet, x, y, random.between(190, 270), random.between(0.9, 2.2), { lobes: 5, strength: random.between(0.35, 0.95), fat: 0.5 });
      for (const [x, y] of [[0.34, 0.44], [0.72, 0.44], [0.52, 0.28]]) bunch(sheet, x * width, y * height, 310, { colour: coolInk, count: 24, berry: 0.16 });
      inscribe(sheet, ['筆底明珠無處賣', '閑拋閑擲野藤中'], 0.8, 0.68, { size: 0.021 });
    },
  }),
  flower('cranes-pine', '松鹤延年', {
    manner: '清代', material: '绢本设色', tags: '鹤 松 寿 吉祥', explain: '一鹤引颈，一鹤俯啄，老松为盖。宜寿诞。',
    size: [1200, 1700], paper: 'silk',
    paint(sheet) {
      const { width, height } = sheet;
      // Rocks and pine come before the cranes, so the birds stand in front of them.
      rocks(sheet, [{ x: 0.15, d: 0.1, height: 0.16, wide: 0.3, shape: 'dome' }, { x: 0.75, d: 0.02, height: 0.1, wide: 0.5, shape: 'dome' }], { tint: malachite });
      pine(sheet, width * 0.1, height * 0.92, 1400, { lean: 0.25, reach: 1.5 });
      standingCrane(sheet, width * 0.62, height * 0.93, 620);
      standingCrane(sheet, width * 0.42, height * 0.96, 520, { flip: true, bow: 1 });
      // Makes the sun from a stroke one pixel long and 150 wide, which leaves a round spot. The
      // very low roughness keeps its edge smooth.
      sheet.stroke([[width * 0.82, height * 0.13], [width * 0.82 + 1, height * 0.13]], { width: 150, rough: 0.01 }).run(2).set(cinnabar, 0.8);
      inscribe(sheet, ['松鶴延年'], 0.94, 0.26, { size: 0.024 });
    },
  }),
  flower('cranes-sky', '瑞鹤', {
    manner: '北宋院体', material: '绢本设色', tags: '鹤 祥云 天空 吉祥 北宋', explain: '石青染天，群鹤盘旋，姿态无一相同。下方只露一线屋脊。',
    size: [1900, 1050], paper: 'silk',
    paint(sheet) {
      const { width, height, random } = sheet;
      // Has to come first, because the wash covers the whole sheet and would tint cranes and roof
      // already painted.
      dusk(sheet, [0.3, 0.5, 0.55], 1);
      const places = [];
      // Tries random places and keeps those far enough from the rest. The limit of 900 tries
      // ensures the loop ends even when no room is left, so there can be fewer than 15 cranes.
      for (let tries = 0; tries < 900 && places.length < 15; tries++) {
        const place = [width * random.between(0.07, 0.93), height * random.between(0.1, 0.72)];
        // The first place passes because the list is still empty. Scaling x by 0.9 asks for more
        // room sideways: about 228 pixels between neighbours on one level, but 205 between one
        // above the other.
        if (places.every(([x, y]) => Math.hypot((x - place[0]) * 0.9, y - place[1]) > 205)) places.push(place);
      }
      places.forEach(([x, y], number) => flyingCrane(sheet, x, y, random.between(105, 135), { turn: random.about(0.1, 0.7), flip: number % 2 === 0, beat: random.between(0.5, 0.95) }));
      // The ridge and curved eaves of a gate tower, half hidden by clouds.
      const roof = [[-0.02, 1.02], [0.14, 0.95], [0.22, 0.85], [0.78, 0.85], [0.86, 0.95], [1.02, 1.02]].map(([x, y]) => [x * width, y * height]);
      sheet.fill([roof]).set([0.32, 0.34, 0.32], 1, { opaque: true });
      // Draws 91 tile lines that fan out from the ridge to the eaves. The first runs from 0.22 of
      // the width to 0.02, the middle one stays at 0.5, and the last runs from 0.78 to 0.98.
      for (let tile = 0; tile <= 90; tile++) sheet.stroke([[width * (0.22 + 0.56 * (tile / 90)), height * 0.855], [width * (0.02 + 0.96 * (tile / 90)), height * 1.02]], { width: 3.4, ink: 0.8 });
      sheet.set(ink);
      // The ends rise from 0.85 to 0.82 of the height and thicken to 1.4, which turns up the tips
      // of the ridge.
      sheet.stroke(at(sheet, [[0.205, 0.82, 1.4], [0.225, 0.85, 1], [0.5, 0.852, 1], [0.775, 0.85, 1], [0.795, 0.82, 1.4]]), { width: 17, ink: 1 }).set([0.62, 0.5, 0.26], 1, { opaque: true });
      // The four cloud strokes are left without a colour here, so that the next statement blurs
      // and whitens them as one bank. Coming last, they lie over the lower roof.
      for (const cloud of [0.12, 0.36, 0.7, 0.92]) sheet.stroke([[cloud * width - 150, height * 0.97, 0.4], [cloud * width, height * 0.95, 1], [cloud * width + 160, height * 0.97, 0.3]], { width: 74, ink: 0.7, soft: 20, rough: 0.5 });
      sheet.run(14, 14, 60).set(white, 0.8, { opaque: true });
    },
  }),
  flower('spring-ducks', '春江水暖', {
    material: '纸本设色', tags: '鸭 春 竹 桃花 苏轼', explain: '竹外桃花三两枝，春江水暖鸭先知。',
    size: [1500, 1100], paper: 'old',
    paint(sheet) {
      const { width, height } = sheet;
      const seats = plumBough(sheet, at(sheet, [[-0.02, 0.1, 1], [0.16, 0.2, 0.7], [0.36, 0.2, 0.5], [0.56, 0.3, 0.2]]), 28, { twigs: 9, spread: 1.4, up: 1, twigLong: 6 });
      bloom(sheet, seats, 60, { colour: blush, share: 0.6, stamens: carmine });
      // Painted after the blossoms, so the bamboo stands in front of the peach bough, as in the
      // poem.
      bamboo(sheet, [width * 0.05, height * 0.8], [width * 0.12, -20], 15, { leafSize: 110, density: 0.6, strength: 0.5 });
      duck(sheet, width * 0.5, height * 0.68, 290);
      duck(sheet, width * 0.76, height * 0.76, 260, { flip: true, drake: false });
      // The smaller size and higher position make this duck look further away.
      duck(sheet, width * 0.66, height * 0.54, 170, { drake: false });
      inscribe(sheet, ['春江水暖鴨先知'], 0.94, 0.07, { size: 0.023 });
    },
  }),
  flower('snow-camellia', '雪里山茶', {
    manner: '宋代', material: '绢本设色', tags: '山茶 雪 冬 鸟 宋代', explain: '积雪压枝，红茶正开，一只红尾鸲缩着脖子。',
    size: [1150, 1450], paper: 'paleSilk',
    paint(sheet) {
      const { width, height, random } = sheet;
      dusk(sheet, [0.36, 0.4, 0.46], 0.8);
      const joints = spray(sheet, at(sheet, [[1.03, 0.82, 1], [0.76, 0.66, 0.8], [0.5, 0.58, 0.6], [0.26, 0.4, 0.4], [0.18, 0.22, 0.2]]), 28, { count: 20, size: 165, fat: 0.42, colour: [0.14, 0.26, 0.2], strength: 1.1, wood: [0.2, 0.15, 0.12] });
      // These are fixed positions in the returned joints, so at least 18 are needed. With fewer,
      // joints[index] would be undefined and taking it apart would throw, so check this list when
      // lowering the count of 20.
      for (const index of [3, 8, 12, 17]) {
        const [x, y] = joints[index];
        // A soft white patch under each flower hides the dark leaves, which would otherwise dull
        // the petals painted next.
        sheet.stroke([[x, y], [x + 1, y]], { width: 150 }).run(3).set(white, 0.95, { opaque: true });
        blossom(sheet, x, y, 220, { petals: 7, strength: 0.9, stamens: rattan, tilt: 0.85 });
      }
      // Lays a bank of snow about 40 pixels above every second joint, thickest in the middle.
      // These strokes wait for the colour that is set after the flakes.
      for (const [x, y] of joints.filter((_, index) => index % 2)) sheet.stroke([[x - 44, y - 26, 0.4], [x, y - 40, 1], [x + 46, y - 22, 0.3]], { width: random.between(18, 34), ink: 0.97, rough: 0.4 });
      for (let flake = 0; flake < 260; flake++) { const [x, y] = [random() * width, random() * height]; sheet.stroke([[x, y], [x + 1, y]], { width: random.between(3, 9), ink: random.between(0.4, 0.9) }); }
      // Softens and colours the snow banks and all 260 flakes in one go. The bird follows, so no
      // flake falls across it.
      sheet.run(1.5).set([1.07, 1.11, 1.2], 0.95, { opaque: true });
      bird(sheet, width * 0.66, height * 0.615, 225, 'redstart', { flip: true, turn: 0.25 });
    },
  }),
  flower('narcissus', '凌波仙子', {
    manner: '南宋', material: '绢本设色', tags: '水仙 冬 新年 南宋', explain: '水仙数丛，翠带临风。',
    size: [1700, 900], paper: 'paleSilk',
    paint(sheet) {
      const { width, height, random } = sheet;
      for (const [x, size] of [[0.2, 560], [0.48, 680], [0.76, 600]]) {
        // Asks for no flowers, so the orchid helper supplies just the long leaves of the clump.
        orchid(sheet, width * x, height * 0.94, size, { leaves: 11, flowers: 0, colour: [0.25, 0.42, 0.3], strength: 1.1, spread: 0.6 });
        for (let number = 0; number < 3; number++) {
          // Flower heads stand between 0.62 and 0.95 of the clump's size above its base. For size
          // 560 that is 347 to 532 pixels.
          const head = [width * x + random.about(0, 130), height * 0.94 - size * random.between(0.62, 0.95)];
          stem(sheet, [[width * x, height * 0.93, 1], [(width * x + head[0]) / 2, (height * 0.93 + head[1]) / 2, 0.9], [...head, 0.8]], 8, { colour: leafGreen, strength: 0.9, prickles: false });
          for (let flowerNumber = 0; flowerNumber < 3; flowerNumber++) {
            // These x and y are pixels and hide the outer x, which is a fraction of the width. The
            // three flowers sit about 62 pixels apart, with the middle one on the stem's end.
            const [x, y] = [head[0] + (flowerNumber - 1) * 62 + random.about(0, 12), head[1] + random.about(0, 34)];
            blossom(sheet, x, y, 92, { ring: true, petals: 6, strength: 0.5, heart: false });
            // Paints the yellow cup as an opaque dot on the centre that heart: false left empty.
            // Each cup is set separately so that it has its own rim.
            sheet.stroke([[x, y], [x + 1, y]], { width: 27, ink: 1 }).rim(4, 0.8).set([0.98, 0.74, 0.2], 1, { opaque: true });
          }
        }
      }
      inscribe(sheet, ['凌波仙子'], 0.95, 0.08, { size: 0.022 });
    },
  }),
  flower('autumn-bulbul', '白头富贵', {
    manner: '清代', material: '绢本设色', tags: '白头翁 牡丹 吉祥 富贵', explain: '白头翁与牡丹同幅，祝白头偕老、富贵绵长。宜婚庆。',
    size: [1250, 1250], paper: 'silk', shape: 'round',
    paint(sheet) {
      const { width, height } = sheet;
      stem(sheet, at(sheet, [[0.12, 0.74, 1], [0.4, 0.64, 0.8], [0.8, 0.5, 0.4]]), 16, { colour: ochre, strength: 1.4, prickles: false });
      peonyLeaves(sheet, width * 0.36, height * 0.62, 430, 8);
      peony(sheet, width * 0.36, height * 0.62, 390, { colour: rouge });
      // The stem passes x 0.66 at about 0.549 of the height, so the bird sits right on it. The
      // second bird is placed exactly at the stem's end.
      bird(sheet, width * 0.66, height * 0.545, 210, 'bulbul', { turn: 0.4 });
      bird(sheet, width * 0.8, height * 0.5, 180, 'bulbul', { flip: true, turn: 0.3 });
    },
  }),
  flower('bluebird-hibiscus', '芙蓉绶带', {
    manner: '宋代', material: '绢本设色', tags: '芙蓉 绶带鸟 秋 宋代', explain: '长尾如带，压得芙蓉低头；上方一对蝴蝶引它回望。',
    size: [1050, 1550], paper: 'silk',
    paint(sheet) {
      const { width, height, random } = sheet;
      stem(sheet, at(sheet, [[0.02, 0.98, 1.1], [0.3, 0.72, 0.9], [0.52, 0.52, 0.7], [0.7, 0.3, 0.4]]), 17, { colour: [0.4, 0.34, 0.24], strength: 1, prickles: false });
      // The third number is the leaf's angle. Values near 2.6 point left and down, those near 0.5
      // right and down, and the one negative value lifts the leaf by the top flower.
      for (const [x, y, way] of [[0.24, 0.78, 2.6], [0.36, 0.68, 0.6], [0.42, 0.6, 2.9], [0.56, 0.5, 0.3], [0.6, 0.42, 2.7], [0.68, 0.32, -0.6], [0.16, 0.88, 0.4]]) lobed(sheet, x * width, y * height, random.between(170, 230), way, { colour: leafGreen, strength: random.between(0.8, 1.2), lobes: 5, fat: 0.4 });
      peony(sheet, width * 0.7, height * 0.27, 290, { colour: rouge, strength: 0.7 });
      peony(sheet, width * 0.3, height * 0.6, 230, { colour: rouge, strength: 0.9 });
      // Sits almost on the stem's third point, 0.52, 0.52, and comes after the flowers and leaves,
      // so its tail lies over them.
      bird(sheet, width * 0.52, height * 0.525, 230, 'bluebird', { turn: 0.5, back: true });
      butterfly(sheet, width * 0.24, height * 0.18, 130, { turn: 0.3, colour: [0.75, 0.85, 0.9], second: indigo });
      butterfly(sheet, width * 0.36, height * 0.28, 105, { turn: 2.1 });
    },
  }),
  flower('white-chrysanthemum', '白菊', {
    material: '纸本设色', tags: '菊 白菊 秋 瓶花', explain: '深瓶一只，白菊几枝。',
    size: [1100, 1400], paper: 'tea',
    paint(sheet) {
      const { width, height, random } = sheet;
      const heads = at(sheet, [[0.3, 0.32], [0.56, 0.22], [0.74, 0.4], [0.48, 0.46]]);
      // The stems gather at 0.5, 0.68, inside the neck of the vase, whose mouth is at 0.63. The
      // middle point is pushed 20 pixels down to give a slight sag.
      for (const [x, y] of heads) stem(sheet, [[x, y, 0.7], [(x + width * 0.5) / 2, (y + height * 0.66) / 2 + 20, 0.9], [width * 0.5, height * 0.68, 1]], 10, { prickles: false, strength: 0.9 });
      for (const [x, y] of heads) for (const side of [-1, 1]) lobed(sheet, x + side * 70, y + 100, 110, side > 0 ? 0.6 : 2.5, { strength: random.between(0.5, 0.9) });
      // Sizes are matched to heads by position, so a fifth head would need a fifth size. Even and
      // odd heads get different whites.
      heads.forEach(([x, y], number) => chrysanthemum(sheet, x, y, [250, 230, 240, 200][number], { colour: number % 2 ? [1.04, 1.02, 0.94] : [1.08, 1.1, 1.14], wild: 0.3, strength: 0.97 }));
      // The points go from the left lip down, across the foot and up to the right lip. The fill
      // closes this shape, while the outline drawn later starts and ends at the lips and so leaves
      // the mouth open.
      const vase = [[0.43, 0.63], [0.45, 0.68], [0.34, 0.76], [0.34, 0.86], [0.42, 0.93], [0.58, 0.93], [0.66, 0.86], [0.66, 0.76], [0.55, 0.68], [0.57, 0.63]].map(([x, y]) => [x * width, y * height]);
      // Shades the glaze by distance from 0.46 of the width, a little left of the vase's middle.
      // The factor is 0.6 there, 0.96 at the left side at 0.34 and 1.2 at the right side at 0.66,
      // which makes the vase look round.
      sheet.fill([vase]).run(4).each((value, x) => value * (0.6 + 0.6 * Math.abs(x / width - 0.46) * 5)).mottle(0.1, 0.5, 90).set(azurite, 1.1, { opaque: false });
      sheet.stroke(vase.map(([x, y]) => [x, y, random.between(0.5, 1.2)]), { width: 9, ink: 0.9, dry: 0.4, rough: 0.4 }).set(ink);
      inscribe(sheet, ['人淡如菊'], 0.9, 0.62, { size: 0.028 });
    },
  }),
];
