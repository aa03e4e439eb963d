/**
 * The icons in the list of elements for those that the user fills with content. `kindPreviews.ts` renders the others.
 */
import { brush, text, vertical } from './ink.mjs';

const white = '#fffffe';
/**
 * Shapes inherit the missing fill and the stroke from the group, unless they set their own, as
 * `Rectangle` does with its faint fill.
 */
const line = (drawn) => `<g fill="none" stroke="${white}" stroke-width="5" stroke-linecap="round" stroke-linejoin="round">${drawn}</g>`;

/**
 * Drawn on a square of 120 units. The keys are the same names that `kindPreviews.ts` skips in its
 * `drawn` set, so a new icon needs an entry in both. Lettering stays outside `line`, because it
 * would inherit the thick stroke.
 */
const drawings = {
  Text: text('文字', 60, 78, 54, { colour: white, font: brush, anchor: 'middle' }) + line('<path d="M8 22V12h104v10M8 98v10h104V98"/>'),
  VerticalText: vertical(['文字'], 60, 6, 50, { colour: white, font: brush }) + line('<path d="M32 8H22v104h10M88 8h10v104H88"/>'),
  Image: line('<rect x="10" y="16" width="100" height="88" rx="10"/><circle cx="40" cy="44" r="9"/><path d="m14 92 28-26 18 16 22-28 26 30"/>'),
  Sticker: line('<path d="M70 110H26a16 16 0 0 1-16-16V26a16 16 0 0 1 16-16h68a16 16 0 0 1 16 16v44zM70 110V86a16 16 0 0 1 16-16h24M36 62c6 14 20 18 32 10M42 40v4M74 40v4"/>'),
  Avatar: line('<circle cx="60" cy="60" r="50"/><circle cx="60" cy="48" r="17"/><path d="M27 96c4-18 16-25 33-25s29 7 33 25"/>'),
  Basics: line('<circle cx="34" cy="36" r="24"/><path d="M88 12l22 46H66zM12 76h40v36H12zM88 70l20 20-20 20-20-20z"/>'),
  Rectangle: line('<rect x="8" y="26" width="104" height="68" rx="4" fill="#fffffe" fill-opacity="0.25"/>'),
  Location: line('<path d="M60 112C40 86 24 68 24 46a36 36 0 0 1 72 0c0 22-16 40-36 66z"/><circle cx="60" cy="46" r="13"/>'),
};

/**
 * Scaling by 2 fits the 120 units to the 240 of the picture, so strokes of 5 become 10 wide.
 */
export const kinds = Object.entries(drawings).map(([name, drawing]) => ({
  name, folder: 'samples/elements', width: 240, height: 240, scales: [1], colours: 16, drawing: `<g transform="scale(2)">${drawing}</g>`,
}));
