/** Elements that show something of the user: avatar, QR code, logo, stickers and location. */
import type { ComponentDefinition } from '@/api/catalogue';

import { font, textColor, textSize } from './controls';

/**
 * The border takes 2 units on each side, so the picture is 4 smaller than the box: 46 for the
 * default of 50. A radius of half the size, here 25, makes the box a circle at any size.
 * `{userAvatar}` isn't an entry of `data`, so it has to be supplied when the element is drawn.
 */
export const Avatar: ComponentDefinition = {
  name: 'avatar',
  type: 'avatar',
  scalable: false,
  data: {
    imageSize: { default: 50, type: 'int' },
    borderColor: { default: '#fff', type: 'color' },
  },
  fields: [
    { type: 'size', name: 'imageSize', subject: '头像大小', min: 30, max: 300 },
    { type: 'color', name: 'borderColor', subject: '边框颜色', opacity: 255 },
  ],
  html: `
    <touchable>
      <div style="width:{imageSize};height:{imageSize};overflow:hidden;border-width:2;border-color:{borderColor};border-radius:{compute({imageSize}/2)}">
        <img src="{userAvatar}" width="{compute({imageSize}-4)}" height="{compute({imageSize}-4)}" resize-mode="cover" pan-zoom="false">
      </div>
    </touchable>`,
};

/**
 * `name` is the name of a data entry and is used twice, bare in the condition and in braces as the
 * text. An empty text removes the whole block, so its margin leaves no gap beside the QR code. The
 * element must also have entries for the font, size and colour.
 */
const caption = (name: string) => `
  <display if="${name}">
    <div style="margin:6;align-items:center">
      <span style="text-align:center;font-family:'{font}';font-size:{size};color:{color}">{${name}}</span>
    </div>
  </display>`;

/**
 * `qrText2` stands above the picture and `qrText` below it, although the controls come in the
 * opposite order. By default, just the lower caption is visible. The size and colour apply to both
 * captions.
 */
export const QR: ComponentDefinition = {
  name: 'QR',
  type: 'qr',
  scalable: false,
  reusable: true,
  data: {
    userQR: { default: '', type: 'image' },
    qrText: { default: '二维码说明', type: 'string', nl2br: true },
    qrText2: { default: '', type: 'string', nl2br: true },
    imageSize: { default: 100, type: 'int' },
    size: { default: 13, type: 'int' },
    color: { default: '#fff', type: 'color' },
    font: { default: '', type: 'font' },
  },
  fields: [
    { type: 'text', name: 'qrText', subject: '二维码说明(底部)' },
    { type: 'text', name: 'qrText2', subject: '二维码说明(顶部)' },
    { ...textSize, min: 10, max: 50 },
    { type: 'size', name: 'imageSize', subject: '图片大小', min: 10, max: 500 },
    { ...textColor, opacity: 255 },
    { ...font, subject: '字体' },
  ],
  html: `
    <touchable>
      <div style="align-items:center">
        ${caption('qrText2')}
        <img src="{userQR}" width="{imageSize}" height="{imageSize}" resize-mode="contain" pan-zoom="false">
        ${caption('qrText')}
      </div>
    </touchable>`,
};

/**
 * The picture area is square, and `contain` keeps the proportions of the logo. At a size of 100, a
 * logo twice as wide as it is high is drawn 100 by 50, with free space above and below.
 */
export const Logo: ComponentDefinition = {
  name: 'Logo',
  type: 'logo',
  scalable: false,
  reusable: true,
  data: {
    userLogo: { default: '', type: 'image' },
    imageSize: { default: 100, type: 'int' },
  },
  fields: [{ type: 'size', name: 'imageSize', subject: '图片大小', min: 10, max: 500 }],
  html: `
    <touchable>
      <img src="{userLogo}" width="{imageSize}" height="{imageSize}" resize-mode="contain" pan-zoom="false">
    </touchable>`,
};

/** A sticker that the user has made. */
export const Sticker: ComponentDefinition = {
  name: 'Sticker',
  type: 'custom',
  scalable: false,
  reusable: true,
  data: {
    userSticker: { default: '', type: 'image' },
    imageSize: { default: 150, type: 'int' },
    ratio: { default: 1, type: 'float' },
  },
  fields: [{ type: 'size', name: 'imageSize', subject: '图片大小', min: 20, max: 600 }],
  html: `
    <touchable>
      <img src="{userSticker}" width="{imageSize}" height="{compute({ratio}*{imageSize})}" resize-mode="contain" pan-zoom="false">
    </touchable>`,
};

/**
 * The city decides whether there is a place at all: without it, the district and the address are
 * ignored, and a hint appears only while `isUnfinished` holds. With the city 苏州 alone, the text is
 * "# 苏州". A district adds a dot, the district and the address; an address without a district is
 * added after a dot by itself. The two inner conditions exclude each other, so the address can't
 * appear twice.
 */
export const Location: ComponentDefinition = {
  name: 'Location',
  type: 'location',
  preview: 'preview-location',
  scalable: false,
  location: true,
  data: {
    font: { default: 'Heiti', type: 'font' },
    color: { default: '#000', type: 'string' },
    size: { default: 12, type: 'float' },
    city: { default: '', type: 'string' },
    district: { default: '', type: 'string' },
    location: { default: '', type: 'string' },
  },
  fields: [
    font,
    textColor,
    { ...textSize, min: 8, max: 30 },
    { type: 'text', name: 'city', subject: '城市' },
    { type: 'text', name: 'district', subject: '区县' },
    { type: 'text', name: 'location', subject: '地址' },
  ],
  html: `
    <touchable>
      <div style="font-family:'{font}';font-size:{size};color:{color}">
        <display if="city">
          <span># {city}</span>
          <display2 if="district"><span> · {district}{location}</span></display2>
          <display2 if="!district && componentData.location"><span> · {location}</span></display2>
        </display>
        <display if="!city"><display2 if="isUnfinished"><span># 未获取到地址</span></display2></display>
      </div>
    </touchable>`,
};
