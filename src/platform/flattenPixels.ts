/**
 * Fills the transparent pixels of a picture (RGBA) with a background that contrasts with a QR code: white for a dark
 * code, black for a light one. Returns whether there were any transparent pixels.
 */
export function flattenPixels(pixels: Uint8ClampedArray): boolean {
  let [light, opacity] = [0, 0];
  for (let at = 0; at < pixels.length; at += 4) {
    const alpha = pixels[at + 3];
    light += alpha * (pixels[at] + pixels[at + 1] + pixels[at + 2]);
    opacity += alpha;
  }
  if (opacity === (pixels.length / 4) * 255) return false;
  const background = light / opacity / 3 > 128 ? 0 : 255;
  for (let at = 0; at < pixels.length; at += 4) {
    const alpha = pixels[at + 3] / 255;
    for (let channel = at; channel < at + 3; channel++) {
      pixels[channel] = pixels[channel] * alpha + background * (1 - alpha);
    }
    pixels[at + 3] = 255;
  }
  return true;
}
