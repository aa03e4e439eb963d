import { calligraphy } from './calligraphy.mjs';
import { flowers } from './flowers.mjs';
import { gentlemen } from './gentlemen.mjs';
import { landscapes } from './landscapes.mjs';
import { pond } from './pond.mjs';
import { rubbings } from './rubbings.mjs';
import { greens, waters } from './waters.mjs';

export const categories = [
  { cid: 'landscape', cname: '山水' },
  { cid: 'green', cname: '青绿山水' },
  { cid: 'gentlemen', cname: '梅兰竹菊' },
  { cid: 'flowers', cname: '花鸟' },
  { cid: 'pond', cname: '草虫鱼果' },
  { cid: 'calligraphy', cname: '书法' },
  { cid: 'rubbings', cname: '碑拓' },
];

export const works = [...landscapes, ...waters, ...greens, ...gentlemen, ...flowers, ...pond, ...calligraphy, ...rubbings];
