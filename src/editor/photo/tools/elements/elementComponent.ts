/** Converts elements of the service's library to components. The element's name determines the kind of component. */
import type { ElementRecord } from '@/api/catalogue';

import { convertDialogue, convertElement } from '../../document/convertTemplate';
import type { DocumentComponent } from '../../document/types';
import { createDate } from '../../kinds/date/record';
import { createImage, type ImageRecord } from '../../kinds/image/record';
import { createLine } from '../../kinds/line/record';
import { createSignature } from '../../kinds/signature/record';
import { createYinzhang } from '../../kinds/yinzhang/record';

/** The names of date elements. 打卡族7 and 打卡族8 are excluded, because they are only pictures. */
const isDate = /^(日期|打卡族(?![78]$))/;

/** Converts an element to a component. Returns undefined if the element has no content. */
export function componentOf(element: ElementRecord): DocumentComponent | undefined {
  const { name = '' } = element;
  if (name === '印章') return createYinzhang(0);
  if (name === '对话框') return convertDialogue(element);

  const component = convertElement(element);
  if (component?.type !== 'image') return component;
  if (name === '矩形框') return frame(component);
  if (name === '头像') return avatar(component);
  if (name === '组件工具-线') return createLine(component);
  if (name.startsWith('英文签名')) return createSignature(name, component);
  if (isDate.test(name)) return createDate(name, component);
  return component;
}

/** A frame, whose width and height can be changed independently. */
const frame = ({ data: { uri } }: ImageRecord): ImageRecord => ({
  ...createImage({ uri, resizeMode: 'stretch', viewbox: { width: 200, height: 100 } }),
  style: { width: 200, height: 100, tintColor: '#ffffff' },
  canChangeColor: true,
});

/** A corner radius that makes every avatar a circle: more than half of its side, even on large pictures. */
const round = 5000;

const avatar = (component: ImageRecord): ImageRecord => ({
  ...component,
  subType: 'avatar',
  containerStyle: { ...component.containerStyle, borderRadius: round, borderWidth: 4, borderColor: '#ffffff' },
  style: { ...component.style, borderRadius: round },
  disableShadow: false,
});
