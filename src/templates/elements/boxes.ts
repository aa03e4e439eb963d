/** A box with a picture that the user chooses, and a coloured rectangle. */
import type { ComponentDefinition, EditorField } from '@/api/catalogue';

/**
 * A base for two controls; each element adds the name of its own data entry, `imageOpacity` for
 * Image and `size` for Rectangle. The minimum of 0.3 keeps the user from making a box invisible
 * with it.
 */
const opacity: EditorField = { type: 'size', name: '', subject: '透明度', min: 0.3, max: 1 };
const borderWidth: EditorField = {
  type: 'shape',
  subType: 'size',
  name: 'borderWidth',
  subject: '边框宽度',
  min: 0,
  max: 50,
};
const borderColor: EditorField = {
  type: 'shape',
  subType: 'color',
  name: 'borderColor',
  subject: '边框颜色',
  opacity: 255,
};
/**
 * At the default size of 200 by 200, the maximum of 100 turns a box without a border into a
 * circle.
 */
const radius: EditorField = { type: 'shape', subType: 'size', name: 'radius', subject: '圆角', min: 0, max: 100 };

/**
 * An element that uses this style must have data entries for all three placeholders. The hidden
 * overflow is what cuts a picture off at the rounded corners.
 */
const frame = 'overflow:hidden;border-width:{borderWidth};border-color:{borderColor};border-radius:{radius}';

/**
 * Draws one of three things: the picture if there is one, a hint while `isUnfinished` holds, or
 * else an empty `touchable`. The height follows from the width, so an `imageSize` of 200 with a
 * `ratio` of 0.75 gives 200 by 150. Neither `ratio` nor `componentImage` has a control here, so
 * both must be set together by whatever supplies the picture.
 */
export const Image: ComponentDefinition = {
  name: 'Image',
  type: 'image',
  adjustable: false,
  scalable: false,
  reusable: true,
  data: {
    imageSize: { default: 200, type: 'int' },
    ratio: { default: 1, type: 'float' },
    componentImage: { default: '', type: 'image' },
    borderWidth: { default: 0, type: 'int' },
    borderColor: { default: '#000', type: 'string' },
    radius: { default: 0, type: 'float' },
    imageOpacity: { default: 1, type: 'float' },
  },
  fields: [
    { type: 'size', name: 'imageSize', subject: '图片大小', min: 20, max: 600 },
    borderColor,
    borderWidth,
    radius,
    { ...opacity, name: 'imageOpacity' },
  ],
  html: `
    <touchable active-opacity="1">
      <display if="componentImage">
        <div style="${frame};opacity:{imageOpacity}">
          <img src="{componentImage}" width="{imageSize}" height="{compute({ratio}*{imageSize})}" resize-mode="contain" pan-zoom="false">
        </div>
      </display>
      <display if="!componentImage">
        <display2 if="isUnfinished">
          <div style="width:{imageSize};height:{compute({ratio}*{imageSize})};align-items:center;justify-content:center;background-color:#fff;border-width:1;border-color:#ccc">
            <span style="font-size:14;color:#aaa">单击设置图片格式</span>
          </div>
        </display2>
      </display>
    </touchable>`,
};

/**
 * `size` holds the opacity here, not a dimension. The hint depends on both sides being exactly
 * 200, which stands for a rectangle that hasn't been resized: a width of 300 hides it, even while
 * the element is selected. If the default width or height changes, the condition in the markup has
 * to change with it.
 */
export const Rectangle: ComponentDefinition = {
  name: 'Rectangle',
  adjustable: true,
  scalable: false,
  reusable: true,
  data: {
    width: { default: 200, type: 'int' },
    height: { default: 200, type: 'int' },
    color: { default: '#fff', type: 'string' },
    size: { default: 1, type: 'float' },
    borderWidth: { default: 0, type: 'int' },
    borderColor: { default: '#000', type: 'string' },
    radius: { default: 0, type: 'float' },
  },
  fields: [
    { type: 'color', name: 'color', subject: '背景色', opacity: 255 },
    { type: 'size', name: 'width', subject: '宽度', min: 20, max: 500 },
    { type: 'size', name: 'height', subject: '高度', min: 20, max: 500 },
    { ...opacity, name: 'size' },
    borderWidth,
    borderColor,
    radius,
  ],
  html: `
    <touchable active-opacity="1">
      <div style="width:{width};height:{height};align-items:center;justify-content:center;background-color:{color};opacity:{size};${frame}">
        <display if="width == 200 && componentData.height == 200">
          <display2 if="isSelected"><span style="font-size:16;color:#aaa">单击设置矩形格式</span></display2>
        </display>
      </div>
    </touchable>`,
};
