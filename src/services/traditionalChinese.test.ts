/*
 * Checks toTraditional without loading the phrases, so that only the module's own words and the
 * usual forms decide.
 */
import { toTraditional } from './traditionalChinese';

it.each([
  ['千里莺啼绿映红', '千里鶯啼綠映紅'],
  ['梦里花落', '夢裏花落'],
  ['白发三千丈', '白髮三千丈'],
  ['春来发几枝', '春來發幾枝'],
  ['北斗阑干南斗斜', '北斗闌干南斗斜'],
  ['蜡炬成灰泪始干', '蠟炬成灰淚始乾'],
  ['干杯，树干', '乾杯，樹幹'],
  ['👩‍🎨在百里后', '👩‍🎨在百里後'],
])('writes %s as %s', (simplified, traditional) => expect(toTraditional(simplified)).toBe(traditional));
