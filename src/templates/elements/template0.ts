/**
 * The default template, for pictures that start with a photo: the photo on a plain canvas, with the user's signature
 * below.
 */
import type { ComponentDefinition, TemplateBody } from '@/api/catalogue';

import { deepFreeze } from '../plainRecords';

/**
 * The user's change is stored apart from the photo's own width, so setting it to 0 restores the
 * original: 200 with a change of -50 is drawn at 150.
 */
const width = '{compute({width}+{widthAdjust})}';
const height = '{compute({height}+{heightAdjust})}';
/**
 * The outer box cuts the corners off, and "cover" crops the photo instead of distorting it when
 * only one side has been changed.
 */
const picture = `
  <div style="overflow:hidden;border-radius:{borderRadius}">
    <img src="{componentImage}" width="${width}" height="${height}" resize-mode="cover">
  </div>`;

/**
 * Calculates a side of the Android shadow picture. `side` must be the name of a data entry that
 * has a matching "Adjust" entry. For a photo 200 wide and a radius of 10 the result is 228: the
 * photo starts at 10, so 18 remain beyond its far edge.
 */
const shadowSide = (side: string) => `{compute({${side}}+{${side}Adjust}+{shadowRadius}*2.8)}`;

/**
 * Draws the photo in one of three ways. Without a shadow radius it stands alone. On iOS the shadow
 * belongs to a view around the clipping box, because a view that clips its content would also clip
 * its own shadow. Elsewhere a tinted picture is stretched behind the photo; it stays in the normal
 * flow and the photo is placed absolutely on top of it. The default '{image}' of `componentImage`
 * is also what forOthers searches for when it decides whether a work still shows its photo.
 */
const image: ComponentDefinition = {
  type: 'component-image',
  adjustable: false,
  data: {
    width: { default: 200, type: 'int' },
    height: { default: 200, type: 'int' },
    widthAdjust: { default: 0, type: 'int' },
    heightAdjust: { default: 0, type: 'int' },
    borderRadius: { default: 0, type: 'int' },
    shadowColor: { default: '#000000', type: 'string' },
    shadowRadius: { default: 0, type: 'int' },
    componentImage: { default: '{image}', type: 'string' },
  },
  fields: [
    { type: 'size', name: 'widthAdjust', subject: '图片宽度', min: -200, max: 200 },
    { type: 'size', name: 'heightAdjust', subject: '图片高度', min: -200, max: 200 },
    {
      type: 'shape',
      subType: 'size',
      name: 'borderRadius',
      subject: '图片圆角',
      min: 0,
      max: 200,
      maxWithViewBoxWidth: true,
    },
    { type: 'shape', subType: 'size', name: 'shadowRadius', subject: '阴影半径', min: 0, max: 20 },
    { type: 'shape', subType: 'color', name: 'shadowColor', subject: '阴影颜色', opacity: 255 },
  ],
  html: `
    <touchable>
      <display if="!shadowRadius">${picture}</display>
      <display if="shadowRadius && isIOS">
        <view style="border-radius:{borderRadius};shadow-color:{shadowColor};shadow-radius:{shadowRadius};shadow-opacity:0.5;shadow-offset-width:0;shadow-offset-height:2">${picture}</view>
      </display>
      <display if="shadowRadius && isAndroid">
        <img src="shadow" width="${shadowSide('width')}" height="${shadowSide('height')}" resize-mode="stretch" tint-color="{shadowColor}" pan-zoom="false">
        <div style="position:absolute;top:{shadowRadius};left:{shadowRadius}">${picture}</div>
      </display>
    </touchable>`,
};

/**
 * Comes first in the template's markup, so that the photo and the elements are drawn above it. It
 * fills the view box and therefore hides the template's own #fafafa wherever its colour is opaque.
 */
const background: ComponentDefinition = {
  data: { canvasBackgroundColor: { default: '#f2f2f2', type: 'string' } },
  html: '<div style="width:{viewboxWidth};height:{viewboxHeight};background-color:{canvasBackgroundColor}"></div>',
};

/**
 * The default template. It is shared and frozen: an editor works on a copy, to which it adds the view box of the photo.
 */
export const template0: TemplateBody = deepFreeze({
  name: 'template0',
  type: 'default-template',
  adjustCanvas: true,
  tips: '单击图片，然后可挪动图片位置，可设置图片大小、圆角和阴影',
  components: { image, background },
  html: `
    <div style="width:{viewboxWidth};height:{viewboxHeight};background-color:#fafafa">
      <div style="position:absolute;top:0;left:0;width:{viewboxWidth};height:{viewboxHeight}">
        <component name="background" draggable="false"></component>
      </div>
      <div style="position:absolute;top:{compute({adjustHeight}/2)};left:{compute({adjustWidth}/2)}">
        <component name="image" draggable="true"></component>
      </div>
      {elements}
      <div rel="preset-watermark" style="position:absolute;bottom:{watermarkBottom};right:{watermarkRight}">
        <component name="Watermark" type="html" draggable="true" align="bottom-right"></component>
      </div>
    </div>`,
});
