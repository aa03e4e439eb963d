/** The tools in the photo editor's toolbar, from left to right. */
import type { TemplateBody } from '@/api/catalogue';
import addWords from '~assets/images/pe_toolbar_add_words_off.png';
import aiText from '~assets/images/pe_toolbar_ai_text.png';
import composition from '~assets/images/pe_toolbar_composition_off.png';
import imageEdit from '~assets/images/pe_toolbar_image_edit_off.png';
import image from '~assets/images/pe_toolbar_image_off.png';
import sticker from '~assets/images/pe_toolbar_sticker_off.png';
import template from '~assets/images/pe_toolbar_template_off.png';
import newText from '~assets/images/pe_toolbar_text.png';
import marks from '~assets/images/pe_toolbar_watermark_off.png';

import type { PictureRecord } from '../../component';
import type { PhotoDocument } from '../document/types';
import { createArtText } from '../kinds/artText/record';
import { AiTextTool } from './AiTextTool';
import { CanvasPanel } from './CanvasPanel';
import { ElementSheet, StickerPanel } from './elements/ElementSheet';
import { MarksPanel } from './MarksPanel';
import { NewTextPanel } from './NewTextPanel';
import { RetouchTool } from './RetouchTool';
import { SignaturePanel } from './SignaturePanel';
import type { Tool, ToolProps } from './tool';

export const tools: Tool[] = [
  { title: '模板', icon: template, use: chooseTemplate },
  { title: 'AI加字', icon: aiText, Button: AiTextTool },
  { title: '加字', icon: addWords, hasOwnColors: true, use: addText },
  { title: '构图', icon: composition, Sheet: CanvasPanel },
  { title: '修图', icon: imageEdit, Button: RetouchTool },
  { title: '贴纸', icon: sticker, Sheet: StickerPanel },
  { title: '加图', icon: image, use: pickImage },
  { title: '水印', icon: marks, Sheet: MarksPanel },
  { title: '签名', icon: marks, isUnlisted: true, Sheet: SignaturePanel },
  { title: '元素', icon: sticker, isUnlisted: true, Sheet: ElementSheet },
  { title: '新建文字', icon: newText, isUnlisted: true, Sheet: NewTextPanel },
];

function chooseTemplate({ navigator, canvas }: ToolProps) {
  const _parent = { setTemplate: (chosen: TemplateBody | PhotoDocument) => canvas().onSetTemplate(chosen) };
  navigator.push('templateList', { _parent, poemMode: false });
}

function addText({ canvas }: ToolProps) {
  canvas().onAddComponent(createArtText());
}

function pickImage({ navigator, canvas }: ToolProps) {
  const _parent = { selectImage: (picture: PictureRecord) => canvas().onAddImage(picture) };
  navigator.push('imagePicker', { from: 'template', _parent });
}
