/** Loads the sections of the template catalogue. Those in local storage are shown until the service responds. */
import type { TemplateGroup, TemplateRecord } from '@/api/templates';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import { Settings } from '@/services/Settings';

/** Returns the storage key for the sections. Each editor has its own templates. */
const keyOf = (poemMode?: boolean) => ['templates-index', poemMode].filter((part) => part !== undefined).join('-');

/** Returns the templates that have a preview picture. Lists can't show others. */
export const withPicture = (templates: TemplateRecord[] = []) => templates.filter(({ imageThumb }) => imageThumb);

export function useTemplateGroups(poemMode?: boolean) {
  const key = keyOf(poemMode);
  const fresh = useLoad(async () => {
    const { templates } = await ask(API.templates.index, { poemMode });
    Settings.setItem(key, templates).catch(() => undefined);
    return templates;
  });
  const kept = useLoad(() => Settings.getAnswer<TemplateGroup[]>(key));
  return { ...fresh, groups: fresh.value ?? kept.value ?? [] };
}
