/*
 * Checks which colours `StyleSheet.create` swaps: the lookup is by exact string and only under
 * `color` and `backgroundColor`, so `borderColor`, `#FFFFFF` and `white` stay as written.
 */
import { StyleSheet } from './StyleSheet';

describe('StyleSheet.create', () => {
  it('turns white backgrounds dark and black text light, and changes nothing else', () => {
    const written = {
      page: { backgroundColor: '#fff', color: '#000000', borderColor: '#fff' },
      kept: { color: '#FFFFFF', backgroundColor: 'white' },
    };
    expect(StyleSheet.create(written)).toEqual({
      page: { backgroundColor: '#000001', color: '#fffffe', borderColor: '#fff' },
      kept: { color: '#FFFFFF', backgroundColor: 'white' },
    });
    expect(written.page.backgroundColor).toBe('#fff');
  });
});
