import { calligraphy } from './calligraphy.mjs';
import { fans } from './fans.mjs';
import { flowers } from './flowers.mjs';
import { gentlemen } from './gentlemen.mjs';
import { landscapes } from './landscapes.mjs';
import { pond } from './pond.mjs';
import { rubbings } from './rubbings.mjs';
import { sketches } from './sketches.mjs';
import { towers } from './towers.mjs';
import { greens, waters } from './waters.mjs';

/** The categories in the order in which the gallery's home shows them. */
export const categories = [
  { cid: 'landscape', cname: '山水' },
  { cid: 'green', cname: '青绿山水' },
  { cid: 'flowers', cname: '花鸟' },
  { cid: 'gentlemen', cname: '梅兰竹菊' },
  { cid: 'calligraphy', cname: '书法' },
  { cid: 'pond', cname: '草虫鱼果' },
  { cid: 'sketches', cname: '写意小品' },
  { cid: 'towers', cname: '楼阁舟桥' },
  { cid: 'fans', cname: '扇面' },
  { cid: 'rubbings', cname: '碑拓' },
];

export const works = [...landscapes, ...waters, ...greens, ...flowers, ...gentlemen, ...calligraphy, ...pond, ...sketches, ...towers, ...fans, ...rubbings];
