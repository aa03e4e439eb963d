/** The catalogue's sections: those of the last time at once, then what the service has now. */
import type { TemplateGroup, TemplateRecord } from '@/api/templates';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import { Settings } from '@/services/Settings';

/** Each editor has its own. */
const keyOf = (poemMode?: boolean) => ['templates-index', poemMode].filter((part) => part !== undefined).join('-');

/** Those that a list can show. */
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
