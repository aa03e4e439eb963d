import type { Chances } from './chances';
import type { Ray } from './ray';
import { add, cross, scale, subtract, unit, type Vector } from './vectors';

export interface CameraSettings {
  from: Vector;
  to: Vector;
  /** The vertical field of view, in degrees. */
  angle: number;
  /** The radius of the aperture. With 0 everything is sharp. */
  lens?: number;
  /** The focus distance. By default the camera focuses on the point `to`. */
  focus?: number;
  /** Shifts the picture vertically without converging lines, as a fraction of its height. */
  shift?: number;
}

export class Camera {
  private readonly right: Vector;
  private readonly up: Vector;
  private readonly ahead: Vector;
  private readonly tall: number;
  private readonly focus: number;

  constructor(private readonly settings: CameraSettings) {
    const { from, to, angle } = settings;
    const way = subtract(to, from);
    this.ahead = unit(way);
    this.right = unit(cross(this.ahead, [0, 1, 0]));
    this.up = cross(this.right, this.ahead);
    this.tall = Math.tan((angle * Math.PI) / 360);
    this.focus = settings.focus ?? Math.hypot(...way);
  }

  /**
   * Sets up the ray for a point in the picture: `x` and `y` from -1 to 1, starting at the lower left. `wide` is the
   * aspect ratio, width by height.
   */
  aim(ray: Ray, x: number, y: number, wide: number, chances: Chances) {
    const { from, lens = 0, shift = 0 } = this.settings;
    const across = x * this.tall * wide;
    const along = (y + 2 * shift) * this.tall;
    const { right, up, ahead } = this;
    let dx = ahead[0] + right[0] * across + up[0] * along;
    let dy = ahead[1] + right[1] * across + up[1] * along;
    let dz = ahead[2] + right[2] * across + up[2] * along;
    ray.x = from[0];
    ray.y = from[1];
    ray.z = from[2];
    if (lens > 0) {
      chances.draw();
      const r = Math.sqrt(chances.a) * lens;
      const round = chances.b * 2 * Math.PI;
      const a = Math.cos(round) * r;
      const b = Math.sin(round) * r;
      const ox = right[0] * a + up[0] * b;
      const oy = right[1] * a + up[1] * b;
      const oz = right[2] * a + up[2] * b;
      ray.x += ox;
      ray.y += oy;
      ray.z += oz;
      dx = dx * this.focus - ox;
      dy = dy * this.focus - oy;
      dz = dz * this.focus - oz;
    }
    const size = 1 / Math.sqrt(dx * dx + dy * dy + dz * dz);
    ray.dx = dx * size;
    ray.dy = dy * size;
    ray.dz = dz * size;
    ray.far = Infinity;
  }

  /** The point in the scene that appears at a position in the picture, at a distance from the camera. */
  pointAt(x: number, y: number, wide: number, distance: number): Vector {
    const { right, up, ahead } = this;
    const across = x * this.tall * wide;
    const along = (y + 2 * (this.settings.shift ?? 0)) * this.tall;
    const way = add(ahead, add(scale(right, across), scale(up, along)));
    return add(this.settings.from, scale(way, distance));
  }
}
