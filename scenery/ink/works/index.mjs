import { calligraphy } from './calligraphy.mjs';
import { gentlemen } from './gentlemen.mjs';
import { landscapes } from './landscapes.mjs';

export const categories = [
  { cid: 'landscape', cname: '山水' },
  { cid: 'green', cname: '青绿山水' },
  { cid: 'gentlemen', cname: '梅兰竹菊' },
  { cid: 'calligraphy', cname: '书法' },
];

export const works = [...landscapes, ...gentlemen, ...calligraphy];
