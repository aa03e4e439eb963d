/*
 * Builds four plant scenes, with maple leaves on water, lotus, maple twigs against the light and
 * willow switches, and hands each to photograph. The helpers at the top make shapes and materials;
 * each take adds them to a Scene, calls finish on it and then photographs it with its sky, camera
 * and sometimes sun or air. A take makes one Random with a fixed number and passes it through its
 * helpers, so an extra draw anywhere shifts whatever is drawn after it. Meshes are few and reused:
 * variety comes from the size, turn and tilt given to scene.add, and in some materials from
 * spot.thing.
 */
import { mist } from '../light/air';
import { hex } from '../light/colours';
import { bumpy, type Material, plain, straighten } from '../light/materials';
import { Mesh, tube } from '../light/mesh';
import { layers2, noise2 } from '../light/noise';
import { Random } from '../light/random';
import { Scene } from '../light/scene';
import { daylight, evenSky } from '../light/sky';
import { add, mix, smooth, towards, type Vector } from '../light/vectors';
import { photograph, type Shot } from '../shot';
import { petal } from '../things/blossoms';
import { groundMesh } from '../things/land';
import { disc, grow, petals, stamens } from '../things/plants';
import { Waves, water } from '../things/waves';

/** Five lobes with teeth, as a maple has them. */
function mapleOutline(round: number): number {
  // The stalk enters at the back.
  const angle = Math.atan2(Math.sin(round), Math.cos(round));
  // Each entry is the angle of a lobe, its length and its half-width before the factor 1.7 below.
  // The middle lobe therefore reaches 1 + 0.12 = 1.12 and ends 0.34 radians to either side.
  // Negative angles work because atan2 has folded the turn into -pi to pi: a round of 5.43 arrives
  // as -0.85.
  const lobes: [number, number, number][] = [[0, 1, 0.2], [0.85, 0.9, 0.19], [-0.85, 0.9, 0.19], [1.75, 0.68, 0.18], [-1.75, 0.68, 0.18], [2.55, 0.42, 0.16], [-2.55, 0.42, 0.16]];
  // The floor between lobes. Outside its width a lobe gives only 0.12, so 0.22 wins there, as it
  // does around pi, behind the last pair of lobes.
  let reach = 0.22;
  for (const [at, long, wide] of lobes) {
    const off = Math.abs(angle - at);
    reach = Math.max(reach, long * Math.max(0, 1 - (off / wide / 1.7) ** 0.85) + 0.12);
  }
  // The 46 teeth are a whole number per turn, so the edge closes without a step where the angle
  // jumps from pi to -pi.
  return reach * (1 + 0.035 * Math.sin(angle * 46));
}

const mapleLeaf = (random: Random) => {
  // The three draws are the strength of the warp, its direction and the depth of the folds; they
  // are taken once per leaf, not per point.
  const [a, b, c] = [random.between(0.05, 0.2), random.next() * 6, random.between(0.03, 0.1)];
  // Height is a saddle that grows with the square of the share plus five folds that grow evenly.
  // Both are zero in the middle, and their 2 and 5 waves are whole numbers, so the surface meets
  // itself after a full turn.
  return disc(mapleOutline, (share, round) => a * share * share * Math.sin(round * 2 + b) + c * share * Math.cos(round * 5), 260, 8).finish();
};

/** Veins run from the middle outwards. */
function autumn(colour: string, through: string): Material {
  // The first colour goes to the lit surface, the second to the light coming through the leaf.
  const [a, b] = [hex(colour), hex(through)];
  return (spot, surface) => {
    const round = spot.u * 2 * Math.PI;
    // The sine is zero at 0, 0.87, 1.75 and 2.62, close to the lobes of mapleOutline at 0, 0.85,
    // 1.75 and 2.55. Multiplying by v narrows the band in angle as v grows, which keeps a vein
    // from widening like a wedge.
    const vein = smooth(0.05, 0.0, Math.abs(Math.sin(round * 3.6)) * spot.v) * 0.35;
    // Adding spot.thing to the noise position gives leaves that share one mesh different blots.
    const blot = 1 + 0.45 * noise2(spot.ownX * 3 + spot.thing * 7.3, spot.ownZ * 3);
    // The last factor runs from 0.75 to 1.25 and depends only on spot.thing, so it brightens or
    // darkens a leaf as a whole.
    const light = (blot - vein) * (0.75 + 0.5 * Math.abs(Math.sin(spot.thing * 12.9898)));
    surface.r = a[0] * light;
    // Green alone gets a second factor, from 0.7 to 1.3, which moves the hue of a leaf between
    // redder and yellower. The light coming through keeps its proportions.
    surface.g = a[1] * light * (0.7 + 0.6 * Math.abs(Math.sin(spot.thing * 4.1)));
    surface.b = a[2] * light;
    surface.throughR = b[0] * light;
    surface.throughG = b[1] * light;
    surface.throughB = b[2] * light;
    surface.shine = 0.035;
    surface.roughness = 0.4;
  };
}

const lotusLeaf = (random: Random) => {
  const [a, b] = [random.next() * 6, random.between(0.1, 0.22)];
  // The bell curve cuts a slit at pi: the edge falls to about 0.1 there and is nearly back at 0.07
  // radians to either side. Unlike mapleOutline this doesn't fold the angle, so it relies on a
  // round between 0 and 2 pi. The same phase a drives the wavy edge and the wavy height.
  return disc((round) => 1 - 0.9 * Math.exp(-(((round - Math.PI) / 0.035) ** 2)) + 0.03 * Math.sin(round * 7 + a), (share, round) =>
    b * share * share + 0.06 * share ** 3 * Math.sin(round * 5 + a) + 0.04 * share * share * Math.sin(round * 11 + a), 160, 14).finish();
};

const lotusGreen: Material = (spot, surface) => {
  // Eleven ribs for u from 0 to 1. The 0.3 keeps them apart at v = 0, where the product still
  // climbs to 0.3, well past the limit of 0.09; without it the middle would be one solid rib.
  const rib = smooth(0.09, 0, Math.abs(Math.sin(spot.u * Math.PI * 11)) * (0.3 + spot.v));
  const light = 0.8 + 0.35 * rib + 0.2 * noise2(spot.ownX * 4, spot.ownZ * 4);
  surface.r = 0.075 * light;
  surface.g = 0.17 * light;
  surface.b = 0.07 * light;
  surface.throughR = 0.1 * light;
  surface.throughG = 0.22 * light;
  surface.throughB = 0.03;
  surface.shine = 0.03;
  surface.roughness = 0.5;
  // The ribs also push the normal sideways, so they catch the light as well as being paler. This
  // has to come before straighten, which then works on the changed normal.
  spot.nx += rib * 0.1;
  straighten(spot);
};

/** A lotus: rings of pointed petals round a yellow heart. */
function lotus(scene: Scene, at: Vector, size: number, open: number, random: Random) {
  const pink = petal('#f2a3b8', '#fff3ef');
  // From the outer ring to the inner one, with the number of petals, the share of the opening and
  // the share of the size. With open 0.78 and size 0.17 the inmost ring gets an opening of 0.23
  // and a size of 0.12, so the heart stays more closed than the rim.
  for (const [count, share, big] of [[7, 1, 1], [7, 0.78, 0.95], [6, 0.52, 0.85], [5, 0.3, 0.72]]) {
    scene.add(petals({ petals: count, size: size * big, open: open * share, notch: -0.12, width: 0.62 }, random), pink, { at, turn: random.next() * 6 });
  }
  scene.add(stamens(size * 0.55, 60, random), plain('#e8bb3c'), { at });
  const stalk = new Mesh();
  // The stalk starts half a unit below the water, so no lower end shows, bends by 0.02 halfway and
  // ends exactly at the point where the petals are placed.
  tube(stalk, [[at[0], -0.5, at[2]], [at[0] + 0.02, at[1] * 0.5, at[2]], at], () => 0.008, 8);
  scene.add(stalk.finish(), plain('#55722f'));
}

export const ponds: Shot[] = [
  {
    name: 'maple-water',
    title: '一叶知秋',
    tags: '节气 花草 心情 诗词',
    take: (frame) => {
      const random = new Random(11);
      const ripples = new Waves({ speed: 2, bearing: 80, width: 6 });
      const sky = evenSky([[0, hex('#39434a')], [0.5, hex('#5c6b74')], [1, hex('#aebbc2')]], 1);
      // The cloth maps u and v to x from -6 to 6 and z from 3 back to -9, at height 0; the leaves
      // lie 0.004 above it.
      const scene = new Scene().add(new Mesh().cloth(1, 1, (u, v) => [(u - 0.5) * 12, 0, 3 - v * 12]).finish(), water('#05090b', ripples, 0.02));
      const leaves = [1, 2, 3, 4, 5].map(() => mapleLeaf(random));
      const colours = [autumn('#b3341c', '#d8431c'), autumn('#c4661e', '#e0862a'), autumn('#8f2018', '#b92c18'), autumn('#c99032', '#e3b04a')];
      // The one leaf in the calm middle. It's set by hand and so skips the test below, which would
      // usually throw out a leaf at this spot.
      const places: Vector[] = [[0.06, 0.004, 0.1]];
      // Seventy tries, not seventy leaves. The cleared strip is 0.42 to 0.62 wide on each side of
      // x = 0.1, drawn anew for each try, which frays its border; beyond z = -1.5 nothing is
      // cleared.
      for (let i = 0; i < 70; i++) {
        const z = random.between(-2.6, 1);
        const x = random.between(-1.5, 1.5);
        // A calm middle, most leaves along the sides.
        if (Math.abs(x - 0.1) < 0.42 + 0.2 * random.next() && z > -1.5) continue;
        places.push([x, 0.004, z]);
      }
      for (const at of places) {
        scene.add(random.pick(leaves), random.pick(colours), { at, size: random.between(0.055, 0.1), turn: random.next() * 6, up: [random.spread() * 0.1, 1, random.spread() * 0.1] });
      }
      // The camera looks down from 0.75 while the boughs start at 3.4, overhead, so they matter as
      // a dark reflection in the water.
      const boughs = new Mesh();
      grow(boughs, { from: [-2, 3.4, -3], along: [1, 0.2, 0.2], length: 4, thickness: 0.08, orders: 3, shoots: 5, crooked: 0.3, rise: 0, spread: 0.8, shorter: 0.6 }, random);
      scene.add(boughs.finish(), plain('#0b0a09')).finish();
      // The first leaf is about 1.46 from the camera, close to the focus of 1.48. Moving the
      // camera or that leaf means changing the focus too.
      return photograph(frame, {
        scene, sky, samples: 40, bounces: 3,
        camera: { from: [0, 0.75, 1.35], to: [0, 0, 0], angle: 34, lens: 0.012, focus: 1.48 },
      });
    },
    print: { stops: -0.5 },
  },
  {
    name: 'lotus',
    title: '映日荷花',
    tags: '花草 风景 早安 国风',
    take: (frame) => {
      const random = new Random(5);
      const { sky, sun } = daylight({ sunHeight: 24, sunBearing: 120, dust: 3 });
      const ripples = new Waves({ speed: 2, bearing: 80, width: 5 });
      const scene = new Scene().add(new Mesh().cloth(1, 1, (u, v) => [(u - 0.5) * 60, 0, 6 - v * 60]).finish(), water('#0c1a12', ripples, 0.07));
      const leaves = [1, 2, 3, 4].map(() => lotusLeaf(random));
      for (let i = 0; i < 120; i++) {
        // The power crowds the leaves towards the front: a draw of 0.5 gives z = -4.7, not the
        // halfway -6.6.
        const z = 1.4 - 16 * random.next() ** 1.4;
        // The spread widens with distance as the view does, from about 1.1 to either side at z =
        // 1.4 to 7.8 at the far end.
        const x = random.between(-0.42, 0.42) * (4 - z);
        // Only leaves behind z = 0 may stand up, about two in three of them; the others float at
        // 0.01.
        const high = z < 0 && random.next() < 0.65 ? random.between(0.15, 0.55) : 0.01;
        // Keeps a circle of 0.5 free around the foremost blossom, which is placed below at the
        // same x and z.
        if (Math.hypot(x - 0.12, z - 0.5) < 0.5) continue;
        const at: Vector = [x, high, z];
        scene.add(random.pick(leaves), lotusGreen, { at, size: random.between(0.22, 0.42), turn: random.next() * 6, up: high > 0.1 ? [random.spread() * 0.3, 1, random.spread() * 0.3 + 0.2] : [0, 1, 0] });
        // Floating leaves need no stalk. The limit 0.1 lies between their 0.01 and the lowest
        // standing height of 0.15.
        if (high < 0.1) continue;
        const stalk = new Mesh();
        tube(stalk, [[x, -0.3, z], [x + 0.02, high / 2, z], at], () => 0.007, 6);
        scene.add(stalk.finish(), plain('#55722f'));
      }
      // This blossom is 2.12 from the camera, exactly the focus; the other two stand further back.
      lotus(scene, [0.12, 0.56, 0.5], 0.17, 0.78, random);
      lotus(scene, [-0.5, 0.66, -1.6], 0.15, 0.35, random);
      lotus(scene, [0.9, 0.6, -3], 0.16, 0.7, random);
      scene.finish();
      return photograph(frame, {
        scene, sky, sun, samples: 40, bounces: 3,
        camera: { from: [0, 0.86, 2.6], to: [0, 0.8, 0], angle: 33, lens: 0.025, focus: 2.12 },
        air: mist({ thickness: 0.03, far: 60 }, sky),
      });
    },
  },
  {
    name: 'maple-light',
    title: '霜叶红于二月花',
    tags: '节气 风景 花草 早安',
    take: (frame) => {
      const random = new Random(16);
      const sky = evenSky([[-1, hex('#3d2f1c')], [0, hex('#c98a3c')], [0.35, hex('#f0cf8a')], [1, hex('#fbeccb')]], 1.1);
      const sun = { direction: towards(42, 12), colour: [14, 11.5, 8] as Vector, radius: 0.01 };
      const scene = new Scene();
      const leaves = [1, 2, 3, 4, 5].map(() => mapleLeaf(random));
      const colours = [autumn('#8f2a18', '#e2421a'), autumn('#a5431a', '#ee7420'), autumn('#a5701a', '#f0a02c')];
      const wood = new Mesh();
      // Three boughs, each lower, further back and drooping more than the last, go into one mesh.
      // The buds that grow returns are where leaves are hung; the mesh is finished only after the
      // last bough.
      const buds = [0, 1, 2].flatMap((k) =>
        grow(wood, { from: [-1.3, 0.75 - k * 0.12, -k * 0.9], along: [1, 0.08 - k * 0.06, 0], length: 1.9, thickness: 0.016, orders: 2, shoots: 6, crooked: 0.25, rise: -0.1, spread: 0.7, shorter: 0.5, flat: 0.4 }, random));
      for (const { at } of buds) {
        // Two chances per bud with a quarter left out, so 1.5 leaves on average.
        for (let k = 0; k < 2; k++) {
          if (random.next() < 0.25) continue;
          // The tilt has a strong part along z, towards the camera, so the leaves show their faces
          // instead of their edges.
          const hang: Vector = [random.spread() * 0.6, random.spread() * 0.5 + 0.1, random.between(0.4, 1)];
          scene.add(random.pick(leaves), random.pick(colours), { at: add(at, [random.spread() * 0.06, random.between(-0.08, 0), random.spread() * 0.05]), size: random.between(0.05, 0.085), up: hang, turn: random.next() * 6 });
        }
      }
      // A wood far behind, of which only spots of light are left.
      for (let i = 0; i < 700; i++) {
        const at: Vector = [random.between(-7, 7), random.between(-5, 7), random.between(-14, -9)];
        // One mesh is enough here: these leaves are 12 to 17 away with the focus at 3.2 and a wide
        // lens, so their outline is lost.
        scene.add(leaves[0], random.pick(colours), { at, size: random.between(0.1, 0.3), up: [random.spread(), random.spread(), 1], turn: random.next() * 6 });
      }
      scene.add(wood.finish(), bumpy(plain('#241711'), 0.01, 0.3)).finish();
      return photograph(frame, {
        scene, sky, sun, samples: 32, bounces: 3,
        camera: { from: [0, 0, 3.2], to: [0, 0.05, 0], angle: 30, lens: 0.05, focus: 3.2 },
      });
    },
  },
  {
    name: 'willow',
    title: '杨柳依依',
    tags: '花草 节气 风景 诗词',
    take: (frame) => {
      const random = new Random(9);
      const { sky, sun } = daylight({ sunHeight: 18, sunBearing: -35, dust: 4 });
      const ripples = new Waves({ speed: 2, bearing: 80, width: 8 });
      // The ground meshes and the camera share this point, so the ground stays laid out for the
      // view when it moves.
      const from: Vector = [0, 2, 9];
      const scene = new Scene().add(groundMesh(() => 0, { from, near: 1, far: 1500, angle: 70, columns: 20, rows: 40 }), water('#1f3a2e', ripples, 0.09));
      // The far bank lies at about -6, under the water, until z = -160 and climbs to about 10 by z
      // = -260, so the waterline forms where it crosses 0.
      const far = (x: number, z: number) => -6 + 16 * smooth(-160, -260, z) * (1 + 0.9 * layers2(x / 50, z / 50, 5)) + layers2(x / 3, z / 3, 2);
      scene.add(groundMesh(far, { from, near: 120, far: 500, angle: 66, columns: 600, rows: 150 }), plain('#4f6536'));
      const switches = Array.from({ length: 8 }, () => {
        const mesh = new Mesh();
        const sway = random.spread() * 0.25;
        // The curve of one switch for t from 0 to 1: it drops 2.4 and sways with the square of t,
        // so it bends most near the tip. Stem and leaves both use it, which keeps the leaves
        // attached.
        const at = (t: number): Vector => [sway * t * t + 0.05 * Math.sin(t * 5 + sway * 9), -t * 2.4, 0.05 * Math.cos(t * 4)];
        tube(mesh, Array.from({ length: 14 }, (_, i) => at(i / 13)), (share) => 0.004 * (1.3 - share), 4);
        for (let i = 0; i < 90; i++) {
          const t = random.next();
          const foot = at(t);
          const round = random.next() * 6.28;
          const long = random.between(0.06, 0.12);
          const way: Vector = [Math.cos(round) * 0.55 * long, -long, Math.sin(round) * 0.55 * long];
          // Level and at right angles to the leaf's direction, so it gives the leaf its width of
          // 0.016.
          const side: Vector = [-Math.sin(round) * 0.008, 0, Math.cos(round) * 0.008];
          // A leaf is a kite: foot, two side corners at 40 percent of its length, and tip. The two
          // triangles run along their shared edge in opposite directions, so both face the same
          // way.
          const a = mesh.corner(foot, 0, 0);
          const b = mesh.corner([foot[0] + way[0] * 0.4 + side[0], foot[1] + way[1] * 0.4, foot[2] + way[2] * 0.4 + side[2]], 0, 0.4);
          const c = mesh.corner([foot[0] + way[0] * 0.4 - side[0], foot[1] + way[1] * 0.4, foot[2] + way[2] * 0.4 - side[2]], 1, 0.4);
          const d = mesh.corner(add(foot, way), 0, 1);
          mesh.triangle(a, b, c);
          mesh.triangle(b, d, c);
        }
        return mesh.finish({ smooth: false });
      });
      const green = plain('#7f9a35', { through: '#a9bf3e', variety: 0.25 });
      for (let i = 0; i < 170; i++) {
        const z = random.between(-3, 5);
        // The power below 1 pushes the switches to the right: a middle draw gives 1.3 rather than
        // 0, before the factor for distance. Nearer switches get a narrower range, and hang lower
        // by the next line.
        const x = mix(-3.6, 3.6, random.next() ** 0.55) * (9 - z) * 0.13;
        scene.add(random.pick(switches), green, { at: [x, random.between(3.6, 5.6) - (z + 3) * 0.16, z], size: random.between(0.7, 1.25), turn: random.next() * 6 });
      }
      scene.finish();
      // A focus of 8 from z = 9 falls at z = 1, the middle of the switches' range from -3 to 5.
      return photograph(frame, {
        scene, sky, sun, samples: 32, bounces: 3,
        camera: { from, to: [0, 2.9, 0], angle: 34, lens: 0.03, focus: 8 },
        air: mist({ thickness: 0.003, far: 600 }, sky, sun),
      });
    },
    print: { stops: 0.3 },
  },
];
