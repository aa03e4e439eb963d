/** The colours of the paints: the fraction of red, green and blue light that a full layer reflects. */
export const ink = [0.085, 0.085, 0.095];
/** Ink made from pine soot is bluish, ink made from oil soot brownish. */
export const coolInk = [0.12, 0.15, 0.19];
export const warmInk = [0.15, 0.115, 0.085];
export const indigo = [0.16, 0.3, 0.42];
export const azurite = [0.13, 0.34, 0.55];
export const malachite = [0.2, 0.5, 0.4];
export const grass = [0.36, 0.47, 0.2];
export const ochre = [0.7, 0.5, 0.35];
export const rattan = [0.96, 0.78, 0.25];
export const carmine = [0.72, 0.13, 0.22];
export const cinnabar = [0.8, 0.2, 0.13];
export const rouge = [0.86, 0.42, 0.48];
export const wisteria = [0.5, 0.38, 0.66];
export const white = [1.03, 1.02, 0.99];
export const gold = [0.86, 0.68, 0.36];
export const leafGreen = [0.28, 0.4, 0.24];
/** Gold paint for indigo paper. The values are above 1 because the paper absorbs most of the light. */
export const gilt = [7.2, 4.1, 1.45];
