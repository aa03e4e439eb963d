/** The regions that users can choose as their home: countries, and provinces, cities and districts of China. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

interface Region {
  id: number;
  name: string;
  parent: number;
  children: number[];
}

/** An id, a name and the regions inside. Ids within China are the official division codes. */
type Entry = [id: number, name: string, parts?: Entry[]];

// prettier-ignore
const abroad = [
  '日本', '韩国', '新加坡', '马来西亚', '泰国', '越南', '印度尼西亚', '菲律宾', '印度', '阿联酋', '澳大利亚', '新西兰',
  '美国', '加拿大', '墨西哥', '巴西', '阿根廷', '英国', '法国', '德国', '意大利', '西班牙', '葡萄牙', '荷兰', '瑞士',
  '瑞典', '挪威', '丹麦', '芬兰', '奥地利', '俄罗斯', '土耳其', '埃及', '南非', '其他国家和地区',
];

const china = 1;
/**
 * Ids of other countries start here. Division codes of provinces have two digits, those of cities four and of districts
 * six, so no id is used twice.
 */
const firstAbroad = 101;

function readRegions(): Map<number, Region> {
  const regions = new Map<number, Region>();
  function add([id, name, parts = []]: Entry, parent: number) {
    regions.set(id, { id, name, parent, children: parts.map(([part]) => part) });
    for (const part of parts) add(part, id);
  }
  const provinces = JSON.parse(readFileSync(join(__dirname, '../../../assets/service/regions/china.json'), 'utf8'));
  const countries: Entry[] = [
    [china, '中国', provinces],
    ...abroad.map((name, index): Entry => [firstAbroad + index, name]),
  ];
  add([0, '', countries], -1);
  return regions;
}

let known: Map<number, Region> | undefined;
const regions = () => (known ??= readRegions());

export const partsOf = (id: number) =>
  (regions().get(id)?.children ?? []).map((part) => ({ id: part, name: regions().get(part)!.name }));

/** Returns the path from the country to this region; an empty list if the region doesn't exist. */
export function pathTo(id: number): { id: number; name: string }[] {
  const region = id > 0 ? regions().get(id) : undefined;
  return region ? [...pathTo(region.parent), { id, name: region.name }] : [];
}

/** Returns the name of a region with its parents: "浙江省 杭州市 西湖区". The country is omitted for regions in China. */
export const regionText = (id: number) => {
  const path = pathTo(id);
  return (path.length > 1 ? path.slice(1) : path).map(({ name }) => name).join(' ');
};

export const findCity = (name: string) =>
  [...regions().values()].find((region) => region.id > 10 && region.name.startsWith(name))?.id;
