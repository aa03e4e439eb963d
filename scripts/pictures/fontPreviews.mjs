/**
 * The previews in the list of fonts: for the service's fonts by id, and for the app's own, whose files are too large to
 * download for two characters. Fonts that aren't in an npm package must be installed (see
 * `assets/service/fonts/make-fonts.py`).
 */
import { text } from './ink.mjs';

const samples = {
  43: ['字體', 'Quillet Clerical'],
  167: ['字體', 'Quillet Stele'],
  163: ['字體', 'Quillet Round Seal'],
  161: ['字體', 'Quillet Running'],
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

const shipped = {
  font_shouji: ['字体', 'Zhi Mang Xing'],
  font_shufa: ['字体', 'Liu Jian Mao Cao'],
  font_zhushi: ['字体', 'Ma Shan Zheng'],
  font_zhuanti: ['字体', 'Quillet Seal'],
};

const draw = (folder) => ([name, [words, font, weight]]) => ({
  name, folder, width: 200, height: 200, scales: [1], colours: 16, dither: 0,
  drawing: text(words, 100, 130, 84, { colour: '#fff', font, weight, anchor: 'middle' }),
});

export const fontPreviews = [
  ...Object.entries(samples).map(draw('service/fonts')),
  ...Object.entries(shipped).map(draw('images')),
];
