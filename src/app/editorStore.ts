/** The editors' store. It loads when a draft is asked for, so that the first page stays small. */
import type { Draft } from '@/templates/drafts';
import type { ComponentDefinition } from '@/templates/records';
import type { TemplateData } from '@/templates/TemplateData';

export interface EditorStore {
  TemplateData: typeof TemplateData;
  Draft: typeof Draft;
  /** The built-in component that draws a watermark. */
  Watermark: ComponentDefinition;
}

export const editorStore = {
  async load(): Promise<EditorStore> {
    const [{ TemplateData }, { Draft }] = await Promise.all([
      import('@/templates/TemplateData'),
      import('@/templates/drafts'),
    ]);
    return { TemplateData, Draft, Watermark: TemplateData.getElement('Watermark') ?? {} };
  },
};
