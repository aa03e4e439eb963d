/** How a seal's characters lie on its shape, by the shape's number. */
interface SealLayout {
  /** Times the font size, for one, two, three and four characters. */
  sealScript: number[];
  others: number[];
  /** Room on both sides, which makes the characters wrap where they should. */
  padding: number;
  top?: number;
}

export const sealLayouts: SealLayout[] = [
  { sealScript: [1.5, 1, 0.7, 0.8], others: [1.5, 0.86, 0.6, 0.7], padding: 10 },
  { sealScript: [1, 1, 0.7, 0.53], others: [0.76, 0.76, 0.6, 0.46], padding: 15 },
  { sealScript: [2, 1, 0.7, 0.9], others: [1.8, 0.86, 0.58, 0.9], padding: 10, top: 1 },
  { sealScript: [1.3, 1, 0.7, 0.53], others: [0.9, 0.76, 0.6, 0.5], padding: 15 },
  { sealScript: [2, 1.2, 0.8, 0.9], others: [1.55, 1, 0.65, 0.85], padding: 5 },
  { sealScript: [1.1, 1, 0.7, 0.53], others: [0.7, 0.7, 0.6, 0.5], padding: 15, top: -2 },
  { sealScript: [1.3, 1.1, 0.7, 0.5], others: [1.2, 1, 0.7, 0.5], padding: 15, top: -1 },
  { sealScript: [1.3, 1.1, 0.7, 0.5], others: [1.2, 1, 0.7, 0.5], padding: 15 },
  { sealScript: [1.3, 1.15, 0.9, 0.7], others: [1.2, 1.1, 0.76, 0.56], padding: 0 },
  { sealScript: [2, 1.15, 0.8, 1.05], others: [2.1, 1.1, 0.72, 1.1], padding: 5, top: 1 },
  { sealScript: [1.9, 1.1, 0.75, 0.95], others: [1.8, 0.9, 0.6, 0.9], padding: 5, top: 1 },
];
