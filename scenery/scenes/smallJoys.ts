/** Close-ups: a paper boat, a cup in the rain, a lamp over a book. */
import { mist } from '../light/air';
import { type Spotlight, spots } from '../light/bokeh';
import { hex } from '../light/colours';
import { bumpy, clear, type Material, plain, straighten } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { layers2, noise2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, evenSky } from '../light/sky';
import { add, mix, scale, smooth, towards, unit, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { petal } from '../things/blossoms';
import { blade, petals } from '../things/plants';
import { corner, room, sunlight } from '../things/rooms';
import { steam } from '../things/steam';
import { glaze, linen, paper, plaster, wood } from '../things/stuff';
import { ball, block, sheet, turned, walled } from '../things/vessels';
import { water } from '../things/waves';
import { raindrop } from '../things/windows';

export const smallJoys: Shot[] = [
  {
    name: 'paper-boat',
    title: '纸船',
    tags: '心情 手账 诗词 晚安',
    categories: '雨天 极简 湖海',
    shows: '纸船 水面 涟漪 童年',
    mood: '童真',
    take: (frame) => {
      const still = water('#0c1a20');
      // Shared by the boat and the rings, so the ripples stay centred on the boat when it is
      // moved.
      const at: Vector = [0.1, 0, 0.05];
      const rings: Material = (spot, surface) => {
        still(spot, surface);
        const [x, z] = [spot.x - at[0], spot.z - at[2]];
        // The small addition keeps the divisions below from dividing by 0 right at the centre.
        // Scaling x by 0.8 stretches the rings along x.
        const away = Math.hypot(x * 0.8, z) + 1e-4;
        // The slope of rings about 0.13 apart (2π / 48), fading with distance. Nothing happens
        // within 0.1 of the centre, and full strength is reached at 0.25, so the rings begin
        // around the hull.
        const slope = 0.035 * Math.sin(away * 48) * Math.exp(-away * 1.9) * smooth(0.1, 0.25, away);
        spot.nx += (slope * x) / away + 0.004 * noise2(spot.x * 6, spot.z * 6);
        spot.nz += (slope * z) / away;
        // Has to follow the changes to nx and nz, which leave the normal with a different length.
        straighten(spot);
      };
      const scene = new Scene().add(sheet([-8, 0, -16], [16, 0, 0], [0, 0, 19]), rings);
      const boat = new Mesh();
      // Adds a corner at a fifth of the given size and returns its handle for triangle. Each call
      // makes a new corner, so the two sides of the boat share none, even at bow and stern.
      const point = (x: number, y: number, z: number) => boat.corner([x * 0.2, y * 0.2, z * 0.2]);
      for (const side of [-1, 1]) {
        // The sides of the hull rise towards both ends. The fold behind them is the sail.
        const [bow, stern, keelA, keelB, rim] = [point(-1, 0.62, 0), point(1, 0.62, 0), point(-0.5, -0.04, 0.05 * side), point(0.5, -0.04, 0.05 * side), point(0, 0.3, 0.36 * side)];
        // Three triangles per side meet at the rim point, which side pushes outwards to 0.36 or
        // -0.36. The keel at -0.04 ends up slightly below the water.
        for (const [a, b, c] of [[bow, keelA, rim], [keelA, keelB, rim], [keelB, stern, rim]]) boat.triangle(a, b, c);
        // The sail has two faces held a little apart by side, so they do not lie in the same plane
        // and compete for the same spot.
        boat.triangle(point(-0.46, 0.12, 0.03 * side), point(0.46, 0.12, 0.03 * side), point(0, 0.85, 0.012 * side));
      }
      // Without smoothing each triangle keeps its own flat shading, which is what makes the folds
      // look like paper.
      scene.add(boat.finish({ smooth: false }), plain('#efe9dc', { through: '#b9b2a0' }), { at, turn: 0.45, size: 0.9 }).finish();
      const sky = evenSky([[0, hex('#6f7f92')], [0.3, hex('#a9a7b4')], [0.6, hex('#d9bfb4')], [1, hex('#e9d9cc')]], 1);
      // The boat is about 1.86 from the camera, so focus 1.85 keeps it sharp while the far water
      // blurs.
      return photograph(frame, { scene, sky, sun: { direction: [-0.5, 0.45, 0.5], colour: [2.4, 1.9, 1.4], radius: 0.05 }, samples: 28, bounces: 3, camera: { from: [0, 0.85, 1.7], to: [0, 0.02, 0], angle: 36, lens: 0.012, focus: 1.85 } });
    },
  },
  {
    name: 'rainy-cup',
    title: '雨天适合发呆',
    tags: '心情 美食 晚安 城市',
    categories: '雨天 窗边 茶席',
    shows: '雨 窗 咖啡 杯子 热气',
    mood: '慵懒',
    take: (frame) => {
      const random = new Random(24);
      const tones = ['#ffb46a', '#ffd9a8', '#9fc0e0', '#ff8a5a', '#c9d6e4'].map(hex);
      // The power 1.6 crowds the lights towards the lower end of -6 to 20: a draw of 0.5 gives
      // about 2.6, so half of them lie below that.
      const lights: Spotlight[] = Array.from({ length: 60 }, () => ({ direction: towards(-6 + 26 * random.next() ** 1.6, random.between(-24, 24)), radius: random.between(0.016, 0.034), colour: scale(random.pick(tones), random.between(0.15, 0.6)) }));
      const evening = evenSky([[-1, hex('#33404a')], [0, hex('#62737f')], [0.4, hex('#8496a2')], [1, hex('#a5b4be')]], 0.5);
      const street = spots(evening, lights);
      const scene = new Scene();
      scene.add(sheet([-1, 0, -0.3], [2, 0, 0], [0, 0, 1.3]), wood('#3a2517', '#6f4d33', { plank: 0.2 }));
      for (const x of [-0.36, 0.42]) scene.add(block(0.022, 1, 0.03, 0.003), wood('#241710', '#3e2a1c', { plank: 3 }), { at: [x, 0, -0.3] });
      const drops = Array.from({ length: 10 }, () => raindrop(random));
      // No pane is modelled; the drops at z -0.29 suggest it by themselves, just in front of the
      // window bars. Ten shapes serve all 620, the first 130 large and the rest fine spray.
      for (let i = 0; i < 620; i++) scene.add(random.pick(drops), clear(), { at: [random.between(-0.42, 0.5), random.between(0.02, 0.62), -0.29], size: i < 130 ? random.between(0.002, 0.0055) : random.between(0.0006, 0.0018) });
      const at: Vector = [0.075, 0, 0.02];
      const glazeOf = glaze('#d9d0c0', 0.25);
      // The profile is the outside of the cup, and walled gives it a thickness of 0.003. That
      // leaves about 0.039 inside, so the coffee disc of 0.0388 fits without poking through the
      // wall.
      scene.add(turned(walled([[0.026, 0], [0.036, 0.004], [0.042, 0.03], [0.042, 0.084]], 0.003)), glazeOf, { at });
      const handle = new Mesh();
      // Half a turn in 16 steps, from height 0.072 down to 0.02. Both ends sit at x 0.038, sunk
      // into the cup so that no gap shows, and the middle reaches 0.07. The power 0.7 makes the
      // loop fuller than a plain arc.
      tube(handle, Array.from({ length: 17 }, (_, i): Vector => [0.038 + 0.032 * Math.sin((i / 16) * Math.PI) ** 0.7, 0.046 + 0.026 * Math.cos((i / 16) * Math.PI), 0]), () => 0.005, 16);
      scene.add(handle.finish(), glazeOf, { at, turn: 0.25 }).add(turned([[0, 0.075], [0.0388, 0.075]]), plain('#2a1408', { shine: 0.03, roughness: 0.03 }), { at }).finish();
      // Rays heading towards negative z see the street, all others a steady warm tone for the room
      // behind the camera, written into out. The steam starts at the cup's own x and z, given here
      // as plain numbers, so it has to be moved together with at.
      return photograph(frame, { scene, sky: (dx, dy, dz, out) => { if (dz < 0) return street(dx, dy, dz, out); out[0] = 0.42; out[1] = 0.33; out[2] = 0.25; }, samples: 40, bounces: 6, brightest: 5, camera: { from: [0, 0.19, 0.72], to: [0, 0.17, 0], angle: 34, lens: 0.006, focus: 0.72 }, air: steam([0.075, 0.08, 0.02], 0.17, 0.026, [0.55, 0.56, 0.58], 6) }, 0.9);
    },
  },
  {
    name: 'night-study',
    title: '青灯黄卷',
    tags: '读书 晚安 夜色 诗词',
    categories: '书桌 灯火',
    shows: '台灯 书 夜读 暖光',
    mood: '专注',
    take: (frame) => {
      const scene = new Scene();
      corner(scene, wood('#24160e', '#54392a', { plank: 0.28 }), plaster('#3f4a4a'), 0.55);
      const brass = plain('#a8843c', { metal: true, roughness: 0.3 });
      const at: Vector = [0.15, 0, -0.12];
      scene.add(turned([[0, 0], [0.07, 0.001], [0.072, 0.01], [0.03, 0.02], [0.008, 0.03], [0.007, 0.26]]), brass, { at });
      // Neither end of the profile reaches radius 0, so the shade is open above and below and lets
      // the lamp shine out both ways.
      const shade = turned([[0.045, 0.385], [0.06, 0.37], [0.115, 0.275], [0.118, 0.268]], { sides: 80 });
      scene.add(shade, plain('#2f6a4a', { through: [0.004, 0.009, 0.004], shine: 0.05, roughness: 0.12 }), { at });
      scene.add(ball(undefined, 16), plain('#000000'), { at: add(at, [0, 0.32, 0]), size: 0.001 });
      // Here u runs from the spine to the outer edge and v along the page; side mirrors it. The
      // page rises quickly at the spine, then sags to 60 percent: the top leaf, with lift 0.0146,
      // is at 0.004 + 0.0088 = 0.0128 at its edge.
      const leaf = (side: number, lift: number) => new Mesh().cloth(40, 16, (u, v) => [side * u * 0.13, 0.004 + lift * (1 - Math.exp(-u * 10)) * (1 - 0.4 * u), (v - 0.5) * 0.19]).finish();
      const stand = { at: [-0.06, 0, 0.08] as Vector, turn: 0.22 };
      const printed: Material = (spot, surface) => {
        paper('#e9dfc8', 0.6)(spot, surface);
        // Positions are taken in the page's own coordinates, so the print turns with the book.
        const [line, letter] = [spot.ownZ / 0.0085, spot.ownX / 0.0042];
        const [i, j] = [Math.floor(line), Math.floor(letter)];
        // Leaves bare paper in the margins, between lines and in cells where the noise is low,
        // which look like gaps between words. Ink covers the middle 0.48 of each line: ownZ
        // 0.03825 gives 4.5 and is printed, 0.0425 gives 5 and is blank.
        if (Math.abs(spot.ownZ) > 0.078 || Math.abs(Math.abs(spot.ownX) - 0.067) > 0.05 || Math.abs(line - i - 0.5) > 0.24 || noise2(i * 5.3, j * 3.7) < -0.35) return;
        surface.r *= 0.35;
        surface.g *= 0.35;
        surface.b *= 0.35;
      };
      // Eight leaves per side rise in steps of 0.0018. Only the top one carries print, as the
      // others show little more than their edges.
      for (const side of [-1, 1]) for (let i = 0; i < 8; i++) scene.add(leaf(side, 0.002 + i * 0.0018), i === 7 ? printed : plain('#d8cdb4'), stand);
      scene.finish();
      // The lamp is at 0.315 above the table, between the shade's lower edge at 0.268 and its top
      // at 0.385. It uses at, so it follows the stand.
      return photograph(frame, {
        scene, sky: evenSky([[0, hex('#1a2230')], [1, hex('#2a3850')]], 0.05), samples: 40, bounces: 3, brightest: 2,
        lamps: [{ at: add(at, [0, 0.315, 0]), radius: 0.02, colour: [150, 98, 48] }],
        camera: { from: [0, 0.36, 0.86], to: [0.01, 0.17, 0], angle: 36, lens: 0.007, focus: 0.82 },
      });
    },
    print: { stops: -0.9, balance: 0.3, glow: 0.12 },
  },
  {
    name: 'hydrangea',
    title: '绣球花开',
    tags: '花草 心情 手账 节气',
    categories: '花木 雨天 四季',
    shows: '绣球 蓝色 紫色 夏天 梅雨',
    mood: '温润',
    take: (frame) => {
      const random = new Random(41);
      const scene = new Scene();
      const kinds = [1, 2, 3].map(() => petals({ petals: 4, size: 0.026, open: 1.02, notch: 0, width: 1.15 }, random));
      const tones = [petal('#8fb0ea', '#c9dcf6'), petal('#a59ae4', '#d5d0f4'), petal('#7fc0e6', '#d0ecf6'), petal('#b79ae0', '#e4d4f4')];
      const eye = ball(undefined, 8);
      const leaf = blade({ length: 0.22, width: 0.13, bend: 0.8, belly: 0.4, rows: 14 }).finish();
      const green = bumpy(plain('#3f6a2c', { through: '#6f9635', shine: 0.035, roughness: 0.35, variety: 0.2 }), 0.012, 0.25);
      for (const [x, y, z, size] of [[0.13, -0.06, 0, 0.125], [-0.19, -0.24, -0.12, 0.115], [0.36, 0.1, -0.5, 0.12], [-0.33, 0.06, -0.75, 0.12]]) {
        for (let i = 0; i < 190; i++) {
          // Equal steps in height cover a sphere evenly. They run from almost 1 down to about
          // -0.7, which leaves the underside open where the leaves are.
          const up = 1 - (1.7 * (i + 0.5)) / 190;
          // The golden angle in radians; turning by it each time keeps the florets from lining up
          // in columns.
          const round = i * 2.39996;
          const side = Math.sqrt(1 - up * up);
          // The random push changes the length, so unit restores it before way serves as both
          // position and up direction.
          const way = unit([side * Math.cos(round) + random.spread() * 0.07, up, side * Math.sin(round) + random.spread() * 0.07]);
          const at = add([x, y, z], scale(way, size * random.between(0.92, 1.03)));
          // Noise over position picks the colour, so neighbouring florets share tones in soft
          // patches and x shifts the pattern from head to head. Multiplying by 3.99 instead of 4
          // keeps the index at 3 or less when smooth gives 1.
          scene.add(random.pick(kinds), tones[Math.floor(smooth(-0.7, 0.7, noise2(x * 9 + way[0] * 1.6, way[1] * 1.6 + z)) * 3.99)], { at, up: way, turn: random.next() * 6, size: random.between(0.85, 1.1) });
          scene.add(eye, plain('#e6ecd0'), { at: add(at, scale(way, 0.003)), size: 0.0022 });
        }
        // Seven steps of 0.9 make about one full circle of leaves under the head. The third number
        // falls from 0.1 to -0.2, so later leaves point further down.
        for (let i = 0; i < 7; i++) scene.add(leaf, green, { at: [x, y - size * 0.75, z], up: [Math.cos(i * 0.9 + x * 9), 0.1 - 0.05 * i, Math.sin(i * 0.9 + x * 9)], turn: random.next() * 0.5 });
      }
      for (let i = 0; i < 60; i++) scene.add(leaf, green, { at: [random.between(-0.8, 0.8), random.between(-0.7, -0.2), random.between(-1.3, -0.35)], up: [random.spread(), random.spread() * 0.6, random.spread()], size: random.between(0.9, 1.5) });
      scene.finish();
      const garden = evenSky([[-1, hex('#2b4226')], [0, hex('#6f8a68')], [0.3, hex('#b3c4b4')], [1, hex('#eef3f4')]], 1);
      // The first head's middle is about 1.17 away and its radius is 0.125, so focus 1.06 falls on
      // the florets facing the camera.
      return photograph(frame, { scene, sky: garden, sun: { direction: [-0.3, 0.8, 0.5], colour: [1.5, 1.5, 1.5], radius: 0.2 }, samples: 28, bounces: 3, camera: { from: [0, 0.12, 1.15], to: [0, 0.02, 0], angle: 32, lens: 0.016, focus: 1.06 } });
    },
  },
  {
    name: 'dandelion',
    title: '等风来',
    tags: '花草 心情 诗词 晚安',
    categories: '花木 极简',
    shows: '蒲公英 夕阳 风 种子',
    mood: '期待',
    width: 1080,
    height: 1080,
    take: (frame) => {
      const random = new Random(11);
      const scene = new Scene();
      const seed = new Mesh();
      // One seed is built upright around its own origin, about 1 high, then shrunk and turned for
      // each placement.
      tube(seed, [[0, 0, 0], [0, 0.3, 0], [0, 0.74, 0]], () => 0.006, 4);
      // The seed's body is a spindle: the sine gives a radius of about 0.012 at the lower end,
      // 0.03 in the middle and 0.01 at the top.
      tube(seed, [[0, -0.12, 0], [0, -0.05, 0], [0, 0.02, 0]], (share) => 0.03 * Math.sin(0.4 + share * 2.4), 5);
      for (let i = 0; i < 26; i++) {
        const [round, lean] = [i * 2.4, random.between(0.55, 1.25)];
        const way: Vector = [Math.sin(lean) * Math.cos(round), Math.cos(lean) * 0.75, Math.sin(lean) * Math.sin(round)];
        tube(seed, [[0, 0.73, 0], add([0, 0.73, 0], scale(way, 0.18)), add([0, 0.73, 0], scale(way, 0.33))], () => 0.0042, 3);
      }
      seed.finish({ smooth: false });
      const down = plain('#e9dcc8', { through: '#fbeeda' });
      const at: Vector = [0.02, 0.03, 0];
      for (let i = 0; i < 170; i++) {
        // Runs from almost 1 down to about -0.85, so the bottom stays free for the stalk.
        const up = 1 - (1.86 * (i + 0.5)) / 170;
        const round = i * 2.39996;
        const side = Math.sqrt(1 - up * up);
        const way: Vector = [side * Math.cos(round), up, side * Math.sin(round)];
        // Drops about 60 percent of the seeds on the right, as if the wind had taken them. The
        // random number is drawn only for seeds in that region, so changing its limits also
        // changes the turns of later seeds.
        if (way[0] > 0.45 && way[1] > -0.1 && random.next() < 0.6) continue;
        // Seeds start 0.008 from the middle, just inside the core of 0.0085, so no gap shows at
        // their feet.
        scene.add(seed, down, { at: add(at, scale(way, 0.008)), up: way, size: 0.036, turn: random.next() * 6 });
      }
      // Loose seeds set by hand to the right of the head, on the side that was thinned. A larger
      // lean tips them further over.
      for (const [x, y, z, lean] of [[0.07, 0.06, 0.01, 0.5], [0.095, 0.035, -0.01, 0.9], [0.12, 0.085, 0, 0.7], [0.085, 0.095, 0.015, 0.3]]) scene.add(seed, down, { at: [x, y, z], up: [lean, 1, 0.1], size: 0.034 });
      scene.add(ball(undefined, 14), plain('#7a6a42'), { at, size: 0.0085 });
      const stalk = new Mesh();
      tube(stalk, [[0.0, -0.25, 0], [0.004, -0.1, 0], at], () => 0.0026, 8);
      scene.add(stalk.finish(), plain('#6f7a3c', { through: '#8a8f45' }));
      const straw = blade({ length: 0.2, width: 0.003, bend: 0.6 }).finish();
      for (let i = 0; i < 120; i++) scene.add(straw, plain('#7a7035', { through: '#b39a45' }), { at: [random.between(-0.3, 0.3), -0.24, random.between(-0.6, -0.1)], up: [random.spread() * 0.3, 1, 0], turn: random.next() * 6 });
      scene.finish();
      const { sky, sun } = daylight({ sunHeight: 5, sunBearing: 24, dust: 3, sunRadius: 0.014 });
      return photograph(frame, { scene, sky, sun, samples: 40, bounces: 3, brightest: 10, camera: { from: [0, 0.0, 0.42], to: [0, 0.015, 0], angle: 24, lens: 0.006, focus: 0.41 } }, 0.7);
    },
  },
  {
    name: 'watermelon',
    title: '一夏清凉',
    tags: '美食 节气 心情 手账',
    categories: '茶席 四季',
    shows: '西瓜 夏天 红色 水果',
    mood: '欢快',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const random = new Random(17);
      const scene = new Scene().add(sheet([-1, 0, -1], [2, 0, 0], [0, 0, 2]), linen('#a9c4c4', 0.002));
      const flesh: Material = (spot, surface) => {
        // Distance from the tip of the slice as a share of its radius, so 1 is the rind whatever
        // way the slice is turned.
        const away = Math.hypot(spot.ownX, spot.ownZ) / 0.17;
        const [red, pale, green] = ['#d8362c', '#e9ecc8', '#3f7a35'].map(hex);
        const grain = 1 + 0.12 * layers2(spot.ownX * 130, spot.ownZ * 130, 3);
        // Red gives way to pale between 0.86 and 0.925, pale to green between 0.955 and 0.975. At
        // 0.94 the first is 1 and the second 0, so the colour is pure pale.
        const [one, two] = [smooth(0.86, 0.925, away), smooth(0.955, 0.975, away)];
        surface.r = mix(mix(red[0] * grain, pale[0], one), green[0], two);
        surface.g = mix(mix(red[1] * grain, pale[1], one), green[1], two);
        surface.b = mix(mix(red[2] * grain, pale[2], one), green[2], two);
        surface.shine = 0.035;
        surface.roughness = 0.3;
        spot.nx += 0.12 * noise2(spot.ownX * 400, spot.ownZ * 400);
        straighten(spot);
      };
      // Half is half the opening angle in radians. The slice is assembled from bottom and top,
      // outer rind and two cut sides, with the tip at the origin; flat shading keeps the edges
      // between them sharp.
      const wedge = (half: number) => {
        const mesh = new Mesh();
        for (const y of [0, 0.026]) mesh.cloth(40, 8, (u, v) => { const a = (u - 0.5) * 2 * half; return [Math.sin(a) * 0.17 * v, y, Math.cos(a) * 0.17 * v]; });
        mesh.cloth(40, 1, (u, v) => { const a = (u - 0.5) * 2 * half; return [Math.sin(a) * 0.17, 0.026 * v, Math.cos(a) * 0.17]; });
        for (const a of [-half, half]) mesh.cloth(1, 8, (u, v) => [Math.sin(a) * 0.17 * v, 0.026 * u, Math.cos(a) * 0.17 * v]);
        return mesh.finish({ smooth: false });
      };
      const seed = ball(([x, y, z]) => [x * 0.0026, y * 0.001, z * 0.0044 * (1 - 0.25 * z)], 12);
      for (const [x, z, turn, half] of [[-0.07, -0.07, 0.4, 0.62], [0.16, 0.05, -0.7, 0.62], [0.22, -0.22, 2.4, 0.6]]) {
        scene.add(wedge(half), flesh, { at: [x, 0.002, z], turn });
        for (let i = 0; i < 15; i++) {
          // Staying within 85 percent of the angle keeps seeds off the cut sides. Radii up to
          // 0.128 are at most 0.75 of 0.17, well inside the red.
          const [a, r] = [random.between(-half, half) * 0.85, random.between(0.075, 0.128)];
          const [px, pz] = [Math.sin(a) * r, Math.cos(a) * r];
          // Seeds are placed in the scene, not in the slice, so its turn and shift are repeated
          // here by hand. The top lies at 0.002 + 0.026 = 0.028, and 0.0285 leaves each seed
          // partly sunk. Turning by turn - a points its length along the radius.
          scene.add(seed, plain('#17100c', { shine: 0.05, roughness: 0.2 }), { at: [x + px * Math.cos(turn) - pz * Math.sin(turn), 0.0285, z + px * Math.sin(turn) + pz * Math.cos(turn)], turn: turn + a * -1 });
        }
      }
      const mint = blade({ length: 0.035, width: 0.022, bend: 0.7, belly: 0.45 }).finish();
      for (const [x, z] of [[-0.26, 0.16], [-0.24, 0.17], [-0.25, 0.145], [-0.27, 0.175]]) scene.add(mint, plain('#4f8a3a', { through: '#7fae45' }), { at: [x, 0.006, z], up: [random.spread(), 0.3, random.spread()], turn: random.next() * 6 });
      scene.finish();
      return photograph(frame, { scene, brightest: 6, sky: room('#c9d2d4', 0.9), sun: sunlight(46, -130, 3.4), samples: 26, bounces: 3, camera: { from: [0, 1, 0.2], to: [0, 0, 0], angle: 33 } });
    },
  },
  {
    name: 'tulips',
    title: '春日来信',
    tags: '花草 早安 旅行 心情',
    categories: '田野 花木 四季',
    shows: '郁金香 花田 春天 彩色',
    mood: '欢喜',
    take: (frame) => {
      const random = new Random(26);
      const { sky, sun } = daylight({ sunHeight: 22, sunBearing: 50, dust: 1.8 });
      const scene = new Scene().add(sheet([-60, 0, -140], [120, 0, 0], [0, 0, 146]), plain('#4a4a28'));
      // Each flower has two rings of three petals, the inner one less open. Three variants are
      // made once and shared by the whole field.
      const flowers = [1, 2, 3].map(() => {
        const mesh = new Mesh();
        for (const [open, size] of [[0.26, 0.075], [0.16, 0.074]]) mesh.include(petals({ petals: 3, size, open, notch: -0.14, width: 1.25 }, random), (point) => point);
        return mesh.finish();
      });
      const leaf = blade({ length: 0.34, width: 0.045, bend: 0.5, belly: 0.35 }).finish();
      const green = plain('#5c8a4a', { through: '#8ab055', variety: 0.2 });
      const stalk = new Mesh();
      tube(stalk, [[0, 0, 0], [0.004, 0.2, 0], [0, 0.4, 0]], () => 0.0042, 6);
      stalk.finish();
      const tones = [petal('#f2c530', '#e09a14'), petal('#e9536a', '#c22a4a'), petal('#fbe9e4', '#f0b9b4'), petal('#d8331f', '#a01a14'), petal('#a05ac0', '#6a2f8a')];
      // Rows are 0.115 apart up close and 0.24 beyond z -9, which saves many plants where single
      // ones can hardly be told apart.
      for (let z = 1.1; z > -34; z -= z > -9 ? 0.115 : 0.24) {
        // The rows widen with distance to keep filling the view: about 1 to each side at z 1.1,
        // 5.2 at -9.
        const half = (3.4 - z) * 0.42;
        for (let x = -half; x < half; x += z > -9 ? 0.13 : 0.3) {
          // Colour stripes 1.05 wide, slanted by 0.1 z. The double remainder keeps the index
          // within the five tones even for a negative sum. At x 0, z 0 the share is 38.1, which
          // gives stripe 38 and tone 3.
          const bed = (((Math.floor((x + 0.1 * z + 40) / 1.05) % 5) + 5) % 5);
          const share = (x + 0.1 * z + 40) / 1.05;
          // The last 14 percent of each stripe stays empty, a path of about 0.15. The test comes
          // before the random shift, so a plant may lean slightly over the edge.
          if (share - Math.floor(share) > 0.86) continue;
          const at: Vector = [x + random.spread() * 0.035, 0, z + random.spread() * 0.035];
          const size = random.between(0.92, 1.12);
          // The flower sits at 0.39 times size on a stalk that ends at 0.4, so the two overlap.
          // Beyond z -9 flowers are half as large again, which fills the wider spacing.
          scene.add(stalk, green, { at, size }).add(random.pick(flowers), tones[bed], { at: [at[0], 0.39 * size, at[2]], size: size * (z > -9 ? 1 : 1.5), turn: random.next() * 6, up: [random.spread() * 0.1, 1, random.spread() * 0.1] });
          if (z > -9) scene.add(leaf, green, { at, turn: random.next() * 6 });
        }
      }
      scene.finish();
      return photograph(frame, { scene, sky, sun, samples: 22, bounces: 3, camera: { from: [0, 0.85, 2.6], to: [0, 0.82, 0], angle: 38, lens: 0.014, focus: 2.6 }, air: mist({ thickness: 0.004, far: 600 }, sky, sun) });
    },
  },
];
