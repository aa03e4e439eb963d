/** A ray, and the object that it has hit. One instance is reused for a whole picture. */
export class Ray {
  x = 0.1;
  y = 0.1;
  z = 0.1;
  dx = 0.1;
  dy = 0.1;
  dz = 0.1;
  /** The maximum length of the ray. After a hit, the distance of the object. */
  far = 0.1;
  /** The index of the object that was hit, and that of the triangle in its mesh. -1 if nothing was hit. */
  thing = -1;
  triangle = -1;
  /** The barycentric coordinates of the hit point in its triangle. */
  u = 0.1;
  v = 0.1;
}
