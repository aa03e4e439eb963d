/*
 * Renders short pieces of markup to native components and checks the texts and styles that come
 * out. The real parsers run first, so a fault in them also shows up here. Styles are compared
 * after merging, since the renderer passes nested arrays of them. The table at the end checks the
 * style parser alone.
 */
import { render, screen } from '@testing-library/react-native';
import { StyleSheet, View } from 'react-native';

import { system } from '@/platform/system';

import { parseCssStyle } from './cssStyle';
import { Markup, type Tags } from './Markup';
import { parseMarkup } from './tree';

jest.mock('expo-font', () => ({
  ...jest.requireActual('expo-font'),
  // Only this exact family name counts as loaded, which the test for Android relies on.
  isLoaded: (family: string) => family === 'Ma Shan Zheng',
}));

const draw = (html: string, tags?: Tags) => render(<Markup nodes={parseMarkup(html)} tags={tags} />);

/**
 * `getByText` throws unless exactly one element matches, so a text must be unique within its test.
 */
const styleOf = (text: string) => StyleSheet.flatten(screen.getByText(text).props.style);

it('renders adjacent texts as one paragraph, which inherits the style of its box', () => {
  draw(`<div style="color:#c04633;font-size:12">
      # 苏州 · <span style="font-weight:bold">吴中</span><br>&lt;b&gt;
      <div style="font-size:20">月</div>
    </div>`);
  // The inner `div` ends the paragraph, and the line breaks with indentation around the text
  // disappear.
  expect(screen.getByText('# 苏州 · 吴中\n<b>')).toBeTruthy();
  expect(styleOf('月')).toMatchObject({ color: '#c04633', fontSize: 20 });
});

it('renders bold text within its line', () => {
  draw('<div>宜<b>饮茶</b>，<i>忌</i>远行</div>');
  expect(screen.getByText('宜饮茶，忌远行')).toBeTruthy();
  expect(styleOf('饮茶')).toMatchObject({ fontWeight: 'bold' });
});

it('applies all styles to a single span, and renders nothing for whitespace', () => {
  draw('<div> <div></div> <span style="width:80;padding:3">春</span> </div>');
  expect(styleOf('春')).toMatchObject({ width: 80, paddingLeft: 3 });
  expect(screen.queryAllByText(/^\s*$/)).toEqual([]);
});

it('keeps the font of bold text on Android if only one weight of the font is loaded', () => {
  jest.replaceProperty(system, 'os', 'android');
  draw(`<div style="font-family:Ma Shan Zheng">8<span style="font-weight:bold">℃ <span>晴</span></span></div>
    <div style="font-weight:bold">春 <span style="font-family:Ma Shan Zheng">夏</span></div>`);
  // Font and weight can come from different elements. `晴` has no style of its own and `夏` names
  // only the font, so both depend on `drawInline` passing the pair down. `春` has no font family
  // and stays bold.
  const weights = ['℃ 晴', '晴', '春 夏', '夏'].map((text) => styleOf(text).fontWeight);
  expect(weights).toEqual(['500', '500', 'bold', '500']);
});

it("renders tags with the editor's components, and only the contents of unknown tags", () => {
  const component = jest.fn(({ children }) => <View testID="place">{children}</View>);
  // Plain objects inherit a property named `constructor`. `drawElement` accepts only own
  // properties of the tags, so this one falls back to a box.
  draw('<constructor><component name="Date1" draggable="false"/>a</constructor>', { component });
  expect(component.mock.lastCall?.[0].attributes).toEqual({ name: 'Date1', draggable: 'false' });
  expect(screen.getByTestId('place')).toBeTruthy();
  expect(screen.getByText('a')).toBeTruthy();
});

it('renders decorated text despite invalid JSON in its settings', () => {
  draw(`<art-text json='{"fontSize":'>花</art-text>`);
  expect(screen.getByLabelText('花')).toBeTruthy();
});

// Names may be written with hyphens or in camel case. Unsupported or malformed declarations are
// dropped without affecting their neighbours. Of several radii the first one counts, and a later
// border style replaces the earlier one for the whole box.
it.each([
  ['width: 12px; height:50%; flex-direction : row', { width: 12, height: '50%', flexDirection: 'row' }],
  [
    'padding:1 2; margin: 0 auto',
    {
      paddingTop: 1,
      paddingRight: 2,
      paddingBottom: 1,
      paddingLeft: 2,
      marginTop: 0,
      marginRight: 'auto',
      marginBottom: 0,
      marginLeft: 'auto',
    },
  ],
  [
    "font-family:'Heiti SC', sans; lineHeight:22; letter-spacing:-1.5",
    { fontFamily: 'Heiti SC, sans', lineHeight: 22, letterSpacing: -1.5 },
  ],
  ['shadow-offset-height:2;shadowColor:#000', { shadowOffset: { width: 0, height: 2 }, shadowColor: '#000' }],
  ['position:fixed; background-image:url(http://a.b/c); top:; left:null; {android:{left:1}}; constructor:1; x', {}],
  [
    'background:#fff; text-decoration:underline; border-radius:6 6 0 0; transform:rotate(-5deg) scale(1.2)',
    {
      backgroundColor: '#fff',
      textDecorationLine: 'underline',
      borderRadius: 6,
      transform: [{ rotate: '-5deg' }, { scale: 1.2 }],
    },
  ],
  [
    'border:1px solid rgb(1, 2, 3); border-bottom: dashed 2',
    { borderWidth: 1, borderColor: 'rgb(1, 2, 3)', borderStyle: 'dashed', borderBottomWidth: 2 },
  ],
  ['border:12;radius:4', {}],
  [undefined, {}],
])('parses the style %s', (text, style) => {
  expect(parseCssStyle(text)).toEqual(style);
});
