/** The templates for adding a poem to a photo: pages with the photo, the poem, and place, day and weather. */
import oswald from '@expo-google-fonts/oswald/500Medium/Oswald_500Medium.ttf';

import type { ComponentDefinition, DataField, EditorField, TemplateBody } from '@/api/catalogue';
import type { FontRecord } from '@/api/fonts';
import { deployment } from '@/platform/deployment';
import { registerFonts } from '@/platform/shippedFonts';
import { deepFreeze } from '@/templates/plainRecords';

import type { MarkupPicture } from './document';

// Runs when the module is loaded, before a template can be handed out. The key is the same name as
// `family` in `narrow`.
registerFonts({ Oswald: oswald });

/** Both fonts are bundled with the app, so that the page can be rendered immediately. */
const plain: FontRecord = {
  id: 98,
  name: '思源黑体 普通',
  family: 'Heiti SC',
  isLocal: true,
  lineHeightScale: 1,
  fontWeight: 'normal',
};
const narrow: FontRecord = {
  id: 100000,
  name: 'Oswald',
  family: 'Oswald',
  isLocal: true,
  lineHeightScale: 1.2,
  fontWeight: 'normal',
};

/**
 * Without an argument the entry starts empty, and the `<display if>` conditions below leave out
 * the parts whose entry is empty.
 */
const text = (value = ''): DataField => ({ default: value, type: 'string' });

/**
 * `lettersFields` edits these three entries, and the markup reads them as `{font}`, `{size}` and
 * `{color}`. A name changed here has to change in all of these places.
 */
const letters = (size: number): Record<string, DataField> => ({
  font: { default: 'default', type: 'font' },
  size: { default: size, type: 'size' },
  color: { default: '#0f0f0f', type: 'color' },
});

/**
 * The types put the three fields under separate menu items. Because the colour has an `opacity`,
 * its control takes up a whole page.
 */
const lettersFields: EditorField[] = [
  { type: 'font', name: 'font', subject: '选择字体' },
  { type: 'size', name: 'size', subject: '文字大小', min: 6, max: 120 },
  { type: 'color', name: 'color', subject: '文字颜色', opacity: 255 },
];

/**
 * Fields of type `text` appear in the words panel as a single line that doesn't take verses from
 * the library.
 */
const written = (subject: string, name: string): EditorField => ({ type: 'text', name, subject });

/**
 * Leaves out the font size, because spans with the same look use `{size}` itself or a fraction of
 * it.
 */
const look = 'font-family:{font};color:{color}';
/**
 * Follows the size that the user sets: 11 gives 7.7.
 */
const small = 'font-size:{compute({size}*0.7)}';

// ------------------------------------------------------------ the poem

const poemData = (lineHeight: number): Record<string, DataField> => ({
  ...letters(11),
  content: { ...text('山光悦鸟性，潭影空人心。\n万籁此都寂，但余钟磬音。'), nl2br: true, dataType: 'sentence-content' },
  author: { ...text('常建 - 题破山寺后禅院'), nl2br: true, dataType: 'sentence-source' },
  lineHeight: { default: lineHeight, type: 'int' },
  letterSpacing: { default: 1, type: 'int' },
});

/**
 * The subtypes connect the fields with the verse library. A verse can be chosen in the field
 * `content`; the words panel then drops a pending edit of `author`. It doesn't write the new
 * author itself, because that entry has a `dataType` and follows the verse.
 */
const poemFields: EditorField[] = [
  { type: 'textarea', name: 'content', subject: '文本内容', subType: 'sentence-content' },
  { type: 'text', name: 'author', subject: '作者/来源', subType: 'sentence-source' },
];

/**
 * With the defaults of `poemBelow` and a font scale of 1, the line height is (11 + 6) * 1.2 =
 * 20.4. The author's line uses the same height although its letters are smaller, since the formula
 * reads `{size}` and not the reduced size.
 */
const line = `${look};letter-spacing:{letterSpacing};line-height:{compute(({size}+{lineHeight})*1.2*{lineHeightScale})}`;

/**
 * The poem as horizontal lines across the full page width of 375. The text starts at 50 and is 285
 * wide, which leaves 40 free on the right. Without an author, the second line and its margin are
 * dropped. The two spacing fields share one page of the menu, since neither needs a whole one.
 */
const poemBelow: ComponentDefinition = {
  defaultFont: plain,
  data: poemData(6),
  fields: [
    ...lettersFields,
    { type: 'align-space', name: 'lineHeight', subject: '行间距', min: 1, max: 60 },
    { type: 'align-space', name: 'letterSpacing', subject: '字间距', min: 1, max: 60 },
    ...poemFields,
  ],
  html: `
    <touchable>
      <div style="width:375;min-height:55;padding:20 0 14 50;background-color:#f8f8f8">
        <div style="width:285"><span style="font-size:{size};${line}">{content}</span></div>
        <display if="author">
          <div style="width:280;margin-top:5"><span style="text-align:right;font-size:{compute({size}*0.8)};${line}">{author}</span></div>
        </display>
      </div>
    </touchable>`,
};

/**
 * In vertical text the letter spacing becomes part of a scale, as a fraction of the font size:
 * with the defaults, 1.15 + 1 / 11 is about 1.24.
 */
const column = `${look};line-height:{lineHeight};line-height-scale:{compute(1.15+{letterSpacing}/{size})}`;

/**
 * The poem as columns, over the full page height of 450. The author comes first in the row and so
 * stands to the left of the poem, where vertical Chinese text ends. Line and letter spacing have
 * no fields here and keep their defaults of 5 and 1.
 */
const poemBeside: ComponentDefinition = {
  defaultFont: plain,
  data: poemData(5),
  fields: [...lettersFields, ...poemFields],
  html: `
    <touchable>
      <div style="height:450;min-width:55;padding:50 12 0 12;flex-direction:row;background-color:#f8f8f8">
        <display if="author">
          <div style="margin-right:12">
            <vertical version="2.0" style="height:340;align-items:flex-end" direction="right" font-style="font-size:{compute({size}*0.8)};${column}">{author}</vertical>
          </div>
        </display>
        <vertical version="2.0" style="height:340" direction="right" font-style="font-size:{size};${column}">{content}</vertical>
      </div>
    </touchable>`,
};

// ------------------------------------------------------------ place, date and camera settings

const placeFields = [
  ...lettersFields,
  written('城市', 'city2'),
  written('区县', 'district'),
  written('地点', 'location'),
  written('时间', 'dateTime'),
];

/**
 * `length` is the length of a line, or of a column in vertical text. `room` is the space for all lines or columns
 * together.
 */
const placeData = (day: string, length: number, room: number): Record<string, DataField> => ({
  ...letters(11),
  width: { default: length, type: 'int' },
  place: { ...text('{city2}{district}{location}'), room },
  city2: text(),
  district: text(),
  location: text(),
  dateTime: text(day),
});

/**
 * The place line is shown or left out by this one entry. An entry with this name also makes
 * `useMoment` request the location permission.
 */
const hasPlace = 'city2';

/**
 * `place` has no field of its own; the user edits the three entries from which it is put together.
 * The box is 10 wider than a line, to make up for the padding of 5 on both sides: 160 for a line
 * of 150.
 */
const placeAbove: ComponentDefinition = {
  defaultFont: narrow,
  data: placeData('{date1}', 150, 28),
  fields: placeFields,
  html: `
    <touchable>
      <div style="padding:5;width:{compute({width}+10)}">
        <display if="${hasPlace}"><span style="font-size:{size};${look}">{place}</span></display>
        <div style="margin-top:2"><span style="${small};${look}">{dateTime}</span></div>
      </div>
    </touchable>`,
};

/**
 * The date stands in a column to the left of the place. Because the text is vertical, the entry
 * `width` is used as the height of the place column, here 175.
 */
const placeBeside: ComponentDefinition = {
  defaultFont: narrow,
  data: placeData('{date6}', 175, 18),
  fields: placeFields,
  html: `
    <touchable>
      <div style="padding:5;flex-direction:row">
        <div style="margin:2 5 0 0"><vertical font-style="${small};${look};line-height:1">{dateTime}</vertical></div>
        <display if="${hasPlace}"><vertical style="height:{width}" direction="right" font-style="font-size:{size};${look};line-height:1">{place}</vertical></display>
      </div>
    </touchable>`,
};

/**
 * Shows the coordinates and the camera settings. If these are unknown, it shows the lunar date and the day of the week
 * instead. `rule` is the markup of a separating line.
 */
const notes = (rule: string): ComponentDefinition => ({
  defaultFont: narrow,
  data: {
    ...letters(11),
    latitude: text(),
    longitude: text(),
    exif: text(),
    lunar: text('农历{lunarDate}'),
    weekday: text('{weekDayFull}'),
  },
  fields: [...lettersFields, written('纬度', 'latitude'), written('经度', 'longitude'), written('相机参数', 'exif')],
  html: `
    <touchable>
      <div style="width:150;padding:5 10 5 5">
        <display if="latitude"><span style="text-align:right;font-size:{size};${look}">{latitude}·{longitude}</span></display>
        <display if="!latitude"><span style="text-align:right;font-size:{size};${look}">{lunar}</span></display>
        <div style="margin-top:2">
          <display if="exif"><span style="text-align:right;letter-spacing:1;${small};${look}">{exif}</span></display>
          <display if="!exif"><span style="text-align:right;letter-spacing:1;${small};${look}">{weekday}</span></display>
        </div>
        ${rule}
      </div>
    </touchable>`,
});

/**
 * The condition encloses everything, so without a temperature the icon isn't shown either. The
 * icon is tinted with the text colour and changes along with it. The host in its default address
 * is read once, when the module is loaded.
 */
const weather: ComponentDefinition = {
  defaultFont: narrow,
  data: {
    ...letters(11),
    temperature: text(),
    weather: text('晴'),
    weatherIcon: text(`${deployment.get('apiHost')}/api/templates/weather-icons?weather=%E6%99%B4`),
  },
  fields: [...lettersFields, written('温度', 'temperature')],
  html: `
    <touchable>
      <display if="temperature">
        <div style="width:60;padding:5;flex-direction:row;align-items:center;justify-content:flex-end">
          <span style="font-size:{size};${look}">{temperature}°</span>
          <img src="{weatherIcon}" width="20" height="20" resize-mode="contain" pan-zoom="false" tint-color="{color}">
        </div>
      </display>
    </touchable>`,
};

// ------------------------------------------------------------ photo, background and avatar

const photo = (width: number, height: number): ComponentDefinition => ({
  type: 'image',
  html: `<touchable><img src="{image}" width="${width}" height="${height}" resize-mode="cover"></touchable>`,
});

/**
 * A white area that keeps space free for the place, the notes and the weather, which are laid over
 * it.
 */
const ground = (width: number, height: number): ComponentDefinition => ({
  html: `<div style="width:${width};height:${height};background-color:#fff"></div>`,
});

/**
 * The radius is half of the side length, which makes a circle, and `overflow:hidden` cuts the
 * square picture to it.
 */
const avatar: ComponentDefinition = {
  html: `
    <touchable>
      <div style="width:28;height:28;border-radius:14;overflow:hidden">
        <img src="{userAvatar}" width="28" height="28" resize-mode="cover" pan-zoom="false">
      </div>
    </touchable>`,
};

/**
 * `name` has to be a key of the template's `components`. An argument for `more` replaces the
 * default completely, so callers that add an alignment have to repeat `draggable`.
 */
const slot = (name: string, style = '', more = 'draggable="false"') =>
  `<div style="${style}"><component name="${name}" ${more}></component></div>`;

/**
 * Absolute positions take these components out of the flow, so they don't shift the photo, the
 * poem or the header.
 */
const over = (name: string, place: string, more?: string) => slot(name, `position:absolute;${place}`, more);

/**
 * Both templates have the same name, so it can't be used to tell them apart.
 */
const shared = { name: 'Camera-1', disableImage: false };

/**
 * The width is fixed and the height follows the content: 110 for the header and 280 for the photo,
 * plus the poem between them. The avatar, 28 high and placed at 96, is centred on the lower edge
 * of the header. `{elements}` comes last, so that added elements lie on top. The object is frozen
 * because each landscape or square photo gets this same one.
 */
const landscapePoem: TemplateBody = deepFreeze<TemplateBody>({
  ...shared,
  viewbox: { width: 375, height: 0 },
  // New elements are placed on the white band at the top, where white ones couldn't be seen.
  elementDefaultColor: '#000',
  autoresize: 'height',
  components: {
    defaultimgsrc: photo(375, 280),
    header: ground(375, 110),
    sentence: poemBelow,
    location: placeAbove,
    geolocation: notes(
      '<div style="position:absolute;top:7;right:2;width:1;height:20;background-color:{color}"></div>',
    ),
    weather,
    avatar,
  },
  html: `
    <div style="width:375;background-color:#fff">
      ${slot('header')}
      ${slot('sentence')}
      ${slot('defaultimgsrc')}
      ${over('location', 'top:20;left:18')}
      ${over('geolocation', 'top:20;right:70', 'align="top-right" draggable="false"')}
      ${over('weather', 'top:20;right:10', 'align="top-right" draggable="false"')}
      ${over('avatar', 'top:96;left:20', 'draggable="true"')}
      {elements}
    </div>`,
});

/**
 * The counterpart with a fixed height: photo, poem and header stand side by side, and the width
 * grows with the columns of the poem. Photo and header take up 253 + 64 = 317 of it, and the poem
 * at least 55. The notes are the same horizontal component as in the other template, turned by 90
 * degrees and without a separating line.
 */
const portraitPoem: TemplateBody = deepFreeze<TemplateBody>({
  ...shared,
  viewbox: { width: 0, height: 450 },
  autoresize: 'width',
  components: {
    defaultimgsrc: photo(253, 450),
    header: ground(64, 450),
    sentence: poemBeside,
    location: placeBeside,
    geolocation: notes(''),
    weather,
    avatar,
  },
  html: `
    <div style="height:450;flex-direction:row;background-color:#fff">
      ${slot('defaultimgsrc')}
      ${slot('sentence')}
      ${slot('header')}
      ${over('location', 'top:44;right:12', 'align="top-right" draggable="false"')}
      ${over('geolocation', 'bottom:130;right:-44', 'align="bottom-right" rotate="90" draggable="false"')}
      ${over('weather', 'top:10;right:4', 'align="top-right" draggable="false"')}
      ${over('avatar', 'bottom:20;right:18', 'align="bottom-right" draggable="true"')}
      {elements}
    </div>`,
});

/** Returns the template for a photo. Square photos use the landscape template. */
export const poemTemplateFor = ({ width = 1, height = 1 }: Partial<MarkupPicture> = {}) =>
  width >= height ? landscapePoem : portraitPoem;
