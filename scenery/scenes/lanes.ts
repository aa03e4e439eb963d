/** Old towns by day and by lamplight, and the rain on them. */
import { airs, mist } from '../light/air';
import { type Spotlight, spots } from '../light/bokeh';
import { hex } from '../light/colours';
import { blend, bumpy, clear, glowing, type Material, plain, straighten } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { layers2, noise2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, evenSky } from '../light/sky';
import { add, scale, smooth, towards, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { lantern, limewash, paving, tiles } from '../things/houses';
import { groundMesh, type Ground } from '../things/land';
import { disc, grow } from '../things/plants';
import { wood } from '../things/stuff';
import { leafy } from '../things/trees';
import { ball, block, sheet, turned } from '../things/vessels';
import { water, Waves } from '../things/waves';
import { raindrop } from '../things/windows';

/**
 * Sizes are those of the house before it is turned. The roof, lit and turn defaults are set in
 * house.
 */
interface House {
  /** The centre of the house on the ground. */
  at: Vector;
  /**
   * Length along the ridge. The roof reaches 0.25 past the wall at each end, and one window is
   * fitted for every 1.9 of it.
   */
  wide: number;
  /**
   * Height of the long walls. The ridge rises a further 0.32 * deep above this.
   */
  tall: number;
  /**
   * Distance from the front wall to the back wall, which also sets the rise of the roof.
   */
  deep: number;
  roof?: Material;
  /** The fraction of windows with light. */
  lit?: number;
  /**
   * Turn about the upright axis in radians. At a positive quarter turn the windows face -x, at a
   * negative one +x.
   */
  turn?: number;
}

/**
 * Draws tiles from position alone, without geometry. Columns are 0.24 wide along the house, and
 * each slope has 14 courses however deep it is, as v runs from ridge to eaves.
 */
const tileRoof: Material = (spot, surface) => {
  const [along, down] = [spot.ownX / 0.24, spot.v * 14];
  // Is 0 in the middle of a column and 1 at its edges. At ownX = 0.3, along is 1.25 and arch is
  // 0.5, which gives a brightness factor of 0.825.
  const arch = Math.abs((along - Math.floor(along)) * 2 - 1);
  // The noise takes whole column and course numbers, so one tile has one shade. The last factor
  // lightens each course towards its lower edge, which makes the rows stand apart.
  const light = 0.05 * (0.45 + 0.75 * arch) * (1 + 0.5 * noise2(Math.floor(along) * 3.3, Math.floor(down) * 5.1)) * (0.75 + 0.25 * (down - Math.floor(down)));
  surface.r = light;
  surface.g = light * 1.04;
  surface.b = light * 1.1;
  // Leans the normal by up to 0.7 away from the middle of the column, so a flat slope catches
  // light like rounded ribs. The call to straighten has to follow this change.
  spot.nx += ((along - Math.floor(along)) * 2 - 1) * 0.7;
  straighten(spot);
};

/** A white house with dark roof, its long side along x and its windows to +z. */
function house(scene: Scene, { at, wide, tall, deep, roof = tileRoof, lit = 0, turn = 0 }: House, random: Random) {
  const [c, s] = [Math.cos(turn), Math.sin(turn)];
  // Turns an offset from the house's own axes into the scene and passes on the same turn. Walls,
  // roof and windows all go through here, which keeps them together when a house is rotated.
  const place = (x: number, y: number, z: number) => ({ at: add(at, [x * c - z * s, y, x * s + z * c]), turn });
  const rise = deep * 0.32;
  const walls = new Mesh();
  for (const z of [deep / 2, -deep / 2]) walls.cloth(1, 1, (u, v) => [(u - 0.5) * wide, v * tall, z]);
  // The gable needs two columns: the points at u = 0, 0.5 and 1 give eaves, peak and eaves. With
  // one column the peak would vanish.
  for (const x of [wide / 2, -wide / 2]) walls.cloth(2, 1, (u, v) => [x, v * (tall + rise * (1 - Math.abs(u * 2 - 1))), (u - 0.5) * deep]);
  scene.add(walls.finish({ smooth: false }), limewash(tall), place(0, 0, 0));
  const cover = new Mesh();
  for (const side of [1, -1]) {
    cover.cloth(8, 10, (u, v) => {
      const end = Math.abs(u * 2 - 1);
      // Runs from the ridge at v = 0 down past the wall, as the factor 1.16 carries the slope on
      // at the same pitch. For deep = 5 the eaves lie at z = 2.9 while the wall stands at 2.5. The
      // sixth power lifts only the ends: 0.16 at the tip, but under 0.003 halfway out.
      return [(u - 0.5) * (wide + 0.5), tall + rise * (1 - v * 1.16) + 0.1 + 0.16 * end ** 6 + 0.06 * v * v, side * v * (deep / 2) * 1.16];
    });
  }
  scene.add(cover.finish({ smooth: false }), roof, place(0, 0, 0));
  const frame = plain('#3a2418');
  // Even a very narrow house gets one window. A wall of 5 gets two, spread evenly.
  const count = Math.max(1, Math.floor(wide / 1.9));
  for (let i = 0; i < count; i++) {
    const x = ((i + 0.5) / count - 0.5) * wide;
    // Draws a number even when lit is 0, and a lit window draws a second one for its strength.
    // Changing lit therefore alters everything placed later from the same random.
    const isLit = random.next() < lit;
    // Taller houses have their windows upstairs: with tall = 4 the frame runs from 2.45 to 3.5.
    // Lower houses have them at 1.
    const y = tall > 3.4 ? tall - 1.55 : 1;
    scene.add(block(0.95, 1.05, 0.08, 0.01), frame, place(x, y, deep / 2));
    const glow = glowing('#ffb45e', isLit ? random.between(0.05, 0.11) : 0);
    scene.add(sheet([-0.42, 0, 0], [0.84, 0, 0], [0, 0.92, 0]), (spot, surface) => {
      // Divides the sheet into 4 by 5 panes, with a bar over the last 7% of each pane in both
      // directions. At u = 0.24 the pane position is 0.96, so that spot is frame. The first test
      // adds the pane corners.
      const bar = Math.min(Math.abs(((spot.u * 4) % 1) - 0.5), Math.abs(((spot.v * 5) % 1) - 0.5)) > 0.43 || ((spot.u * 4) % 1) > 0.93 || ((spot.v * 5) % 1) > 0.93;
      (bar ? frame : isLit ? glow : plain('#16181a', { shine: 0.05, roughness: 0.1 }))(spot, surface);
    }, place(x, y + 0.07, deep / 2 + 0.05));
  }
}

/** Adds the rings of raindrops to a water material. */
const rained = (surface: Material, count: number, area: readonly [x0: number, z0: number, x1: number, z1: number], reach: number, random: Random): Material => {
  // The rings are drawn once, when the material is made. Drawing them inside the returned function
  // would give every spot different rings.
  const rings = Array.from({ length: count }, () => [random.between(area[0], area[2]), random.between(area[1], area[3]), reach * random.between(0.25, 1)]);
  return (spot, out) => {
    // The water goes first, because the rings only push the normal that it leaves behind.
    // Overlapping rings add up.
    surface(spot, out);
    for (const [x, z, wide] of rings) {
      const dx = spot.x - x;
      const dz = spot.z - z;
      // A cheap box test, as this loop visits every ring for each spot that is shaded.
      if (Math.abs(dx) > wide || Math.abs(dz) > wide) continue;
      const away = Math.hypot(dx, dz) / wide;
      // Skipping the very centre also keeps the division by away below from reaching zero.
      if (away > 1 || away < 0.02) continue;
      // The sine makes about 3.5 waves between centre and rim, and the two ramps fade them out at
      // both ends. Small rings are steeper: the last factor is 0.2 at full reach and 0.95 at a
      // quarter of it.
      const slope = 0.3 * Math.sin(away * 22) * smooth(1, 0.75, away) * smooth(0.1, 0.55, away) * (1.2 - wide / reach);
      // dx / (away * wide) is the x part of the unit direction away from the drop, so the slope
      // tilts the normal straight outwards or inwards.
      spot.nx += (slope * dx) / (away * wide);
      spot.nz += (slope * dz) / (away * wide);
    }
    straighten(spot);
  };
};

/**
 * Shots with random parts start from a fixed seed inside take. The order of draws is thus part of
 * the picture, and new random things are best added after the old ones.
 */
export const lanes: Shot[] = [
  {
    name: 'canal-town',
    title: '枕水人家',
    tags: '城市 旅行 国风 风景',
    categories: '街巷 湖海',
    shows: '江南 水乡 古镇 乌镇 白墙',
    mood: '悠然',
    take: (frame) => {
      const random = new Random(7);
      const { sky, sun } = daylight({ sunHeight: 16, sunBearing: -70, dust: 3 });
      const from: Vector = [0.4, 2.6, 16];
      const scene = new Scene().add(groundMesh(() => 0, { from, near: 0.6, far: 300, angle: 84, columns: 20, rows: 50 }), water('#1d2f28', new Waves({ speed: 2, bearing: 10, width: 5 }), 0.055));
      for (const side of [-1, 1]) {
        // The quay's top is at -0.4 + 1.2 = 0.8, the height at which the houses and the tree
        // stand.
        scene.add(block(9, 1.2, 90, 0.03), paving(0.4), { at: [side * 9, -0.4, -30] });
        // The step is in the body, because each house takes a random length of the street. The
        // last one may reach past -60.
        for (let z = 6; z > -60; ) {
          const long = random.between(5, 8.5);
          // The quarter turn swaps wide and deep, so wide runs along the canal and the windows on
          // both banks look over the water. The 0.15 taken off leaves a slit between neighbours.
          house(scene, { at: [side * 8.6, 0.8, z - long / 2], wide: long - 0.15, tall: random.between(3.2, 5.6), deep: random.between(4.5, 6), turn: side * 1.5708 }, random);
          z -= long;
        }
      }
      // Height of the bridge deck: 4.5 in the middle, falling towards 0.9 at the ends.
      const span = (x: number) => 3.6 * Math.exp(-((x / 4.4) ** 2)) + 0.9;
      // Lower edge of the bridge's side wall: a half circle of radius 2.7 over the water, and -1
      // beyond it, so that the piers stand below the surface.
      const hollow = (x: number) => (Math.abs(x) < 2.7 ? Math.sqrt(2.7 ** 2 - x * x) + 0.1 : -1);
      const stones = bumpy(plain('#8f8c82'), 0.4, 0.3);
      // Fills each side wall from the arch up to 0.5 above the deck line, from 2.8 to 5 at x = 0.
      // The many columns keep the arch round where its edge is steep.
      for (const z of [-17, -19.6]) scene.add(new Mesh().cloth(200, 4, (u, v) => [(u - 0.5) * 13, hollow((u - 0.5) * 13) + (span((u - 0.5) * 13) + 0.5 - hollow((u - 0.5) * 13)) * v, z]).finish({ smooth: false }), stones);
      // The underside of the arch, joining the two side walls. Its radius, its lift of 0.1 and its
      // depth of 2.6 have to match hollow and the two z values above.
      scene.add(new Mesh().cloth(60, 1, (u, v) => [-Math.cos(u * Math.PI) * 2.7, Math.sin(u * Math.PI) * 2.7 + 0.1, -17 - v * 2.6]).finish(), stones);
      scene.add(leafy(random, { leaves: 6 }), plain('#5c7a30', { through: '#86a53a' }), { at: [4.7, 0.8, 3.5], size: 5.4 }).finish();
      return photograph(frame, { scene, sky, sun, samples: 24, bounces: 3, camera: { from, to: [0, 3.4, -10], angle: 44, shift: 0.05 }, air: mist({ thickness: 0.006, far: 400 }, sky, sun) });
    },
  },
  {
    name: 'snow-roofs',
    title: '瓦上新雪',
    tags: '雪山 城市 节气 国风',
    categories: '雪景 街巷',
    shows: '屋顶 雪 古镇 灯光 黄昏',
    mood: '温暖',
    take: (frame) => {
      const random = new Random(41);
      const { sky } = daylight({ sunHeight: -5, sunBearing: 30, dust: 2 });
      const from: Vector = [0, 15, 24];
      const white = bumpy(plain('#eef1f6'), 0.5, 0.05);
      // Serves both the mesh and the height of each house, so the town follows the ground when
      // this changes.
      const land: Ground = (x, z) => 2 * smooth(-10, -90, z) + 24 * smooth(-90, -330, z) * (0.8 + 0.8 * layers2(x / 90, z / 100, 4));
      const scene = new Scene().add(groundMesh(land, { from, near: 5, far: 500, angle: 76, columns: 300, rows: 300 }), white);
      // Snow lies from the ridge down to about v = 0.9 and is gone by 0.97, which leaves a rim of
      // bare tiles at the eaves. The noise makes that edge waver along the roof.
      const snow = blend(tileRoof, white, ({ v, ownX }) => smooth(0.97, 0.9, v + 0.03 * noise2(ownX * 2, 1)));
      const lamps = [];
      for (let row = 0; row < 11; row++) {
        const z = 7 - row * 8.5;
        // Rows get longer with distance to fill the widening view: from -9 to 10 in the first,
        // from -54 to 55 in the last. The body moves x on even where a house is left out, and that
        // makes the gaps.
        for (let x = -9 - row * 4.5; x < 10 + row * 4.5; ) {
          const wide = random.between(5, 9);
          const at: Vector = [x + wide / 2, land(x, z), z + random.spread()];
          if (random.next() < 0.86) house(scene, { at, wide, tall: random.between(2.9, 5), deep: 5, roof: snow, lit: 0.55 }, random);
          x += wide + random.between(0.4, 2);
        }
        // Places one lamp in front of each of the seven nearest rows; house fronts are about 2.5
        // from the row line, the lamp 4.1.
        if (row < 7) lamps.push({ at: [random.between(-8, 8), 2.6, z + 4.1] as Vector, radius: 0.25, colour: [1, 0.52, 0.2] as Vector });
      }
      scene.finish();
      return photograph(frame, { scene, sky, lamps, samples: 28, bounces: 2, camera: { from, to: [0, 9.5, 0], angle: 40 }, air: mist({ thickness: 0.005, far: 600 }, sky) });
    },
    print: { balance: 0.75, glow: 0.12, stops: 0.35, colour: 0.85 },
  },
  {
    name: 'night-alley',
    title: '小巷灯火',
    tags: '城市 夜色 国风 旅行',
    categories: '灯火 街巷 雨天',
    shows: '小巷 灯笼 雨夜 石板路',
    mood: '温暖',
    take: (frame) => {
      const random = new Random(58);
      const dark = evenSky([[0, hex('#4a5670')], [0.5, hex('#2b3750')], [1, hex('#1a2338')]], 0.16);
      const scene = new Scene().add(sheet([-3, 0, -40], [6, 0, 0], [0, 0, 48]), paving(0.3, { wet: 1, colour: '#66686a' }));
      const lamps = [];
      for (const [x, tall] of [[-1.7, 3.3], [1.7, 3]] as const) {
        // Each wall runs from z = 5, level with the camera, back to -39, so neither near end
        // shows.
        scene.add(sheet([0, 0, 0], [0, 0, -44], [0, tall, 0]), limewash(tall, '#cfccc4'), { at: [x, 0, 5] });
        tiles(scene, [x, tall + 0.18, 5], 44, { turn: -Math.PI / 2 });
      }
      for (let i = 0; i < 8; i++) {
        const side = i % 2 ? 1 : -1;
        const at: Vector = [side * 1.3, 2.7, 1.6 - i * 2.7];
        lantern(scene, at, 0.2, 0.55, random);
        // The lantern's shape and its light are separate entries. Both are placed from the same
        // point, so they move together.
        lamps.push({ at: add(at, [0, -0.2, 0]), radius: 0.21, colour: [5.5, 1.9, 0.6] as Vector });
      }
      scene.finish();
      return photograph(frame, { scene, sky: dark, lamps, samples: 36, bounces: 3, brightest: 5, camera: { from: [0, 1.45, 5], to: [0, 1.5, 0], angle: 46, shift: 0.04 }, air: mist({ thickness: 0.02, far: 200 }, dark) });
    },
    print: { stops: -0.8, balance: 0.2, glow: 0.14 },
  },
  {
    name: 'sky-lanterns',
    title: '天灯寄愿',
    tags: '夜色 节气 旅行 心情',
    categories: '灯火 星空月夜',
    shows: '孔明灯 天灯 夜晚 湖 许愿',
    mood: '祈愿',
    take: (frame) => {
      const random = new Random(36);
      const { sky } = daylight({ sunHeight: -7, sunBearing: 20, dust: 2 });
      const from: Vector = [0, 2, 10];
      const scene = new Scene().add(groundMesh(() => 0, { from, near: 0.6, far: 2000, angle: 80, columns: 20, rows: 50 }), water('#060a12', new Waves({ speed: 2, bearing: 75, width: 7 }), 0.05));
      const hills: Ground = (x, z) => -8 + 50 * smooth(-220, -520, z) * (0.7 + 0.8 * layers2(x / 130, z / 140, 5));
      scene.add(groundMesh(hills, { from, near: 180, far: 700, angle: 70, columns: 500, rows: 100 }), plain('#0b0d14'));
      const shade = turned([[0.3, 0], [0.36, 0.25], [0.43, 0.62], [0.4, 0.88], [0.22, 1.0], [0, 1.03]], { sides: 40 });
      const paperGlow: Material = ({ v }, surface) => {
        // The glow peaks at 0.028 low on the paper, at v = 0.12, and falls to little more than
        // 0.004 near the top, as if lit by a flame below.
        const light = 0.004 + 0.024 * Math.exp(-(((v - 0.12) / 0.3) ** 2));
        surface.r = 0.2;
        surface.g = 0.08;
        surface.b = 0.03;
        surface.glowR = light * 1.2;
        surface.glowG = light * 0.52;
        surface.glowB = light * 0.14;
      };
      for (let i = 0; i < 130; i++) {
        // The power crowds lanterns towards the near end: a draw of 0.5 gives 53, not the 71
        // halfway along the range.
        const away = 11 + 120 * random.next() ** 1.5;
        const up = random.between(0.02, 0.75) ** 1.15;
        const side = random.between(-0.42, 0.42) + 0.1 * Math.sin(up * 6);
        // Sideways and upward offsets grow with away, measured from the camera at z = 10. The
        // lanterns thus spread over the same part of the picture at any distance, and all stay
        // above the water.
        scene.add(shade, paperGlow, { at: [side * away, 2.4 + up * away, 10 - away], size: random.between(0.8, 1.1), up: [random.spread() * 0.12, 1, random.spread() * 0.12] });
      }
      scene.finish();
      return photograph(frame, { scene, sky, samples: 36, bounces: 2, camera: { from, to: [0, 5.3, 0], angle: 50, lens: 0.02, focus: 14 } }, 0.7);
    },
    print: { stops: -0.5, balance: 0.2, glow: 0.16 },
  },
  {
    name: 'candle',
    title: '何当共剪西窗烛',
    tags: '夜色 晚安 诗词 读书',
    categories: '灯火 极简',
    shows: '蜡烛 烛光 夜晚 黑暗',
    mood: '思念',
    take: (frame) => {
      const scene = new Scene();
      // The back wall starts 0.2 below the table top, so no gap opens where they meet.
      scene.add(sheet([-2, 0, -1.1], [4, 0, 0], [0, 0, 3]), wood('#1c120c', '#44301f', { plank: 0.3 })).add(sheet([-3, -0.2, -1.1], [6, 0, 0], [0, 3, 0]), bumpy(plain('#4a3f36'), 0.1, 0.06));
      const at: Vector = [0.06, 0, 0];
      scene.add(turned([[0, 0], [0.06, 0.001], [0.072, 0.012], [0.066, 0.012], [0.02, 0.009], [0, 0.009]]), plain('#8a6a35', { metal: true, roughness: 0.35 }), { at });
      // Profile points are radius and height. The candle starts at 0.008, just under the dish's
      // inner floor at 0.009, and its top dips to 0.146 around the wick, which starts at 0.145.
      scene.add(turned([[0.0185, 0.008], [0.018, 0.1], [0.0185, 0.145], [0.016, 0.15], [0, 0.146]]), plain('#a32a1c', { through: '#c23a20', shine: 0.035, roughness: 0.3 }), { at });
      const wick = new Mesh();
      tube(wick, [[0, 0.145, 0], [0.0005, 0.155, 0], [0.002, 0.162, 0]], () => 0.0009, 6);
      scene.add(wick.finish(), plain('#0a0806'), { at });
      // The flame begins below the wick's tip and brightens upwards from strength 6 to 32. The
      // glowing material gets an empty object as its spot, which works only while it never reads
      // it.
      scene.add(turned([[0, 0.156], [0.0058, 0.166], [0.0064, 0.176], [0.0036, 0.192], [0, 0.21]], { sides: 24 }), ({ v }, surface) => glowing('#ffb357', 6 + 26 * smooth(0.1, 0.6, v))({} as never, surface), { at });
      scene.finish();
      return photograph(frame, {
        scene, sky: evenSky([[0, hex('#0b0e16')], [1, hex('#141b2a')]], 0.06), samples: 36, bounces: 3,
        lamps: [{ at: [0.06, 0.215, 0], radius: 0.009, colour: [760, 420, 160] }],
        camera: { from: [0, 0.2, 0.95], to: [0, 0.22, 0], angle: 32, lens: 0.008, focus: 0.95 },
      });
    },
    print: { stops: -1.6, balance: 0.15, glow: 0.12 },
  },
  {
    name: 'city-bokeh',
    title: '夜未央',
    tags: '城市 夜色 心情 晚安',
    categories: '灯火 极简',
    shows: '光斑 城市 夜晚 模糊',
    mood: '迷离',
    take: (frame) => {
      const random = new Random(74);
      const colours = ['#ff9a3c', '#ffbd6b', '#ff6a4a', '#ffd9a0', '#7fb8ff', '#ff86b0', '#9fe0d0'].map(hex);
      const lights: Spotlight[] = Array.from({ length: 150 }, () => {
        // Angles run from -20 to 14 degrees and crowd towards the bottom: a draw of 0.5 gives
        // about -12. Lights over the horizon are dimmed to 0.7.
        const up = -20 + 34 * random.next() ** 2.1;
        const strength = random.between(0.03, 0.4) * (up < 0 ? 1 : 0.7);
        return { direction: towards(up, random.between(-22, 22)), radius: random.between(0.014, 0.036), colour: scale(random.pick(colours), strength) };
      });
      const dark = evenSky([[-1, hex('#121626')], [0, hex('#2b2c44')], [0.3, hex('#1b2340')], [1, hex('#10162a')]], 0.3);
      // The black ball hangs straight below the camera, outside its view, so the picture shows
      // only the sky with its spots.
      const scene = new Scene().add(ball(undefined, 4), plain('#000000'), { at: [0, -50, 0] }).finish();
      return photograph(frame, { scene, sky: spots(dark, lights), samples: 12, bounces: 1, camera: { from: [0, 0, 0], to: [0, 0.03, -1], angle: 38 } }, 0);
    },
    print: { stops: -0.7, balance: 0.1, glow: 0.2 },
  },
  {
    name: 'fog-lamp',
    title: '雾里看灯',
    tags: '城市 夜色 心情 晚安',
    categories: '灯火 云雾 极简',
    shows: '路灯 雾 夜晚 长椅 树',
    mood: '孤独',
    width: 1080,
    height: 1080,
    take: (frame) => {
      const random = new Random(15);
      const dark = evenSky([[0, hex('#4a5860')], [0.5, hex('#36454f')], [1, hex('#25323c')]], 0.12);
      const scene = new Scene().add(sheet([-30, 0, -60], [60, 0, 0], [0, 0, 70]), paving(0.4, { wet: 0.8, colour: '#55585a' }));
      const iron = plain('#101214', { shine: 0.04, roughness: 0.4 });
      const post = new Mesh();
      tube(post, [[0, 0, 0], [0, 0.5, 0], [0, 2, 0], [0, 3.8, 0]], (share) => 0.06 - 0.025 * share, 12);
      const lamps: { at: Vector; radius: number; colour: Vector }[] = [];
      for (const [x, z] of [[1.7, 0], [-3.4, -14], [4, -26]] as const) {
        // One post serves all three lamps and is finished on its first use. The entry with x = 1.7
        // therefore has to stay first, and a new x there needs the same change in this test.
        scene.add(x === 1.7 ? post.finish() : post, iron, { at: [x, 0, z] }).add(ball(undefined, 20), glowing('#ffc98a', 2.2), { at: [x, 4, z], size: 0.24 });
        lamps.push({ at: [x, 4, z] as Vector, radius: 0.25, colour: [16, 10, 5.4] as Vector });
      }
      const bench = wood('#2b1d12', '#5a4028', { plank: 0.1 });
      for (const y of [0, 1, 2]) scene.add(block(1.7, 0.035, 0.11, 0.006), bench, { at: [0.1, 0.45, 0.1 + y * 0.14] }).add(block(1.7, 0.11, 0.03, 0.006), bench, { at: [0.1, 0.6 + y * 0.14, 0.02 - y * 0.03] });
      for (const x of [-0.65, 0.85]) scene.add(block(0.05, 0.95, 0.05, 0.005), iron, { at: [x, 0, 0] }).add(block(0.05, 0.45, 0.05, 0.005), iron, { at: [x, 0, 0.42] });
      const tree = new Mesh();
      grow(tree, { from: [0, -0.1, 0], along: [0.05, 1, 0], length: 2.7, thickness: 0.13, orders: 5, shoots: 4, crooked: 0.16, rise: 0.45, spread: 0.65, shorter: 0.7 }, random);
      scene.add(tree.finish(), plain('#14110f'), { at: [-3, 0, -2.5], size: 1.1 }).finish();
      const haze = mist({ thickness: 0.035, far: 200 }, dark);
      /** The glow in the fog around each lamp. */
      const halo = (ray: Parameters<typeof haze>[0], distance: number, out: Float64Array) => {
        // Overwrites the whole buffer so that nothing is left from an earlier ray. The loop then
        // adds only to slots 3 to 5.
        out.fill(1, 0, 3).fill(0, 3);
        for (const { at } of lamps) {
          const [dx, dy, dz] = [at[0] - ray.x, at[1] - ray.y, at[2] - ray.z];
          // Distance along the ray to the point nearest the lamp, given a direction of length 1.
          const along = dx * ray.dx + dy * ray.dy + dz * ray.dz;
          // Distance from the lamp to the ray by Pythagoras. The inner limit stops rounding from
          // giving the root a negative number, and 0.12 keeps the division finite for a ray
          // through the lamp.
          const off = Math.max(Math.sqrt(Math.max(dx * dx + dy * dy + dz * dz - along * along, 0)), 0.12);
          // The exact sum of inverse-square light along the ray from 0 to distance, so no stepping
          // is needed. With off = 1 and along = 8, a ray of 100 gets about 0.022, while one
          // stopped at 4 by a surface gets 0.0009. The last factor dims farther lamps.
          const light = (0.011 / off) * (Math.atan((distance - along) / off) + Math.atan(along / off)) * Math.exp(-0.05 * along);
          out[3] += light * 1.3;
          out[4] += light * 0.85;
          out[5] += light * 0.45;
        }
      };
      return photograph(frame, { scene, sky: dark, lamps, samples: 28, bounces: 2, camera: { from: [0, 1.5, 8], to: [0, 2.4, 0], angle: 38 }, air: airs(haze, halo) });
    },
    print: { stops: -0.5, balance: 0.25, glow: 0.14 },
  },
  {
    name: 'rain-pond',
    title: '雨打浮萍',
    tags: '诗词 心情 节气 国风',
    categories: '雨天',
    shows: '雨 涟漪 池塘 水面',
    mood: '清寂',
    take: (frame) => {
      const random = new Random(27);
      const sky = evenSky([[0, hex('#5c6f6c')], [0.45, hex('#8ea09e')], [1, hex('#d2dcdc')]], 1);
      const pond = rained(water('#0a1613', new Waves({ speed: 2, bearing: 75, width: 5 }), 0.015), 150, [-2.2, -5, 2.2, 1.4], 0.3, random);
      const scene = new Scene().add(sheet([-12, 0, -22], [24, 0, 0], [0, 0, 26]), pond);
      // A round leaf with a narrow notch at half a turn, where the radius drops to 0.1. The fourth
      // power keeps it flat and curls only the rim.
      const pad = disc((round) => 1 - 0.9 * Math.exp(-(((round - Math.PI) / 0.07) ** 2)), (share) => 0.03 * share ** 4, 60, 5).finish();
      for (let i = 0; i < 46; i++) {
        const [x, z] = [random.between(-1.4, 1.5), random.between(-4.5, 1)];
        // Leaves a slanting strip of open water, from -0.9 to 0.25 at z = 0, where the rings can
        // be seen. Skipped pads are not replaced, so fewer than 46 may appear.
        if (x < 0.25 - 0.12 * z && x > -0.9 + 0.05 * z) continue;
        scene.add(pad, plain('#55703a', { shine: 0.035, roughness: 0.25, variety: 0.3 }), { at: [x, 0.006, z], size: random.between(0.05, 0.15), turn: random.next() * 6 });
      }
      scene.finish();
      return photograph(frame, { scene, sky, samples: 28, bounces: 2, camera: { from: [0, 1.5, 2.6], to: [0, 0, -0.4], angle: 36, lens: 0.012, focus: 3.1 } });
    },
    print: { contrast: 1.1 },
  },
  {
    name: 'puddle',
    title: '雨后倒影',
    tags: '城市 心情 旅行',
    categories: '雨天 街巷',
    shows: '积水 倒影 落叶 石板 天空',
    mood: '清新',
    width: 1080,
    height: 1080,
    take: (frame) => {
      const random = new Random(95);
      const { sky, sun } = daylight({ sunHeight: 12, sunBearing: 60, dust: 2 });
      const stones = paving(0.22, { colour: '#6d6b66' });
      const still = water('#0a0c0d');
      // Positive values are water. The bump around the middle adds up to 0.55, which gives 0.33
      // there before noise, so the main puddle lies in view.
      const pool = (x: number, z: number) => layers2(x * 0.9 + 3.3, z * 0.9 + 1, 3) + 0.55 * Math.exp(-((x / 0.85) ** 2) - (((z + 0.1) / 0.7) ** 2)) - 0.22;
      const scene = new Scene().add(sheet([-6, 0, -10], [12, 0, 0], [0, 0, 13]), (spot, surface) => {
        const deep = pool(spot.x, spot.z);
        if (deep > 0) return still(spot, surface);
        stones(spot, surface);
        // Damp rises from 0 to 1 as the stones near the water. They must be shaded first, since
        // their colour is then scaled, down to 45% at the edge.
        const damp = smooth(-0.35, 0, deep);
        surface.r *= 1 - 0.55 * damp;
        surface.g *= 1 - 0.55 * damp;
        surface.b *= 1 - 0.55 * damp;
        surface.shine = 0.03 * damp;
        surface.roughness = 0.35;
      });
      const tree = new Mesh();
      grow(tree, { from: [1.4, 0, -5.5], along: [-0.15, 1, 0], length: 2, thickness: 0.1, orders: 5, shoots: 4, crooked: 0.2, rise: 0.4, spread: 0.7, shorter: 0.7 }, random);
      scene.add(tree.finish(), plain('#1d1714'));
      const leaf = disc((round) => 0.65 + 0.35 * Math.cos(round), (share, round) => 0.12 * share * Math.sin(round * 2), 30, 4).finish();
      for (let i = 0; i < 60; i++) scene.add(leaf, plain(random.pick(['#b5651d', '#c98a2c', '#8f3a1a', '#d0a03a']), { variety: 0.2 }), { at: [random.between(-1.3, 1.3), 0.008, random.between(-2, 1)], size: random.between(0.022, 0.04), turn: random.next() * 6, up: [random.spread() * 0.15, 1, random.spread() * 0.15] });
      scene.finish();
      return photograph(frame, { scene, sky, sun, samples: 28, bounces: 2, camera: { from: [0, 1, 1.9], to: [0, 0, -0.25], angle: 38, lens: 0.006, focus: 2 } });
    },
  },
  {
    name: 'wet-window',
    title: '窗外绿意朦胧',
    tags: '心情 读书 诗词 早安',
    categories: '雨天 窗边',
    shows: '雨滴 玻璃 窗 绿色 春雨',
    mood: '宁静',
    take: (frame) => {
      const random = new Random(38);
      const greens = ['#5f8a3c', '#86ad52', '#3f6a34', '#b4cd7c', '#dfe8c4'].map(hex);
      const lights: Spotlight[] = Array.from({ length: 240 }, () => ({ direction: towards(-24 + 48 * random.next(), random.between(-26, 26)), radius: random.between(0.02, 0.05), colour: scale(random.pick(greens), random.between(0.04, 0.2)) }));
      const garden = evenSky([[-1, hex('#33502c')], [-0.1, hex('#5b7c46')], [0.25, hex('#a9bf92')], [1, hex('#eef3ea')]], 0.8);
      const scene = new Scene();
      const drops = Array.from({ length: 12 }, () => raindrop(random));
      const taken: [number, number, number][] = [];
      const put = (x: number, y: number, size: number) => {
        // A drop that would touch an earlier one is dropped silently. Heights count for 0.8, so
        // two drops of size 0.005 need 0.0112 between centres sideways but 0.014 upwards.
        if (taken.some(([a, b, r]) => Math.hypot(a - x, (b - y) * 0.8) < (r + size) * 1.12)) return;
        taken.push([x, y, size]);
        scene.add(random.pick(drops), clear(), { at: [x, y, 0], size });
      };
      // Some drops have run down and left a trail of small ones.
      for (let i = 0; i < 9; i++) {
        const [x, end] = [random.between(-0.12, 0.12), random.between(-0.12, 0.1)];
        // The large drop goes in before its trail, because the first to claim a place keeps it.
        put(x, end, 0.005);
        for (let y = end + 0.012; y < 0.17; y += random.between(0.005, 0.014)) put(x + 0.003 * Math.sin(y * 60 + i), y, random.between(0.0008, 0.002));
      }
      // The first 150 tries are for larger drops, while there is still room, and the rest fill in
      // fine ones. The limit on tries ends the loop even if 800 drops never fit.
      for (let i = 0; i < 6000 && taken.length < 800; i++) put(random.between(-0.13, 0.13), random.between(-0.17, 0.17), i < 150 ? 0.0015 + 0.005 * random.next() ** 2 : random.between(0.0003, 0.0012));
      scene.finish();
      return photograph(frame, { scene, sky: spots(garden, lights), samples: 32, bounces: 8, camera: { from: [0, 0, 0.6], to: [0, 0, 0], angle: 29, lens: 0.0015 } }, 0.6);
    },
    print: { stops: 0.1 },
  },
];
