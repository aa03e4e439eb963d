/*
 * Checks how the text of a seal is broken into lines, and that the laid-out characters stay on
 * their stone.
 */
import { layOutSeal } from './sealLayout';
import { shapeList } from './sealShapes';

it.each([
  [0, '福', ['福']],
  [0, '墨寶', ['墨寶']],
  [0, '\u200b墨\u200b寶', ['墨寶']],
  [1, '\u200b', ['']],
  [0, '山高水長', ['山高', '水長']],
  [1, '山高水長', ['山', '高', '水', '長']],
  [8, '山高水長', ['山高水長']],
  [99, '一二三四五', ['一二三', '四五']],
])('arranges the characters on stone %i: %s', (stone, text, lines) => {
  expect(layOutSeal(text, stone, 1.5).lines).toEqual(lines);
});

it('keeps the characters within every stone', () => {
  for (const { index } of shapeList) {
    for (const text of ['一', '一二', '一二三', '一二三四', '一二三四五六']) {
      const { lines, fontSize, lineHeight, stretch } = layOutSeal(text, index, 1.5);
      // The first line is the longest, because it gets the odd character. No room is larger than
      // 84, so 90 leaves a margin.
      expect(lines[0].length * fontSize * stretch.x).toBeLessThan(90);
      expect(lines.length * lineHeight * stretch.y).toBeLessThan(90);
    }
  }
});
