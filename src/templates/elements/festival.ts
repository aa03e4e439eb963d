import type { ComponentDefinition } from '../records';

/** A wish for the Spring Festival. */
export const Chunjie1: ComponentDefinition = {
  name: 'Chunjie1',
  viewbox: { width: 158, height: 55 },
  preview: 'new-year',
  data: { color: { default: '#eedd97', type: 'color' } },
  fields: [
    { type: 'color', name: 'color', subject: '颜色', colors: ['#eedd97', '#ffffff', '#000000', '#c04633', '#FED714'] },
  ],
  html: `
    <touchable>
      <img src="new-year" width="158" height="55" resize-mode="contain" tint-color="{color}" pan-zoom="false">
    </touchable>`,
};
