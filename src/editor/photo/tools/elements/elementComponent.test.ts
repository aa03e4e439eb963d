import { User } from '@/models/User';

import { componentOf } from './elementComponent';

globalThis.User = new User();

const element = (name: string) => ({
  id: 7,
  name,
  content: {
    name,
    viewbox: { width: 90, height: 60 },
    html: '<img src="samples/a.png" tint-color="#ffffff" />',
  },
});

it.each([
  ['荷花', { type: 'image', elementId: 7, viewbox: { width: 90, height: 60 } }],
  ['印章', { type: 'yinzhang', data: { shapeIndex: 0 } }],
  [
    '矩形框',
    {
      type: 'image',
      canChangeColor: true,
      viewbox: { width: 200, height: 100 },
      data: { uri: 'samples/a.png' },
    },
  ],
  ['头像', { type: 'image', subType: 'avatar', containerStyle: { borderWidth: 4 } }],
  ['组件工具-线', { type: 'line', viewbox: { width: 250, height: 50 } }],
  ['日期5', { type: 'date', dateType: 'Date5', viewbox: { width: 90, height: 60 }, style: { color: '#fff' } }],
  ['打卡族2', { type: 'date', dateType: 'Date2', viewbox: { width: 90, height: 130 } }],
  ['打卡族3', { type: 'date', dateType: 'Date3', data: { taboo: '宜吃瓜' } }],
  ['英文签名10', { type: 'signature', signatureType: 'Signature10', data: { text: 'Signature', font: { id: 131 } } }],
  ['打卡族7', { type: 'image' }],
])('converts the element "%s" to a component', (name, component) => {
  expect(componentOf(element(name))).toMatchObject(component);
});

it('returns undefined for an element without content', () => {
  expect(componentOf({ id: 8, name: '空' })).toBeUndefined();
});
