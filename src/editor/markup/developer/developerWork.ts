/** The parameters with which the screens for template developers open the markup editor. */
import type { TemplateBody } from '@/api/catalogue';
import type { SentenceRecord } from '@/api/sentences';
import type { MarkupParams } from '@/editor/markup/screen/useWork';
import { quietLandscape } from '@/models/pickedPictures';
import { deployment } from '@/platform/deployment';

const sentence: SentenceRecord = {
  id: 10,
  content: '常记溪亭日暮，\n沉醉不知归路。\n兴尽晚回舟，\n误入藕花深处。',
  author: '李清照',
  source: '如梦令·常记溪亭日暮',
  type: 'feature',
};

/**
 * Returns the parameters for a template: with its own photo, or a placeholder if it has none, and always with the same
 * poem.
 */
export const workOn = (template: TemplateBody): MarkupParams => ({
  template,
  image: { ...quietLandscape, ...template.defaultImage },
  sentences: [sentence],
  isTrial: true,
});

const picture = (path: string) => deployment.get('apiHost') + path;

const ink = '#1b1b1b';

const poem = ['上邪', '我欲与君相知', '长命无绝衰', '山无陵', '江水为竭', '冬雷震震', '夏雨雪', '天地合', '乃敢与君绝'];

/** The template that opens if no developer is editing one. */
export const sampleTemplate = (): TemplateBody => ({
  name: 'chinese-styles-7',
  viewbox: { width: 375, height: 667 },
  defaultImage: { uri: picture('/samples/photos/painted-hills.jpg'), width: 1440, height: 1080 },
  components: {
    background: {
      html: `<div><img src="${picture('/samples/developer/paper.png')}" width="375" height="667" pan-zoom="false"></div>`,
    },
    image: {
      type: 'image',
      html: `<touchable><img src="{image}" width="329" height="329" resize-mode="cover" mask-image="${picture('/samples/developer/window.png')}"></touchable>`,
    },
    username: {
      html: '<touchable><text name="username" font="Zhuanti" font-size="41" color="#b21818" max-length="4" height="400" vertical-align="left">{username}</text></touchable>',
    },
    subject: {
      html: `<touchable><text name="subject" font-size="14" color="${ink}" height="400" vertical-align="right">《上邪》</text></touchable>`,
    },
    content: {
      html: `<touchable><text name="content" font-size="14" color="${ink}" line-height="3" height="400" vertical-align="right">${poem.join('\n')}</text></touchable>`,
    },
    line: {
      html: `<div style="padding:5"><div style="width:2;height:245;border-left-width:0.5;border-color:${ink}"></div></div>`,
    },
  },
  html: `
    <div style="width:375;height:667">
      <div style="position:absolute;top:0;left:0"><component name="background" draggable="false"></component></div>
      <div style="position:absolute;top:63;left:23"><component name="image" draggable="false"></component></div>
      <div style="position:absolute;top:30;left:310"><component name="username" draggable="true"></component></div>
      <div style="position:absolute;top:418;right:35"><component name="subject" draggable="true" align="top-right"></component></div>
      <div style="position:absolute;top:435;right:85"><component name="content" draggable="true" align="top-right"></component></div>
      <div style="position:absolute;bottom:-5;right:29"><component name="line" draggable="true" align="bottom-right"></component></div>
      {elements}
    </div>`,
});
