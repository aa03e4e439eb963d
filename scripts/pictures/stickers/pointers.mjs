/** Hand-drawn arrows, rings and other marks for pointing something out. They are white, so that they can be tinted. */
import { curl } from '../elements/paths.mjs';
import { at, byHand, dot, hands, ink, letters, patch } from './hand.mjs';

/**
 * Strokes, filled shapes, dots and letters must stay white or take their helper's colour, since
 * the export marks each mark for tinting.
 */
const white = '#fff';
/**
 * Strokes a path in white. Large signs such as the tick pass a thicker width, and detailed ones a
 * thinner width than the default.
 */
const line = (path, width = 3.4) => ink(path, width, white);
/**
 * Applied once to each complete drawing in the export, so the paths in the table stay plain and
 * should not be wrapped in it themselves.
 */
const pen = (drawn) => byHand(drawn, { reach: 2, size: 0.04 });

/**
 * For dashed lines, replace changes just the first path tag, and it runs before the arrowhead or
 * plane is added, so those stay solid. In highlight, three strokes of width 12 at 42, 50 and 58
 * overlap into one band from 36 to 64, and the opacity on the group keeps it even. The arrows of
 * here and me mirror each other around x = 49, while arrowBold and arrowHollow repeat the same
 * path, so change such pairs together. The rows in hearts are x, y, size and turn.
 */
const drawn = {
  arrow: ['箭头', '指向', line('M6 50H92M70 30L93 50L70 70')],
  arrowCurved: ['弯箭头', '指向', line('M8 76C16 34 50 18 88 34M70 16L90 35L66 48')],
  arrowDown: ['下箭头', '指向', line('M50 6C46 36 54 60 50 92M30 70L50 94L70 70')],
  arrowLoop: ['绕圈箭头', '指向', line('M4 66C26 70 58 66 58 46C58 30 36 32 38 48C40 66 70 66 92 42M70 38L94 40L90 64')],
  arrowWavy: ['波浪箭头', '指向', line('M4 54C14 34 22 34 30 50S46 66 54 50S70 36 92 46M74 28L94 46L76 66')],
  arrowBold: ['粗箭头', '指向', patch('M4 38H56V18L96 50L56 82V62H4Z', white)],
  arrowHollow: ['空心箭头', '指向', line('M4 38H56V18L96 50L56 82V62H4Z', 3)],
  arrowDashed: ['虚线箭头', '路线 指向', line('M6 84C20 40 50 30 86 26', 3.4).replace('<path', '<path stroke-dasharray="9 8"') + line('M66 10L90 25L72 46')],
  arrowPaper: ['纸飞机', '路线 出发', line('M4 86C16 96 40 90 40 74C40 62 26 64 28 76C30 88 50 78 56 66', 2).replace('<path', '<path stroke-dasharray="5 5"') + line('M52 46L96 10L82 66L68 52L52 46ZM68 52L96 10M68 52L66 68L74 58', 2.6)],
  ring: ['圈出', '圆圈 标注', line('M58 18C26 12 4 30 6 52C8 76 34 86 58 82C86 78 98 58 92 40C86 22 62 12 34 20', 3)],
  ringDouble: ['双圈', '圆圈 标注', line('M52 14C24 14 6 32 8 54C12 78 40 86 62 80C88 72 98 50 88 32C78 14 44 8 24 22C6 36 6 62 24 76C42 90 74 86 88 68', 2.2)],
  underline: ['划线', '下划线 标注', line('M4 44C34 38 66 38 96 42M10 58C40 52 68 52 88 56', 3)],
  scribble: ['涂画线', '下划线 标注', line('M4 54L16 40L22 60L34 38L42 62L54 38L62 60L74 40L80 58L94 44', 2.8)],
  highlight: ['荧光笔', '高亮 标注', `<g opacity="0.5">${line('M8 50H92M8 58H92M8 42H92', 12)}</g>`],
  tick: ['对勾', '正确 完成', line('M8 54L36 84L92 16', 7)],
  cross: ['打叉', '错误', line('M16 14L86 88M84 16L14 86', 7)],
  exclaim: ['感叹', '惊讶 注意', line('M30 10L38 62M58 8L58 62M86 14L76 62', 6) + dot(40, 80, 4.4, white) + dot(58, 80, 4.4, white) + dot(74, 80, 4.4, white)],
  question: ['问号', '疑问', line('M28 32C28 4 74 6 72 34C70 52 50 50 50 68', 7) + dot(50, 87, 5.4, white)],
  burst: ['惊喜线', '放射 强调', line('M50 6V28M24 14L34 33M76 14L66 33M6 36L25 43M94 36L75 43', 5)],
  brackets: ['括号', '标注', line('M22 8C6 10 10 36 8 44C8 50 4 50 4 50C4 50 8 50 8 56C10 64 6 90 22 92M78 8C94 10 90 36 92 44C92 50 96 50 96 50C96 50 92 50 92 56C90 64 94 90 78 92', 3)],
  quotes: ['引号', '引用 句子', patch('M8 62C6 38 18 22 38 18L41 26C30 30 26 38 26 44C36 43 42 50 42 59C42 68 35 74 26 74C14 74 9 68 8 62ZM56 62C54 38 66 22 86 18L89 26C78 30 74 38 74 44C84 43 90 50 90 59C90 68 83 74 74 74C62 74 57 68 56 62Z', white)],
  here: ['在这里', '指向 标注', letters('在这里', 46, 34, 30, { font: hands.running }) + line('M50 48C56 62 66 72 84 78M68 86L86 79L78 62', 3)],
  me: ['这是我', '指向 标注', letters('这是我', 54, 34, 30, { font: hands.running }) + line('M48 48C42 62 32 72 14 78M30 86L12 79L20 62', 3)],
  heart: ['手绘心', '爱心 喜欢', line('M50 88C22 66 6 48 10 28C14 12 40 10 50 32C58 10 86 10 90 28C94 50 76 68 46 92', 4)],
  hearts: ['小心心', '爱心 喜欢', [[34, 62, 1.5, -12], [74, 34, 1, 14], [78, 76, 0.6, 8]].map(([x, y, size, turn]) => at(x, y, patch('M0 16C-20 2 -18 -14 -9 -14C-4 -14 -1 -11 0 -7C1 -11 4 -14 9 -14C18 -14 20 2 0 16Z', white), { size, turn })).join('')],
  spiral: ['螺旋', '晕 卷', line(curl([50, 50], 42, { turns: 3, inner: 0.06 }), 3.6)],
  sparks: ['光芒', '闪闪 强调', line('M20 50H4M80 50H96M50 20V4M50 80V96M30 30L18 18M70 30L82 18M30 70L18 82M70 70L82 82', 4)],
};

/**
 * Turns each table entry into a sticker and puts the shared search words first. The hand-drawn
 * treatment happens here, after all the parts of a mark have been joined.
 */
export const stickers = Object.entries(drawn).map(([name, [title, words, drawing]]) => ({
  name, title, words: `标注 箭头 手绘 ${words}`, tint: true, drawing: pen(drawing),
}));
