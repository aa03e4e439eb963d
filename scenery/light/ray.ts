/** A ray on its way and, once it has met something, where and what. One object serves a whole picture. */
export class Ray {
  x = 0.1;
  y = 0.1;
  z = 0.1;
  dx = 0.1;
  dy = 0.1;
  dz = 0.1;
  /** How far it reaches; then how far the thing is that it met. */
  far = 0.1;
  /** What it met: a thing of the scene and a triangle of its mesh, or -1. */
  thing = -1;
  triangle = -1;
  /** Where in the triangle, as shares of its second and third corner. */
  u = 0.1;
  v = 0.1;
}
