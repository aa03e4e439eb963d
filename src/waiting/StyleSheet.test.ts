import { StyleSheet } from './StyleSheet';

describe('screen style sheets', () => {
  it('turn the white ground and black text of a light page dark, and nothing else', () => {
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
