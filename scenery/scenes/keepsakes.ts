/** Scenes with palace walls, a window with a view of the sea, and seasonal things. */
import { mist } from '../light/air';
import { hex } from '../light/colours';
import { blend, bumpy, type Material, plain, straighten } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { layers2, layers3, noise2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, evenSky } from '../light/sky';
import { add, mix, smooth, towards, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { paving } from '../things/houses';
import { groundMesh } from '../things/land';
import { blade, grow } from '../things/plants';
import { afternoon, black, corner, room, skylight, sunlight } from '../things/rooms';
import { glaze, linen, paper, plaster, wood } from '../things/stuff';
import { leafy } from '../things/trees';
import { ball, block, sheet, turned, walled } from '../things/vessels';
import { water, Waves } from '../things/waves';
import { windowWall } from '../things/windows';

/** A red wall along x at z = 0 under a coping of glazed tiles. */
function palaceWall(scene: Scene, tall: number, top: Material) {
  // The wall only adds to the scene it is given; the caller still has to call finish. The coping
  // material is passed in so that a caller can lay snow over the glaze.
  const tone = hex('#7e2b20');
  scene.add(sheet([-14, 0, 0], [28, 0, 0], [0, tall, 0]), (spot, surface) => {
    const { ownX: x, ownY: y } = spot;
    // Three effects multiply: broad mottling, dark streaks that run down through the top 2 units,
    // drawn long by squeezing the noise in y, and a damp foot fading out by about 0.9.
    const light = (1 + 0.12 * layers2(x * 0.9, y * 0.6, 5)) * (1 - 0.3 * smooth(0.1, 0.7, layers2(x * 3, y * 0.3, 4)) * smooth(tall - 2, tall, y)) * (1 - 0.35 * smooth(0.9, 0, y + 0.4 * layers2(x, y, 3)));
    surface.r = tone[0] * light;
    // Green and blue change less than red: at a light of 0.7 red falls to 0.7 but these only to
    // 0.91. Stains therefore turn duller and greyer, not just darker.
    surface.g = tone[1] * light * (2 - light);
    surface.b = tone[2] * light * (2 - light);
    // The nudges give the plaster a faint unevenness without extra geometry. They change the
    // length of the normal, so straighten has to come after both.
    spot.nx += 0.03 * layers2(x * 18, y * 18, 3);
    spot.ny += 0.03 * layers2(x * 18 + 9, y * 18, 3);
    straighten(spot);
  });
  // One half-round tile row, 0.2 wide, sloping from tall + 0.75 at the back to tall + 0.2 at the
  // front. It is built once and placed again for every row.
  const line = new Mesh().cloth(10, 16, (u, v) => [-Math.cos(u * Math.PI) * 0.1, tall + 0.75 - 0.55 * v + Math.sin(u * Math.PI) * 0.085, -0.25 + 0.75 * v]).finish({ smooth: false });
  const end = turned([[0, 0.02], [0.06, 0.02], [0.075, 0], [0.1, 0]], { sides: 24 });
  // Rows at every 0.25 from -14 to 13.75 make 112. The step is exact in binary, so the count can't
  // drift. Each round end sits at the lower lip of its row and is turned to face along z.
  for (let x = -14; x < 14; x += 0.25) scene.add(line, top, { at: [x, 0, 0] }).add(end, plain('#c98a1c', { shine: 0.05, roughness: 0.15 }), { at: [x, tall + 0.21, 0.5], up: [0, 0, 1] });
  // The sloping sheet lies just under the tile rows and closes the 0.05 gaps between them; the
  // blocks form the ridge and the green band below the eaves.
  scene.add(sheet([-14, tall + 0.72, -0.25], [28, 0, 0], [0, -0.56, 0.73]), top).add(block(28, 0.3, 0.3, 0.1), top, { at: [0, tall + 0.62, -0.3] }).add(block(28, 0.16, 0.5, 0.02), plain('#3d6a52'), { at: [0, tall - 0.02, 0.05] });
}
const glazed = plain('#c08418', { shine: 0.05, roughness: 0.2 });

export const keepsakes: Shot[] = [
  {
    name: 'palace-wall',
    title: '宫墙柳影',
    tags: '城市 国风 旅行 诗词',
    categories: '街巷 极简',
    shows: '红墙 故宫 琉璃瓦 树影 北京',
    mood: '庄重',
    take: (frame) => {
      const random = new Random(15);
      const { sky, sun } = daylight({ sunHeight: 38, sunBearing: -148, dust: 1 });
      const scene = new Scene();
      palaceWall(scene, 4.4, glazed);
      scene.add(sheet([-14, 0, 0], [28, 0, 0], [0, 0, 16]), paving(0.4));
      const tree = leafy(random, { leaves: 2, size: 0.03, spread: 0.85 });
      scene.add(tree, plain('#20180f'), { at: [-3.3, 0, 3.6], size: 7.5 }).finish();
      return photograph(frame, { scene, sky, sun, samples: 24, bounces: 3, camera: { from: [0, 1.7, 9.5], to: [0, 1.7, 0], angle: 34, shift: 0.2 } });
    },
    print: { stops: -0.4 },
  },
  {
    name: 'palace-snow',
    title: '红墙映雪',
    tags: '雪山 节气 国风 城市',
    categories: '雪景 街巷',
    shows: '红墙 故宫 雪 琉璃瓦 冬天',
    mood: '静美',
    take: (frame) => {
      const random = new Random(71);
      const sky = evenSky([[0, hex('#dfe3e6')], [0.5, hex('#cdd5dc')], [1, hex('#b9c4ce')]], 1);
      const white = plain('#f2f4f8');
      const scene = new Scene();
      // On the tile rows, snow covers the upper part and gives way to bare glaze between 0.3 and
      // 0.42 along their slope, so the lower lip at 0.5 stays yellow.
      palaceWall(scene, 3.6, blend(glazed, white, ({ ownX, ownZ }) => smooth(0.42, 0.3, ownZ + 0.1 * noise2(ownX * 3, 2))));
      // Besides gentle waves, snow heaps against the wall: v = 0 adds 0.22, and by v = 0.05, which
      // is 0.8 from the wall, nothing is added.
      scene.add(sheet([-14, 0, 0], [28, 0, 0], [0, 0, 16], 200, 200, (u, v) => 0.09 * layers2(u * 30, v * 18, 3) + 0.22 * smooth(0.05, 0, v)), bumpy(white, 0.1, 0.08));
      const tree = new Mesh();
      // The trunk starts at -0.1, a little below the ground, so that no gap opens under it where
      // the snow dips.
      grow(tree, { from: [1.75, -0.1, 1.7], along: [-0.25, 1, 0], length: 1.9, thickness: 0.09, orders: 4, shoots: 4, crooked: 0.3, rise: 0.3, spread: 0.8, shorter: 0.68 }, random);
      // Snow settles where the bark faces upwards, with ny above about 0.35 to 0.6; the noise
      // breaks up the edge.
      scene.add(tree.finish(), blend(plain('#241c18'), white, ({ ny, x, y, z }) => smooth(0.35, 0.6, ny + 0.25 * layers3(x * 12, y * 12, z * 12, 2))));
      const flake = ball(undefined, 4);
      for (let i = 0; i < 900; i++) {
        const z = random.between(0.6, 7.4);
        // The spread grows with distance from the camera, as the view does: about 4.45 to each
        // side at z = 0.6 but 1.05 at z = 7.4. Flakes therefore fill the picture evenly, and none
        // comes nearer than 1.6 in depth.
        scene.add(flake, white, { at: [random.between(-0.5, 0.5) * (9.5 - z), 1.6 + random.between(-0.5, 0.75) * (9.5 - z), z], size: random.between(0.006, 0.014) });
      }
      scene.finish();
      // Focus at 8 falls about 1 in front of the wall, near the tree, so the closest flakes blur.
      return photograph(frame, { scene, sky, samples: 26, bounces: 3, camera: { from: [0, 1.7, 9], to: [0, 1.7, 0], angle: 34, shift: 0.13, lens: 0.015, focus: 8 }, air: mist({ thickness: 0.008, far: 100 }, sky) });
    },
    print: { stops: 0.6 },
  },
  {
    name: 'red-umbrella',
    title: '撑伞的人',
    tags: '心情 城市 诗词',
    categories: '雨天 极简 街巷',
    shows: '红伞 雨天 俯拍 石板',
    mood: '独行',
    width: 1080,
    height: 1080,
    take: (frame) => {
      const random = new Random(10);
      const scene = new Scene().add(sheet([-6, 0, -6], [12, 0, 0], [0, 0, 12]), paving(0.42, { wet: 1, colour: '#6b7074' }));
      const canopy = new Mesh().cloth(96, 14, (u, v) => {
        const round = u * 6.28318;
        // Zero at the eight ribs and 1 midway between them. With 96 columns each panel gets 12, so
        // every rib lands exactly on a column.
        const rib = Math.abs(Math.sin(round * 4));
        // The cloth is cut in between the ribs, more so towards the rim: there it reaches 0.56 at
        // a rib but about 0.51 in mid-panel.
        const reach = 0.56 * v * (1 - 0.09 * rib * v);
        return [Math.cos(round) * reach, 1.95 - 0.26 * v ** 2 - 0.02 * rib * v, Math.sin(round) * reach];
      }).finish({ smooth: false });
      // 25.1327 is 8π, so the sine vanishes at every eighth of u, the same places as the ribs in
      // the shape. The two must change together or the dark seams leave the folds.
      scene.add(canopy, (spot, surface) => plain(Math.abs(Math.sin(spot.u * 25.1327)) < 0.035 ? '#7a1712' : '#c22a1c', { shine: 0.035, roughness: 0.3 })(spot, surface), { at: [0.75, 0, 0.6] });
      scene.add(ball(undefined, 10), plain('#2a1a14'), { at: [0.75, 1.97, 0.6], size: 0.02 });
      for (const [x, z, turn] of [[0.68, 0.12, 0.1], [0.86, 0.42, 0.05]]) scene.add(block(0.1, 0.09, 0.27, 0.04), plain('#1c1a1a', { shine: 0.04 }), { at: [x, 0, z], turn });
      const streaks = new Mesh();
      for (let i = 0; i < 330; i++) {
        const [x, y, z] = [random.between(-1.7, 1.7), random.between(0.2, 3.2), random.between(-1.7, 1.7)];
        // All the streaks go into one mesh that is finished once after the loop. Three sides are
        // enough for threads this thin.
        tube(streaks, [[x, y, z], [x + 0.01, y + random.between(0.15, 0.4), z]], () => 0.0016, 3);
      }
      scene.add(streaks.finish({ smooth: false }), plain('#dfe6ea')).finish();
      return photograph(frame, { scene, sky: evenSky([[0, hex('#8d9aa3')], [1, hex('#cfd8de')]], 1), samples: 28, bounces: 3, camera: { from: [0, 6.5, 0.6], to: [0, 0, 0], angle: 32 } });
    },
    print: { stops: -0.2 },
  },
  {
    name: 'blue-ice',
    title: '蓝冰',
    tags: '雪山 旅行 节气',
    categories: '雪景 纹理',
    shows: '冰 蓝冰 裂纹 湖 冬天',
    mood: '凛冽',
    take: (frame) => {
      const ice: Material = (spot, surface) => {
        const { x, z } = spot;
        let crack = 0;
        // Each row gives a crack scale as noise frequency, line width and strength, from large
        // bold cracks to small faint ones.
        for (const [size, wide, share] of [[0.34, 0.012, 1], [0.9, 0.018, 0.7], [2.3, 0.03, 0.35]]) {
          const bend = 0.3 * noise2(x * size * 2 + 4, z * size * 2);
          // Noise crosses zero along winding curves, so a small absolute value marks a thin line.
          // The bend added to x keeps the lines from looking regular.
          const line = Math.abs(noise2(x * size + bend, z * size * 0.8 + size));
          // A sharp line plus a halo seven times wider at 0.3 strength, so the boldest crack peaks
          // at 1.3. Taking the maximum stops crossing cracks from adding up.
          crack = Math.max(crack, share * (smooth(wide, 0, line) + 0.3 * smooth(wide * 7, 0, line)));
        }
        const deep = 0.5 + 0.5 * layers2(x * 0.3, z * 0.3, 4);
        const snow = smooth(0.22, 0.34, layers2(x * 0.4 + 7, z * 0.7, 5));
        // Cracks are added to the ice colour first and snow is mixed over the result, so full snow
        // hides them. The same share also takes away the shine and roughens the normal.
        surface.r = mix(mix(0.015, 0.05, deep) + 0.5 * crack, 0.86, snow);
        surface.g = mix(mix(0.13, 0.27, deep) + 0.42 * crack, 0.89, snow);
        surface.b = mix(mix(0.24, 0.4, deep) + 0.34 * crack, 0.93, snow);
        surface.shine = 0.03 * (1 - snow);
        surface.roughness = 0.09;
        spot.nx += 0.02 * layers2(x * 2, z * 2, 2) + 0.12 * snow * noise2(x * 12, z * 12);
        straighten(spot);
      };
      const { sky, sun } = daylight({ sunHeight: 7, sunBearing: -50, dust: 1 });
      const from: Vector = [0, 1.7, 0];
      // Until z = -1500 the hills stay at -30, under the ice, so the front edge of their mesh
      // can't be seen.
      const hills = (x: number, z: number) => -30 + 420 * smooth(-1500, -4200, z) * (0.5 + 0.9 * layers2(x / 700 + 3, z / 900, 6));
      // The ice is flat and needs only a coarse mesh; all its detail comes from the material.
      const scene = new Scene().add(groundMesh(() => 0, { from, near: 0.6, far: 4000, angle: 84, columns: 20, rows: 50 }), ice).add(groundMesh(hills, { from, near: 1300, far: 5500, angle: 76, columns: 600, rows: 150 }), plain('#d3dae4')).finish();
      return photograph(frame, { scene, sky, sun, samples: 24, bounces: 2, camera: { from, to: [0, 1.35, -3], angle: 52 }, air: mist({ thickness: 0.00012, blue: 0.6 }, sky, sun) });
    },
  },
  {
    name: 'sea-window',
    title: '面朝大海',
    tags: '海边 旅行 心情 早安',
    categories: '窗边 湖海 极简',
    shows: '窗 大海 白墙 蓝色 海景',
    mood: '向往',
    take: (frame) => {
      const { sky, sun } = daylight({ sunHeight: 36, sunBearing: -60, dust: 0.9 });
      // This long swell moves the sea mesh itself, while the shorter waves belong to the water
      // material and need no finer mesh.
      const swell = new Waves({ speed: 3.4, bearing: 200, width: 70, seed: 9 });
      const from: Vector = [0, 12, 0];
      const scene = new Scene().add(groundMesh((x, z) => swell.at(x, z), { from, near: 12, far: 8000, angle: 66, columns: 300, rows: 600 }), water('#0c5166', new Waves({ speed: 3, bearing: 160, width: 7 }), 0.4));
      const white = plaster('#eae6de', 0.5);
      // The edges of the opening. The wall pieces, jambs, bars, sill, vase and twig are all placed
      // from these, so moving the window means changing only this line.
      const [left, right, low, high] = [-0.62, 0.62, 11.55, 13.1];
      // Four pieces leave the opening free: left, right, below and above. The left one starts at
      // -3.5 and is 2.88 wide, ending at -0.62; the one below rises 2.55 from the floor at 9 to
      // 11.55.
      for (const [x, y, wide, tall] of [[-3.5, 9, 3.5 + left, 7], [right, 9, 3.5, 7], [left, 9, right - left, low - 9], [left, high, right - left, 3]]) {
        scene.add(sheet([x, y, -2.6], [wide, 0, 0], [0, tall, 0]), white);
      }
      const jamb = plain('#efece4');
      scene.add(block(0.02, high - low, 0.32, 0.002), jamb, { at: [left, low, -2.76] }).add(block(0.02, high - low, 0.32, 0.002), jamb, { at: [right, low, -2.76] });
      const sill = wood('#8a6a4a', '#b9946c', { plank: 3 });
      // The sill's top comes to low - 0.03 + 0.04, or low + 0.01, which is the height the vase
      // stands on.
      scene.add(block(1.36, 0.04, 0.42, 0.006), sill, { at: [0, low - 0.03, -2.66] }).add(block(1.3, 0.02, 0.32, 0.002), jamb, { at: [0, high, -2.76] });
      for (const x of [left + 0.02, 0, right - 0.02]) scene.add(block(0.035, high - low, 0.035, 0.003), sill, { at: [x, low, -2.85] });
      scene.add(turned(walled([[0.035, 0], [0.05, 0.03], [0.045, 0.1], [0.02, 0.14], [0.026, 0.155]], 0.003)), glaze('#3f6f8a', 0.15), { at: [0.36, low + 0.01, -2.6] });
      const random = new Random(8);
      const twig = new Mesh();
      // The twig starts inside the vase, above its foot and below its 0.155 rim, so it comes out
      // through the neck. The ends that grow returns carry the leaves.
      const buds = grow(twig, { from: [0.36, low + 0.1, -2.6], along: [0.1, 1, 0], length: 0.26, thickness: 0.003, orders: 1, shoots: 5, crooked: 0.15, rise: 0.1, spread: 0.6, shorter: 0.7 }, random);
      scene.add(twig.finish(), plain('#6a6a45'));
      const leaf = blade({ length: 0.05, width: 0.016, bend: 0.4 }).finish();
      // Each leaf follows its shoot's direction with some random sideways lean, so that they don't
      // all point alike.
      for (const { at, along } of buds) scene.add(leaf, plain('#6f8a5a', { through: '#8aa05a', variety: 0.2 }), { at, up: add(along, [random.spread(), 0, random.spread()]) });
      // The wall behind the camera is never in view; together with the floor it throws window
      // light back into the room.
      scene.add(sheet([-4, 9, 2.5], [8, 0, 0], [0, 8, 0]), white).add(sheet([-4, 9, -2.6], [8, 0, 0], [0, 0, 5.2]), plain('#c9b292')).finish();
      return photograph(frame, { scene, sky, sun, samples: 36, bounces: 4, brightest: 8, camera: { from: [0, 12.3, 0.9], to: [0, 12.25, -2.6], angle: 42 } });
    },
    print: { stops: 0.2 },
  },
  {
    name: 'mooncakes',
    title: '月满中秋',
    tags: '美食 节气 诗词',
    categories: '茶席 四季',
    shows: '月饼 中秋 桂花 茶',
    mood: '团圆',
    width: 1080,
    height: 1080,
    take: (frame) => {
      const random = new Random(14);
      const scene = new Scene();
      corner(scene, linen('#39464f', 0.0016), plaster('#4a5258'), 0.9);
      // The many sides are needed by the scallops cut next: 18 lobes share 240 sides, about 13
      // each.
      const cake = turned([[0, 0], [0.032, 0], [0.035, 0.004], [0.035, 0.019], [0.033, 0.023], [0.029, 0.0245], [0, 0.0245]], { sides: 240, rows: 80 });
      const fluted = new Mesh().include(cake, ([x, y, z]) => {
        // The absolute sine of nine times the angle makes 18 lobes, up to 3.5% beyond the plain
        // radius. The power of 0.6 rounds them out and leaves narrow grooves between.
        const scallop = 1 + 0.035 * Math.abs(Math.sin(Math.atan2(z, x) * 9)) ** 0.6;
        return [x * scallop, y, z * scallop];
      }).finish();
      const crust: Material = (spot, surface) => {
        const { ownX: x, ownY: y, ownZ: z } = spot;
        // Polar position on the cake, with 1 as the unfluted edge.
        const [away, round] = [Math.hypot(x, z) / 0.035, Math.atan2(z, x)];
        // Only the top, above 0.022, carries a pattern: rings, and an eight-fold figure between
        // about a quarter and four fifths of the radius. The side gets 0 and keeps just the
        // mottling.
        const relief = y > 0.022 ? Math.sin(away * 21) * 0.4 + Math.cos(round * 8) * smooth(0.25, 0.4, away) * smooth(0.8, 0.65, away) : 0;
        const brown = smooth(-0.3, 1, relief + 0.4 * layers3(x * 60, y * 60, z * 60, 3));
        const [one, other] = [hex('#c9863c'), hex('#7d3f14')];
        // Despite its name, a high brown picks the lighter colour: 1 gives the golden first one
        // and 0 the dark second one.
        surface.r = mix(one[0], other[0], 1 - brown);
        surface.g = mix(one[1], other[1], 1 - brown);
        surface.b = mix(one[2], other[2], 1 - brown);
        surface.shine = 0.035;
        surface.roughness = 0.32;
        // Only the rings tilt the normal, along the line out from the centre, by the cosine that
        // is the slope of their sine. The eight-fold figure shows in colour alone.
        if (y > 0.022) {
          spot.nx += 0.35 * Math.cos(away * 21) * Math.cos(round);
          spot.nz += 0.35 * Math.cos(away * 21) * Math.sin(round);
          straighten(spot);
        }
      };
      scene.add(turned(walled([[0.05, 0], [0.056, 0.005], [0.1, 0.012], [0.118, 0.02]], 0.003)), glaze('#dfe3dc', 0.12), { at: [0.03, 0, -0.02] });
      // The constant assertion keeps each position a fixed triple instead of a plain list of
      // numbers, which is what a vector needs.
      for (const at of [[-0.015, 0.008, -0.015], [0.066, 0.008, -0.05], [0.06, 0.008, 0.03]] as const) scene.add(fluted, crust, { at, turn: random.next() * 6 });
      // The fourth cake rests on the others: their base of 0.008 plus a height of 0.0245 makes
      // 0.0325. Its slightly tilted axis keeps it from looking stacked by machine.
      scene.add(fluted, crust, { at: [0.032, 0.0325, -0.014], turn: 0.4, up: [0.05, 1, 0.06] });
      const cup = turned(walled([[0.018, 0], [0.02, 0.006], [0.03, 0.018], [0.036, 0.04]], 0.002));
      scene.add(cup, glaze('#dfe3dc', 0.12), { at: [-0.16, 0, -0.07] }).add(turned([[0, 0.032], [0.0325, 0.032]]), plain('#a85a16', { shine: 0.03, roughness: 0.03 }), { at: [-0.16, 0, -0.07] });
      const flower = ball(undefined, 8);
      for (let i = 0; i < 46; i++) scene.add(flower, plain('#e8b23a', { variety: 0.2 }), { at: [-0.11 + random.spread() * 0.07, 0.002, 0.1 + random.spread() * 0.035], size: random.between(0.0014, 0.0027) });
      scene.finish();
      // The camera is about 0.67 from the point it looks at, so a focus of 0.65 lies just in front
      // of it. Moving the camera means setting the focus again.
      return photograph(frame, { scene, brightest: 6, sky: room('#7a828a', 0.5), sun: sunlight(34, -112, 3.6), samples: 30, bounces: 3, camera: { from: [0, 0.27, 0.62], to: [-0.01, 0.05, -0.01], angle: 29, lens: 0.008, focus: 0.65 } });
    },
  },
  {
    name: 'fan',
    title: '轻罗小扇',
    tags: '国风 书法 老物件 诗词',
    categories: '书桌 极简',
    shows: '折扇 扇子 宣纸 木桌',
    mood: '风雅',
    width: 1440,
    height: 1080,
    take: (frame) => {
      const random = new Random(19);
      const scene = new Scene().add(sheet([-1, 0, -1], [2, 0, 0], [0, 0, 2]), wood('#2a1a12', '#583c28', { plank: 0.22 }));
      const folds = 22;
      // Turns 0 to 1 across the fan into -1.25 to 1.25 radians, an opening of about 143 degrees.
      // Leaf and ribs both use it, so they open together.
      const angle = (u: number) => (u - 0.5) * 2.5;
      // Two columns per fold, so that each column is one crease; the count has to stay tied to the
      // rounding in the lift. Unsmoothed normals keep the creases sharp.
      const leaf = new Mesh().cloth(folds * 2, 6, (u, v) => {
        const reach = 0.17 + 0.2 * v;
        // Odd columns are raised and even ones lie at 0.003. Pleats deepen outwards, from a crest
        // at 0.0085 by the inner edge to 0.014 at the rim. Rounding matters because u × 44 can
        // land just under a whole number.
        const lift = 0.003 + (Math.round(u * folds * 2) % 2) * 0.011 * (0.5 + 0.5 * v);
        return [Math.sin(angle(u)) * reach, lift, -Math.cos(angle(u)) * reach];
      }).finish({ smooth: false });
      // Leaf, ribs and tassel share this placement, so they stay joined at the pivot when the fan
      // is moved or turned.
      const stand = { at: [0.02, 0.002, 0.2] as Vector, turn: -0.12 };
      scene.add(leaf, (spot, surface) => {
        // The paper has to be laid first, as the ink only multiplies the colour already there.
        paper('#ece3cc', 1)(spot, surface);
        // A distant shore, painted in pale ink.
        const [x, y] = [spot.u * 3, spot.v];
        const crest = 0.36 + 0.3 * layers2(x * 1.2 + 2, 0.5, 4) * smooth(0, 0.6, x);
        // Ink is darkest at the crest line and thins to nothing at 0.2, like a wash drawn
        // downwards. At its full 0.5, red drops to 0.5, green to 0.535 and blue to 0.57, which
        // leaves a cool grey.
        const ink = y < crest && y > 0.2 ? 0.5 * smooth(0.2, crest, y) : 0;
        surface.r *= 1 - ink;
        surface.g *= 1 - ink * 0.93;
        surface.b *= 1 - ink * 0.86;
      }, stand);
      const ribs = new Mesh();
      // There are 23 ribs, one at each end of every fold. Rib i meets column 2i, always a low
      // crease, and runs to 0.19, which is 0.02 beyond the leaf's inner edge.
      for (let i = 0; i <= folds; i++) {
        const a = angle(i / folds);
        tube(ribs, [[0, 0.004, 0], [Math.sin(a) * 0.1, 0.005, -Math.cos(a) * 0.1], [Math.sin(a) * 0.19, 0.006, -Math.cos(a) * 0.19]], () => 0.0034, 5);
      }
      // The two outer sticks are thicker and run to 0.372, just past the leaf's rim at 0.37.
      for (const a of [angle(0), angle(1)]) tube(ribs, [[0, 0.008, 0], [Math.sin(a) * 0.2, 0.01, -Math.cos(a) * 0.2], [Math.sin(a) * 0.372, 0.011, -Math.cos(a) * 0.372]], () => 0.006, 7);
      scene.add(ribs.finish(), plain('#6b3d1e', { shine: 0.04, roughness: 0.3 }), stand);
      const tassel = new Mesh();
      for (let i = 0; i < 50; i++) tube(tassel, [[0, 0.004, 0.01], [0.02 + random.spread() * 0.003, 0.004, 0.05], [0.05 + random.spread() * 0.012, 0.003, 0.1 + random.spread() * 0.012]], () => 0.0006, 4);
      scene.add(tassel.finish(), plain('#a82a1e'), stand);
      // The pane shadows depend on the sun's direction, so the wall must be given the same
      // afternoon sun as the photograph.
      scene.add(windowWall({ on: [0, 0, 0], sun: afternoon.direction, distance: 1.6, columns: 3, rows: 3, pane: [0.24, 0.24], bar: 0.03 }), black).finish();
      return photograph(frame, { scene, brightest: 6, sky: skylight, sun: afternoon, samples: 28, bounces: 3, camera: { from: [0, 1, 0.12], to: [0, 0, 0.03], angle: 36 } });
    },
    print: { stops: -0.2 },
  },
  {
    name: 'leaf-veins',
    title: '叶脉',
    tags: '花草 节气 心情 早安',
    categories: '纹理 花木',
    shows: '叶子 叶脉 绿色 微距',
    mood: '鲜活',
    take: (frame) => {
      // The strongest of three vein sizes at a point, from 0 to 1. Relief and colour both ask this
      // function, so the grooves and the pale lines coincide.
      const vein = (x: number, z: number) => {
        const side = Math.abs(x + 0.02 * Math.sin(z * 5));
        // Whole numbers are side veins, 0.13 apart. Adding the distance from the midrib slants
        // them alike on both halves: 0.1 to the side at z = 0.045 gives 0.13 / 0.13 = 1, exactly
        // on a vein.
        const ribs = (z + side * 0.85) / 0.13;
        const fine = Math.abs(noise2(x * 34, z * 34));
        return Math.max(smooth(0.013, 0.004, side), 0.8 * smooth(0.055, 0.0, Math.abs(ribs - Math.round(ribs)) * (1 + side)), 0.28 * smooth(0.09, 0, fine));
      };
      const scene = new Scene().add(sheet([-0.6, 0, -0.7], [1.2, 0, 0], [0, 0, 1.4], 500, 580, (u, v) => {
        // Repeats the sheet's corner and size to turn u and v into positions; if the sheet
        // changes, these numbers must follow or the relief shifts away from the colour.
        const [x, z] = [u * 1.2 - 0.6, v * 1.4 - 0.7];
        // The halves rise gently from the middle, veins sink by up to 0.006, and the sine swells
        // the blade once per side-vein spacing.
        return 0.03 * Math.abs(x) - 0.006 * vein(x, z) + 0.01 * Math.sin(((z + Math.abs(x) * 0.85) / 0.13) * 6.283);
      }), (spot, surface) => {
        const line = vein(spot.ownX, spot.ownZ);
        const tone = 1 + 0.2 * layers2(spot.ownX * 4, spot.ownZ * 4, 4);
        surface.r = (0.07 + 0.16 * line) * tone;
        surface.g = (0.21 + 0.2 * line) * tone;
        surface.b = (0.04 + 0.05 * line) * tone;
        surface.shine = 0.035;
        surface.roughness = 0.33;
      });
      scene.finish();
      return photograph(frame, { scene, sky: evenSky([[0, hex('#aebbc0')], [1, hex('#f2f6f8')]], 1), sun: { direction: towards(48, -60), colour: [2, 1.9, 1.6], radius: 0.05 }, samples: 22, bounces: 2, camera: { from: [0, 1, 0.25], to: [0, 0, 0], angle: 40, lens: 0.008, focus: 1.02 } });
    },
    print: { stops: -0.2 },
  },
];
