/**
 * Samples of the fonts that the service supplies, as tiles of a font list show them; named by the font's
 * id. Those that no package has are drawn with the machine's (see `assets/service/fonts/make-fonts.py`).
 */
import { text } from './ink.mjs';

const samples = {
  43: ['字體', 'Kaisei Decol', 700],
  167: ['字體', 'Yuji Mai'],
  163: ['字體', 'Quillet Round Seal'],
  161: ['字體', 'KouzanBrushFontGyousyo'],
  66: ['字体', 'ZCOOL XiaoWei'],
  131: ['Abc', 'Great Vibes'],
  201: ['字体', 'Noto Serif CJK SC'],
  202: ['字体', 'Noto Serif CJK SC', 900],
  203: ['字体', 'LXGW WenKai'],
  204: ['字体', 'Smiley Sans'],
  205: ['字体', 'ZCOOL KuaiLe'],
  221: ['Abc', 'Playfair Display', 700],
  222: ['Abc', 'Pacifico'],
  223: ['Abc', 'Caveat', 700],
  224: ['Abc', 'Cinzel', 700],
};

export const fontPreviews = Object.entries(samples).map(([id, [words, font, weight]]) => ({
  name: id, folder: 'service/fonts', width: 200, height: 200, scales: [1], colours: 16, dither: 0,
  drawing: text(words, 100, 130, 84, { colour: '#fff', font, weight, anchor: 'middle' }),
}));
