/*
 * Builds eight pictures by computing them: sea, city, snow and still life are meshes with
 * materials, lit by a sky, a sun or lamps. Nothing is made until an entry's take is called with a
 * frame; it then chooses the light, fills a Scene, finishes it and hands it to photograph with a
 * camera and, in some, air. Meshes are shaped around their own origin and placed by position, size
 * and turn, so one mesh can stand in many places. Where a take uses Random, it starts from a fixed
 * seed, so the order of the draws is part of the picture: an extra draw shifts everything after
 * it.
 */
import { airs, mist } from '../light/air';
import { hex } from '../light/colours';
import { blend, bumpy, glowing, type Material, plain, straighten } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { cell, layers2, layers3, noise2, ridges } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, evenSky } from '../light/sky';
import { mix, smooth, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { clouds } from '../things/clouds';
import { groundMesh, lookout, summit, upland } from '../things/land';
import { grow, petals } from '../things/plants';
import { plaster, wood } from '../things/stuff';
import { ball, block, sheet, turned } from '../things/vessels';
import { Waves, water } from '../things/waves';
import { windowWall } from '../things/windows';

/** A tower of eight sides with a curved roof over each floor. */
function pagoda(floors: number): { walls: Mesh; roofs: Mesh } {
  // Walls and roofs are separate meshes because they get different materials; the caller must
  // place both with the same stand.
  const [walls, roofs] = [new Mesh(), new Mesh()];
  // Turns u from 0 to 1 into a way round the octagon. In the middle of a side out is cos 22.5° =
  // 0.92 and edge is 0; at a corner both are 1. Multiplying a radius by out therefore flattens the
  // circle into eight straight sides.
  const corner = (u: number) => {
    const side = u * 8;
    const edge = Math.abs((side % 1) - 0.5) * 2;
    return { round: u * 2 * Math.PI, out: Math.cos(Math.PI / 8) / Math.cos((((side % 1) - 0.5) * Math.PI) / 4), edge };
  };
  // The height at which the current floor begins, carried from floor to floor.
  let foot = 0;
  for (let floor = 0; floor < floors; floor++) {
    // The radius at the corners shrinks faster than the height: by the seventh floor 2.5 has
    // become about 1.2, while 1.75 has also come down to about 1.2.
    const wide = 2.5 * 0.885 ** floor;
    const tall = 1.75 * 0.94 ** floor;
    // The 64 steps are 8 for each side, so the corners fall exactly on steps and stay sharp. The
    // roof's 128 steps keep this too, and the count should remain a multiple of 8.
    walls.cloth(64, 1, (u, v) => {
      const { round, out } = corner(u);
      return [Math.cos(round) * wide * out, foot + v * tall, Math.sin(round) * wide * out];
    });
    roofs.cloth(128, 8, (u, v) => {
      const { round, out, edge } = corner(u);
      // The roof runs from 0.8 of the wall's radius at its top to 1.52 at the eaves, well beyond
      // the wall.
      const reach = wide * (0.8 + 0.72 * v) * out;
      // The high powers keep the upturn to the tips: at the eaves it is 0.5 at a corner but only
      // 0.016 halfway between the corner and the middle of the side.
      const lift = 0.5 * edge ** 5 * v ** 2;
      // The slope starts 0.56 above the wall and flattens outwards to 0.06 below the wall's top,
      // so no gap shows under the eaves.
      return [Math.cos(round) * reach, foot + tall + 0.62 * (1 - v) ** 1.7 - 0.06 + lift, Math.sin(round) * reach];
    });
    // The next wall starts 0.24 higher, which is below the roof's surface at that radius, so its
    // foot is hidden.
    foot += tall + 0.24;
  }
  const spire = turned([[0.5, foot - 0.1], [0.16, foot + 0.4], [0.2, foot + 0.7], [0.09, foot + 0.9], [0.13, foot + 1.2], [0.05, foot + 1.5], [0.03, foot + 2.6]], { sides: 24 });
  // Points are stored as three numbers each, so this counts those already in the roofs. It must be
  // read before the spire's points are added.
  const start = roofs.points.length / 3;
  for (let i = 0; i < spire.points.length; i += 3) roofs.corner([spire.points[i], spire.points[i + 1], spire.points[i + 2]]);
  // The spire's triangles count its points from 0; adding start makes them refer to the copies at
  // the end of the roofs.
  for (const one of spire.triangles) roofs.triangles.push(one + start);
  // Finished only now, when the spire is part of the roofs.
  return { walls: walls.finish({ smooth: false }), roofs: roofs.finish({ smooth: false }) };
}

/** Wet sand, a sheet of water that runs back, and foam, seen from above. */
const beach: Material = (spot, surface) => {
  const { x, z } = spot;
  // A measure across the shore, bent by noise: positive on dry sand, negative out at sea.
  // Everything below is placed along it.
  const line = z * 1.05 + x * 0.32 + 0.55 * layers2(x * 0.55 + 3, z * 0.25, 3);
  const depth = line + 0.2;
  // The edges are given from high to low, so the value rises as line falls: 0 from 0.75 upwards, 1
  // from 0.1 downwards. Several calls below do the same.
  const wet = smooth(0.75, 0.1, line);
  const sea = smooth(0.1, -2.6, line);
  const dry = hex('#d9bf98');
  const deep = hex('#1f7f86');
  const shallow = hex('#8fc4b4');
  const grain = 1 + 0.12 * noise2(x * 190, z * 190) + 0.05 * layers2(x * 6, z * 6, 3);
  // Threads of foam appear where a noise crosses zero, since only there is its absolute value
  // below thin. The coordinates are first shifted by other noise so that the threads curl.
  const lace = (scale: number, thin: number) => {
    const u = x * scale + 0.6 * noise2(x * scale * 0.8, z * scale * 0.8 + 4);
    const v = z * scale * 0.8 + 0.6 * noise2(x * scale * 0.8 + 9, z * scale * 0.8);
    return smooth(thin, 0, Math.abs(noise2(u, v) * 0.8 + 0.3 * noise2(u * 2.1, v * 2.1)));
  };
  // A narrow ridge at depth 0.16, the rim of the water. At 0.05 to either side it has fallen from
  // 1.2 to about 0.44.
  const front = Math.exp(-(((depth - 0.16) / 0.05) ** 2)) * 1.2;
  // The product of two slopes: nothing ahead of the rim, full just behind it, fading to nothing at
  // depth -2.3.
  const behind = smooth(0.1, -0.05, depth) * smooth(-2.3, -0.1, depth);
  // An older line of foam, 1.75 further out.
  const second = Math.exp(-(((line + 1.75 + 0.2 * noise2(x * 2, 3)) / 0.13) ** 2)) * (0.7 + 0.6 * noise2(x * 5, z * 5));
  // The sum can exceed 1 where rim and lace meet, and the mix below would then go past the colour
  // of foam.
  const foam = Math.min(1, front * (0.65 + 0.5 * noise2(x * 24, z * 24)) + behind * (lace(3.2, 0.16) * 0.75 + lace(7.5, 0.14) * 0.4) + second);
  for (const [c, key] of (['r', 'g', 'b'] as const).entries()) {
    const ground = dry[c] * grain * mix(1, 0.55, wet);
    // The shallow colour is complete at -0.7, the deep one only at -2.6, so sand turns pale green
    // before it turns blue-green.
    const under = mix(mix(ground, shallow[c], smooth(0.12, -0.7, line)), deep[c], sea);
    surface[key] = mix(under, 0.88, foam);
  }
  surface.shine = 0.02 * wet;
  surface.roughness = 0.3;
  // Foam is rougher than water: the normal is tilted by up to 0.3 instead of 0.05 times the noise,
  // and straighten has to follow because the tilt changes its length.
  const rough = 0.05 + 0.25 * foam;
  spot.nx += rough * noise2(x * 16, z * 16);
  spot.nz += rough * noise2(x * 16 + 7, z * 16);
  straighten(spot);
};

/**
 * Only entries that need another format give a width and a height. The print settings are applied
 * per picture to its exposure, balance or glow.
 */
export const evenings: Shot[] = [
  {
    name: 'beach',
    title: '潮生潮落',
    tags: '海边 旅行 早安 心情',
    width: 1080,
    height: 1080,
    take: (frame) => {
      const { sky, sun } = daylight({ sunHeight: 38, sunBearing: 150, dust: 1 });
      // A flat sheet is enough, since the material works out sand, water and foam for each spot.
      const scene = new Scene().add(sheet([-6, 0, -6], [12, 0, 0], [0, 0, 12]), beach).finish();
      // The camera looks straight down from 6 units. The 0.01 in z keeps the view from being
      // exactly vertical, where the upward direction of the picture would be undefined.
      return photograph(frame, { scene, sky, sun, samples: 16, bounces: 2, camera: { from: [0, 6, 0.01], to: [0, 0, 0], angle: 32 } }, 0.5);
    },
    print: { stops: 0.6 },
  },
  {
    name: 'sail',
    title: '孤帆远影',
    tags: '海边 旅行 风景 诗词',
    take: (frame) => {
      const { sky, sun } = daylight({ sunHeight: 2.5, sunBearing: -24, dust: 1.2, sunRadius: 0.01 });
      // The long swell shapes the mesh itself, while the short ripples go to the water material,
      // so the mesh needn't be fine enough for them.
      const swell = new Waves({ speed: 4, bearing: 200, width: 70, seed: 3 });
      const ripples = new Waves({ speed: 3, bearing: 170, width: 7, seed: 6 });
      // Shared by the ground mesh and the camera. The mesh is laid out from this point between
      // near and far, so the two must stay together.
      const from: Vector = [0, 7, 0];
      const scene = new Scene().add(groundMesh((x, z) => swell.at(x, z), { from, near: 4, far: 9000, angle: 50, columns: 600, rows: 1100 }), water('#10303c', ripples, 0.45));
      // The corners go round the sail: lower left, lower right, upper right, upper left. u mixes
      // along the lower and the upper edge, v between them.
      const sail = (points: [number, number][]) => new Mesh().cloth(10, 14, (u, v) => {
        const [a, b, c, d] = points;
        const low = [mix(a[0], b[0], u), mix(a[1], b[1], u)];
        const high = [mix(d[0], c[0], u), mix(d[1], c[1], u)];
        // The belly is 0 at both side edges and deepest, 0.9, near half height; the upper and
        // lower edges keep about a quarter to a third of that.
        return [mix(low[0], high[0], v), mix(low[1], high[1], v), 0.9 * Math.sin(u * Math.PI) * Math.sin(v * 2.6 + 0.3)];
      }).finish();
      const cloth = plain('#4a2f24', { through: '#a86038' });
      // One stand for both sails and the hull keeps the boat in one piece.
      const stand = { at: [13, 0, -150] as Vector, size: 1.15, turn: 0.3 };
      scene.add(sail([[-4.4, 2], [0, 1.7], [0.6, 11.5], [-3.4, 10]]), cloth, stand).add(sail([[0.7, 1.8], [4.6, 2.4], [3.5, 8.2], [0.9, 9.4]]), cloth, stand);
      // A ball bent into a boat: the lower half keeps its depth, the upper is flattened to a
      // fifth, x squared lifts the ends by 0.25, and 1 - x⁴ narrows them to a point.
      const hull = ball(([x, y, z]) => [x * 6.4, (y < 0 ? y * 1 : 0.25 * x * x + y * 0.2) + 0.9, z * 1.4 * (1 - x ** 4)], 24);
      scene.add(hull, plain('#20160f'), stand).finish();
      return photograph(frame, {
        scene, sky, sun, samples: 32, bounces: 2,
        camera: { from, to: [0, 12.5, -100], angle: 30 },
        air: airs(mist({ thickness: 0.0001 }, sky, sun), clouds({ base: 3500, top: 3900, cover: 0.38, size: 2000, far: 70000, seed: 12 }, sky, sun)),
      });
    },
  },
  {
    name: 'pagoda',
    title: '夕阳无限好',
    tags: '城市 国风 风景 诗词',
    take: (frame) => {
      const { sky, sun } = daylight({ sunHeight: 4, sunBearing: -13, dust: 1.8, sunRadius: 0.008 });
      const from: Vector = [0, 26, 150];
      // Three parts: a hill 21 high around x 19 and z -4, small bumps, and a distant range that
      // starts behind z -150 and reaches full height at -900.
      const land = (x: number, z: number) => 21 * Math.exp(-(((x - 19) / 42) ** 2) - ((z + 4) / 40) ** 2) + 1.8 * layers2(x / 5, z / 5, 3) + smooth(-150, -900, z) * 70 * (0.8 + layers2(x / 260, z / 300, 5));
      const scene = new Scene().add(groundMesh(land, { from, near: 50, far: 2600, angle: 60, columns: 800, rows: 600 }), plain('#2f3324'));
      const { walls, roofs } = pagoda(7);
      // The height comes from the same function as the ground, so the tower follows any change of
      // the hill. It is sunk by 1 so that bumps don't leave a gap under its foot.
      const stand = { at: [17, land(17, 0) - 1, 0] as Vector, size: 1.35 };
      scene.add(walls, plain('#6a3a28'), stand).add(roofs, plain('#2c2b2b'), stand).finish();
      return photograph(frame, {
        scene, sky, sun, samples: 32, bounces: 2,
        camera: { from, to: [0, 37, 0], angle: 27 },
        air: airs(mist({ thickness: 0.0005 }, sky, sun), mist({ thickness: 0.003, level: 4, depth: 14, torn: 0.5, size: 90 }, sky, sun)),
      });
    },
  },
  {
    name: 'skyline',
    title: '城市有灯',
    tags: '城市 夜色 晚安 心情',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const random = new Random(71);
      // The sun is below the horizon, so only the sky is taken and no sun is passed to photograph.
      const { sky } = daylight({ sunHeight: -5, sunBearing: -30, dust: 1.5 });
      // The sky writes its colour into out, which is then doubled in place. Picture and mist both
      // get this version, so the haze matches the sky.
      const dusk: typeof sky = (x, y, z, out) => {
        sky(x, y, z, out);
        for (let c = 0; c < 3; c++) out[c] *= 2;
      };
      const ripples = new Waves({ speed: 2.5, bearing: 80, width: 9 });
      const from: Vector = [0, 9, 260];
      const scene = new Scene().add(groundMesh(() => 0, { from, near: 4, far: 4000, angle: 70, columns: 20, rows: 40 }), water('#060b12', ripples, 0.16));
      // Windows aren't modelled: the material finds them from the spot's place on its own tower.
      // The early returns leave dark glass without any glow.
      const glass: Material = (spot, surface) => {
        surface.r = 0.05;
        surface.g = 0.06;
        surface.b = 0.08;
        surface.shine = 0.06;
        surface.roughness = 0.2;
        // A wall that faces along x extends along z, and the other way round.
        const along = Math.abs(spot.flatX) > 0.5 ? spot.ownZ : spot.ownX;
        // Windows are 1.2 wide and 2.6 high. At 3.0 along the wall i is 2 and u is 0.5, the middle
        // of the third window.
        const [i, j] = [Math.floor(along / 1.2), Math.floor(spot.ownY / 2.6)];
        const [u, v] = [along / 1.2 - i, spot.ownY / 2.6 - j];
        // Leaves a frame round each pane, which spans u 0.14 to 0.86 and v 0.25 to 0.85, and keeps
        // roofs dark.
        if (Math.abs(u - 0.5) > 0.36 || Math.abs(v - 0.55) > 0.3 || spot.flatY > 0.5) return;
        // The tower's own number goes into the choice, so towers of the same size don't light the
        // same windows. Only values up to 0.2 are lit.
        const chance = cell(i, j, spot.thing);
        if (chance > 0.2) return;
        // The cube makes bright windows rare: 0.5 gives about 0.06, and only values near 1 come
        // close to 0.25.
        const light = 0.03 + 0.22 * cell(i, j, spot.thing + 99) ** 3;
        // Halving i gives two neighbouring windows the same tint, as if they belonged to one room.
        const warm = cell(i >> 1, j, spot.thing + 50);
        surface.glowR = light;
        surface.glowG = light * (0.62 + 0.25 * warm);
        surface.glowB = light * (0.28 + 0.6 * warm * warm);
      };
      for (let i = 0; i < 90; i++) {
        const z = random.between(-260, -10);
        const x = random.between(-150, 150);
        // The fifth power makes very tall towers rare, and the bell around x 30 gathers them into
        // a centre. Those at the back gain up to 25 so that they show above the front rows.
        const tall = random.between(18, 50) + 95 * random.next() ** 5 * Math.exp(-(((x - 30) / 60) ** 2)) + 25 * smooth(-60, -260, z);
        const [wide, deep] = [random.between(9, 22), random.between(9, 20)];
        const tower = new Mesh();
        // Each row holds the signs of a wall's two ends, x and z for the start, then for the end.
        // The four walls close the square; the roof follows separately.
        for (const [a, b, c, d] of [[-1, 1, 1, 1], [1, 1, 1, -1], [1, -1, -1, -1], [-1, -1, -1, 1]]) {
          tower.cloth(1, 1, (u, v) => [(mix(a, c, u) * wide) / 2, v * tall, (mix(b, d, u) * deep) / 2]);
        }
        tower.cloth(1, 1, (u, v) => [(u - 0.5) * wide, tall, (v - 0.5) * deep]);
        scene.add(tower.finish({ smooth: false }), glass, { at: [x, 1, z] });
      }
      const lamp = ball(undefined, 8);
      // One ball stands in 32 places, 7 apart. The lamps only glow as surfaces; no separate light
      // sources are passed along.
      for (let x = -110; x < 110; x += 7) scene.add(lamp, glowing('#ffc27a', 2.2), { at: [x, 4.5, 4], size: 0.35 });
      scene.add(sheet([-400, 0, 0], [800, 0, 0], [0, 2.2, 0]), plain('#15171a'), { at: [0, 0, 6] }).finish();
      return photograph(frame, {
        scene, sky: dusk, samples: 40, bounces: 3,
        camera: { from, to: [0, 38, 0], angle: 25 },
        air: mist({ thickness: 0.0011, far: 3000 }, dusk),
      }, 0.6);
    },
    print: { balance: 0.2, glow: 0.12, stops: -0.3 },
  },
  {
    name: 'river-lights',
    title: '满船清梦压星河',
    tags: '夜色 节气 国风 晚安',
    take: (frame) => {
      const random = new Random(83);
      const dark = evenSky([[0, hex('#3a4358')], [0.3, hex('#222a3e')], [1, hex('#121828')]], 0.2);
      const ripples = new Waves({ speed: 2, bearing: 80, width: 2.6 });
      const from: Vector = [0, 0.62, 1.9];
      const scene = new Scene().add(groundMesh(() => 0, { from, near: 0.3, far: 900, angle: 76, columns: 20, rows: 40 }), water('#02040a', ripples, 0.09));
      // Up to z -100 the land lies at -4, below the water at 0, so the hills emerge only in the
      // distance.
      const hills = (x: number, z: number) => -4 + 26 * smooth(-100, -300, z) * (0.8 + 0.9 * layers2(x / 60, z / 90, 5));
      scene.add(groundMesh(hills, { from, near: 80, far: 400, angle: 76, columns: 500, rows: 100 }), plain('#04060b'));
      // An outer and an inner ring of petals. Both draw from random before the lanterns do, so a
      // change here moves the lanterns as well.
      const shade = [1, 0.6].map((open) => petals({ petals: 8, size: 0.075, open, notch: -0.1, width: 0.7 }, random));
      const flame = ball(([x, y, z]) => [x * 0.006, 0.03 + y * 0.013, z * 0.006], 10);
      // The glow falls from 0.82 at v 0 to 0.07 at v 1, so that the flame seems to light the
      // petals from inside.
      const paperLight: Material = (spot, surface) => {
        const light = 0.75 * (1 - spot.v) ** 1.3 + 0.07;
        surface.r = 0.5;
        surface.g = 0.25;
        surface.b = 0.2;
        surface.glowR = light * 1.25;
        surface.glowG = light * 0.46;
        surface.glowB = light * 0.16;
      };
      const lamps = [];
      for (let i = 0; i < 46; i++) {
        // The power crowds the lanterns near the viewer: the first is 0.5 away, the 24th only
        // about 4.2, the last about 13.
        const away = 0.5 + 13 * (i / 46) ** 1.8;
        const z = 1.5 - away;
        // The row winds along a sine, and both its swing and the scatter grow with distance, which
        // keeps the far lanterns from merging into one line.
        const x = 0.22 + 0.1 * away * Math.sin(away * 0.8) + random.spread() * (0.14 + away * 0.13);
        const at: Vector = [x, 0.006, z];
        const turn = random.next() * 6;
        // The inner ring is turned by 0.4, about half the angle between two of its eight petals,
        // so its petals fill the gaps of the outer one.
        scene.add(shade[0], paperLight, { at, turn }).add(shade[1], paperLight, { at, turn: turn + 0.4, size: 0.85 }).add(flame, glowing('#ffc46e', 8), { at });
        // Only the 16 nearest lanterns become real light sources. The others have just their
        // glowing surfaces, which limits the lamps the picture has to reckon with.
        if (i < 16) lamps.push({ at: [x, 0.09, z] as Vector, radius: 0.03, colour: [2.2, 0.9, 0.3] as Vector });
      }
      scene.finish();
      return photograph(frame, {
        scene, sky: dark, lamps, samples: 48, bounces: 3,
        camera: { from, to: [0, 0.74, 0], angle: 44, lens: 0.012, focus: 1.35 },
      });
    },
    print: { stops: -1.1, balance: 0.1, glow: 0.12 },
  },
  {
    name: 'street-snow',
    title: '风雪夜归人',
    tags: '城市 晚安 节气 心情',
    take: (frame) => {
      const random = new Random(91);
      const dark = evenSky([[0, hex('#474d5a')], [0.4, hex('#343a48')], [1, hex('#242a36')]], 0.2);
      const from: Vector = [0, 1.6, 7];
      // The path is centred on x -0.3. From 1.6 to 2.6 to either side the snow rises by 0.18 into
      // banks.
      const land = (x: number, z: number) => 0.1 * layers2(x * 0.6, z * 0.6, 3) + 0.18 * smooth(1.6, 2.6, Math.abs(x + 0.3));
      const scene = new Scene().add(groundMesh(land, { from, near: 0.8, far: 120, angle: 74, columns: 300, rows: 500 }), bumpy(plain('#eef1f6'), 0.12, 0.12));
      const iron = plain('#141517', { shine: 0.04, roughness: 0.4 });
      const post = new Mesh();
      tube(post, [[0, 0, 0], [0, 0.5, 0], [0, 1.5, 0], [0, 3.3, 0], [0, 3.4, 0]], (share) => 0.055 - 0.022 * share, 12);
      post.finish();
      const head = turned([[0.05, 3.36], [0.13, 3.44], [0.17, 3.75]], { sides: 6 });
      const hood = turned([[0.21, 3.74], [0.06, 3.9], [0.0, 3.98]], { sides: 6 });
      // Snow on the hood, a little wider-sided and 0.015 higher; it is also placed 0.03 higher, so
      // the two surfaces don't coincide.
      const cap = turned([[0.21, 3.755], [0.17, 3.83], [0.05, 3.95], [0, 4.0]], { sides: 24 });
      const lamps = [];
      for (const [x, z] of [[1.55, 0], [1.55, -9], [1.55, -18], [1.55, -27]] as const) {
        const at: Vector = [x, 0.12, z];
        scene.add(post, iron, { at }).add(head, glowing('#ffb765', 1.7), { at }).add(hood, iron, { at }).add(cap, plain('#eef1f6'), { at: [x, 0.15, z] });
        // The glowing head is what one sees, this sphere inside it is what lights the street. Both
        // must move together.
        lamps.push({ at: [x, 3.7, z] as Vector, radius: 0.2, colour: [22, 13, 6] as Vector });
      }
      const tree = new Mesh();
      grow(tree, { from: [0, -0.1, 0], along: [0, 1, 0], length: 2.6, thickness: 0.12, orders: 5, shoots: 4, crooked: 0.16, rise: 0.5, spread: 0.65, shorter: 0.7 }, random);
      tree.finish();
      // Snow lies where the bark faces upwards: none below 0.3, full from 0.55, with noise to fray
      // the edge.
      const bark = blend(plain('#231e1c'), plain('#eef1f6'), ({ ny, x, y, z }) => smooth(0.3, 0.55, ny + 0.25 * layers3(x * 12, y * 12, z * 12, 2)));
      // Six copies of one tree, which differ only by turn, size and a small shift.
      for (let z = -4; z > -40; z -= 6) scene.add(tree, bark, { at: [-3.2 + random.spread() * 0.4, 0.1, z], turn: random.next() * 6, size: random.between(0.9, 1.15) });
      const flake = ball(undefined, 4);
      for (let i = 0; i < 4200; i++) {
        const z = 5.4 - 22 * random.next();
        // The spread grows with the distance from z 8, just behind the camera at 7, so the flakes
        // fill the widening view instead of a box. The nearest are still 1.6 in front of the lens.
        scene.add(flake, plain('#ffffff'), { at: [random.between(-0.45, 0.45) * (8 - z), random.between(0, 1) * (8 - z) * 0.85, z], size: random.between(0.008, 0.016) });
      }
      scene.finish();
      return photograph(frame, {
        scene, sky: dark, lamps, samples: 48, bounces: 3,
        camera: { from, to: [0, 2.9, 0], angle: 42, lens: 0.02, focus: 7 },
        air: mist({ thickness: 0.02, far: 100 }, dark),
      });
    },
    print: { stops: -0.4, balance: 0.25, glow: 0.14 },
  },
  {
    name: 'bookshelf',
    title: '读书破万卷',
    tags: '读书 老物件 手账 书法',
    take: (frame) => {
      const random = new Random(101);
      // Given by hand rather than by daylight, because the window wall below needs the same
      // direction for its light to fall on the shelf.
      const sun = { direction: [-0.62, 0.42, 0.66] as Vector, colour: [4.6, 3.5, 2.3] as Vector, radius: 0.008 };
      const scene = new Scene();
      const oak = wood('#54351f', '#8d6139', { plank: 0.4 });
      scene.add(sheet([-2, -1, -0.13], [4, 0, 0], [0, 3, 0]), plaster('#b7aa97'));
      const board = block(2.4, 0.028, 0.26, 0.003);
      // Lowered by its own thickness, so that its top is at 0, where the books and the jar stand.
      scene.add(board, oak, { at: [0, -0.028, 0] });
      const tones = ['#7a2e26', '#2f4a52', '#c8b48c', '#53603f', '#8b6a3d', '#31313a', '#b3a794', '#6d4a3a', '#a35a3a', '#d8cdb8'];
      let x = -0.62;
      // x is the left edge of the next book. The width is random, so the row ends at the first
      // edge beyond 0.06 and not after a fixed number.
      while (x < 0.06) {
        const [wide, tall, deep] = [random.between(0.014, 0.042), random.between(0.17, 0.25), random.between(0.13, 0.17)];
        const tone = random.pick(tones);
        const band = random.between(0.6, 0.85);
        const cover = bumpy(plain(tone, { shine: 0.025, roughness: 0.55 }), 0.004, 0.05);
        const gilt = plain('#b08d4c', { shine: 0.2, roughness: 0.4 });
        // Only books that start to the right of 0 lean. They get 0.03 more room, because tilting
        // them by about 12 degrees to the left brings their tops towards the upright ones.
        const leaning = x > 0.0;
        scene.add(block(wide, tall, deep, 0.0025), (spot, surface) => {
          const y = spot.ownY / tall;
          // Three gilt lines across the spine: at band, 0.16 below it, and near the foot. They are
          // shares of the height, so on a book 0.2 tall the upper ones are about 0.0024 thick. The
          // sides of the book, which don't face z, stay plain.
          const gold = spot.flatZ > 0.7 && (Math.abs(y - band) < 0.006 || Math.abs(y - band + 0.16) < 0.006 || Math.abs(y - 0.1) < 0.005);
          (gold ? gilt : cover)(spot, surface);
        }, { at: [x + wide / 2 + (leaning ? 0.03 : 0), leaning ? 0.004 : 0, random.between(-0.01, 0.01)], up: leaning ? [-0.22, 1, 0] : [0, 1, 0] });
        x += wide + 0.0012;
      }
      const jar = turned([[0, 0], [0.036, 0.002], [0.052, 0.03], [0.05, 0.07], [0.026, 0.1], [0.022, 0.115], [0.028, 0.122], [0.02, 0.11]]);
      scene.add(jar, plain('#6f8a84', { shine: 0.045, roughness: 0.16 }), { at: [0.25, 0, 0.02] });
      const twig = new Mesh();
      // The twig starts inside the jar, at its x and z, and must move with it. The ends of the
      // shoots come back as places for the buds.
      const buds = grow(twig, { from: [0.25, 0.08, 0.02], along: [0.1, 1, 0], length: 0.2, thickness: 0.002, orders: 1, shoots: 5, crooked: 0.15, rise: 0, spread: 0.5, shorter: 0.7 }, random);
      scene.add(twig.finish(), plain('#8a7650'));
      const seed = ball(([a, b, c]) => [a * 0.0055, b * 0.0075, c * 0.0055], 10);
      // Buds below 0.17 are skipped, which keeps them clear of the jar's rim at 0.122.
      for (const { at } of buds) if (at[1] > 0.17) scene.add(seed, plain('#d9c8a2', { variety: 0.2 }), { at: [at[0] + random.spread() * 0.006, at[1], at[2] + random.spread() * 0.006] });
      // Stands between the sun and the shelf, so its panes throw the pattern of light. It takes
      // the sun's direction to be in the right place.
      scene.add(windowWall({ on: [0, 0.18, 0], sun: sun.direction, distance: 1.7, columns: 2, rows: 3, pane: [0.28, 0.2], bar: 0.03 }), plain('#000000')).finish();
      return photograph(frame, {
        scene, brightest: 6, sky: evenSky([[0, hex('#8a7f74')], [1, hex('#cfd6e0')]], 0.5), sun, samples: 40, bounces: 3,
        camera: { from: [0, 0.24, 1.5], to: [0, 0.24, 0], angle: 27, lens: 0.01, focus: 1.42 },
      });
    },
  },
  {
    name: 'snow-lake',
    title: '窗含西岭千秋雪',
    tags: '雪山 旅行 风景 夜色',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const land = upland({ seed: 44, width: 12000, height: 2700, soft: 0.004, steep: 1, lift: (x, z) => 0.9 * smooth(0.4, 0.08, Math.hypot(x - 0.5, z - 0.45)) });
      const peak = summit(land, 12000);
      const view = lookout(land, peak, 5200, 10);
      // The lake lies 60 above the land at the viewpoint, and the camera another 14 above the
      // lake. The snow line and the low mist are measured from this level too.
      const floor = land(view.from[0], view.from[2]) + 60;
      const from: Vector = [view.from[0], floor + 14, view.from[2]];
      const { sky, sun } = daylight({ sunHeight: 4, sunBearing: view.bearing + 130, dust: 0.8 });
      // Finer crags for the mesh alone. Summit and viewpoint are found on the smooth land, so
      // changing the detail doesn't move the camera.
      const rough = (x: number, z: number) => land(x, z) + 26 * (0.5 - ridges(x / 240, z / 240, 6)) + 8 * layers2(x / 20, z / 20, 2);
      const ripples = new Waves({ speed: 2, bearing: 80, width: 14 });
      // Snow needs both a gentle slope and height: the two factors are multiplied, and the second
      // is 0 up to about 250 above the lake and full from 800.
      const scene = new Scene()
        .add(groundMesh(rough, { from, bearing: view.bearing, near: 500, far: 9000, angle: 66 }), blend(plain('#3b3a35'), plain('#eef1f6'), ({ x, y, z, ny }) =>
          smooth(0.6, 0.72, ny + 0.2 * layers3(x / 60, y / 180, z / 60, 5)) * smooth(floor + 250, floor + 800, y + 260 * layers2(x / 400, z / 400, 3))))
        .add(groundMesh(() => floor, { from, bearing: view.bearing, near: 4, far: 9000, angle: 70, columns: 20, rows: 40 }), water('#0d2226', ripples, 0.05))
        .finish();
      // The camera aims halfway up between the lake and the summit, which leaves room for the
      // water below the peak.
      return photograph(frame, {
        scene, sky, sun, samples: 24, bounces: 3,
        camera: { from, to: [peak[0], mix(floor, peak[1], 0.5), peak[2]], angle: 35 },
        air: airs(mist({ thickness: 0.00004, blue: 1 }, sky), mist({ thickness: 0.0012, level: floor + 5, depth: 30, torn: 0.8, size: 500 }, sky)),
      });
    },
  },
];
