#!/usr/bin/env node
/**
 * Generates iconfont.ttf, the app's icon font, and the table of icon names from iconfont.svg in the same folder. Each
 * icon in this file is a nested `svg` element of 24 × 24 whose id is the icon's name. Black shapes are filled; white
 * shapes are cut out of the shapes before them. `sharing` lists names that use the picture of another icon.
 *
 *     npm install --no-save canvaskit-wasm svg2ttf
 *     node assets/fonts/make-iconfont.mjs    (in the project's folder)
 */
import { readFileSync, writeFileSync } from 'node:fs';

// eslint-disable-next-line import/no-unresolved -- installed for this script alone
import CanvasKitInit from 'canvaskit-wasm';
import { parseDocument } from 'htmlparser2';
// eslint-disable-next-line import/no-unresolved
import svg2ttf from 'svg2ttf';
// eslint-disable-next-line import/no-unresolved
import svgpath from 'svgpath';

const SIZE = 24;
const EM = 1000;
/** How far icons extend below the baseline, in font units. */
const DESCENT = 150;

/**
 * Code points that stored templates and screens refer to, so they must never change. The other icons get the remaining
 * code points, starting at E601.
 */
const settled = {
  feather: 0xe600,
  'qq-round': 0xe606,
  'category-outline': 0xe60e,
  'wechat-round': 0xe618,
  user: 0xe619,
  heart: 0xe633,
  comment: 0xe634,
  'heart-o': 0xe638,
  'comment-o': 0xe639,
  vip: 0xe63b,
  'weibo-round': 0xe647,
  minimize: 0xe64d,
  grid: 0xe64e,
  picture: 0xe64f,
  mountain: 0xe650,
  v: 0xe655,
  qr: 0xe66b,
  'wechat-circle-round': 0xe66c,
  logo: 0xe679,
  pet: 0xe93f,
};

const sharing = {
  message: 'weibo',
  saturation: 'foot',
  'verify-code-sms': 'completed',
  'text-add': 'completed',
  mask: 'star',
  coupon1: 'user3',
  vip2: 'guarantee',
  'text-direction': 'category-outline',
  'wait-comment': 'address',
  opacity: 'clock',
  sharpen: 'discount',
  'share-outline': 'category',
  cart: 'wechat-pay',
  expand: 'user',
  publish: 'gear',
  bag: 'qq',
  apps: 'home',
  landscape: 'camera2',
  food: 'repeat-password',
  share2: 'integral',
  enhance: 'horn',
  blur: 'gift',
};

const folder = new URL('.', import.meta.url);
const { Path, PathOp, StrokeCap, StrokeJoin } = await CanvasKitInit();

const isElement = (node) => node.type === 'tag';
const sheet = parseDocument(readFileSync(new URL('iconfont.svg', folder), 'utf8'), { xmlMode: true });
const root = sheet.children.find(isElement);

function outline({ attribs }) {
  const look = { ...root.attribs, ...attribs };
  const drawn = Path.MakeFromSVGString(look.d);
  if (look.stroke === 'none') return drawn;
  return drawn.makeStroked({
    width: Number(look['stroke-width']),
    cap: StrokeCap.Round,
    join: StrokeJoin.Round,
    precision: 4,
  });
}

const isWhite = ({ attribs }) => attribs.fill === '#fff' || attribs.stroke === '#fff';

/**
 * Returns the contours of a path. Each is a list of points, which consist of the curve's control points followed by x
 * and y.
 */
function contoursOf(area) {
  const contours = area.toSVGString().split('M').slice(1);
  return contours.map((contour) =>
    contour
      .replace('Z', '')
      .split(/[LQC]/)
      .map((point) => point.split(' ').map(Number)),
  );
}

const commands = { 2: 'L', 4: 'Q', 6: 'C' };
const place = (point) => point.slice(-2);

function pathOf(points) {
  const rest = points.slice(1).map((point) => commands[point.length] + point.join(' '));
  return `M${place(points[0]).join(' ')}${rest.join('')}Z`;
}

/** Returns a contour in the opposite direction. */
function reversed(points) {
  const back = points.toReversed();
  return back.map((point, at) => {
    const handles = at === 0 ? [] : back[at - 1].slice(0, -2);
    return [...(handles.length === 4 ? [...handles.slice(2), ...handles.slice(0, 2)] : handles), ...place(point)];
  });
}

function isClockwise(points) {
  const twiceArea = points.reduce((sum, point, at) => {
    const [x1, y1] = place(point);
    const [x2, y2] = place(points[(at + 1) % points.length]);
    return sum + x1 * y2 - x2 * y1;
  }, 0);
  return twiceArea > 0;
}

/**
 * Returns the path with its contours in the directions that fonts require: holes run in the opposite direction to
 * filled areas.
 */
function wound(area) {
  const contours = contoursOf(area);
  const shapes = contours.map((points) => Path.MakeFromSVGString(pathOf(points)));
  const paths = contours.map((points, at) => {
    const around = shapes.filter((shape, other) => other !== at && shape.contains(...place(points[0])));
    const isHole = around.length % 2 === 1;
    return pathOf(isClockwise(points) === isHole ? reversed(points) : points);
  });
  return paths.join('');
}

/** Returns the outline of an icon in font units, with the y axis pointing up and the baseline at 0. */
function glyphOf(icon) {
  const area = icon.children
    .filter(isElement)
    .map((part) => ({ shape: outline(part), op: isWhite(part) ? PathOp.Difference : PathOp.Union }))
    .reduce((whole, { shape, op }) => Path.MakeFromOp(whole, shape, op), Path.MakeFromSVGString(''));
  const scale = EM / SIZE;
  return svgpath(wound(area))
    .scale(scale, -scale)
    .translate(0, EM - DESCENT)
    .round(0)
    .toString();
}

const icons = root.children.filter(isElement);
const taken = new Set(Object.values(settled));
let next = 0xe601;
const points = {};
for (const { attribs } of icons) {
  while (taken.has(next)) next++;
  points[attribs.id] = settled[attribs.id] ?? next++;
}
for (const [name, same] of Object.entries(sharing)) points[name] = points[same];

const glyphs = icons.map(
  (icon) => `<glyph glyph-name="${icon.attribs.id}" unicode="&#${points[icon.attribs.id]};" d="${glyphOf(icon)}" />`,
);
const font = `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="iconfont" horiz-adv-x="${EM}">
<font-face font-family="iconfont" units-per-em="${EM}" ascent="${EM - DESCENT}" descent="-${DESCENT}" />
<missing-glyph horiz-adv-x="${EM}" />${glyphs.join('\n')}</font></defs></svg>`;

// A fixed timestamp, so that the same icons always result in an identical file.
writeFileSync(new URL('iconfont.ttf', folder), svg2ttf(font, { ts: 0 }).buffer);
const table = Object.fromEntries(Object.entries(points).sort(([a], [b]) => (a < b ? -1 : 1)));
writeFileSync('src/kit/icons/iconfont.json', `${JSON.stringify(table, null, 2)}\n`);
console.log(`${icons.length} icons, ${Object.keys(points).length} names`);
