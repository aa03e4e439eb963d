/*
 * Checks that partial and pasted numbers are regrouped, and that overlong or non-numeric input
 * gives null.
 */
import { groupMobile } from './mobileNumber';

test.each([
  ['', ''],
  ['138', '138'],
  ['1380', '138 0'],
  ['138 00138', '138 0013 8'],
  ['13800138000', '138 0013 8000'],
  ['138001380001', null],
  ['1380013800a', null],
])('"%s" is shown as "%s"', (typed, shown) => expect(groupMobile(typed)).toBe(shown));
