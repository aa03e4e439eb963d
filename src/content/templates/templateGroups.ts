/** The catalogue's sections: those of the last time at once, then what the service has now. */
import type { TemplateGroup } from '@/api/templates';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { Config } from '@/services/Config';
import { API } from '@/services/endpoints';

const key = 'templates-index';

async function load(): Promise<TemplateGroup[]> {
  const { templates } = await ask(API.templates.index);
  Config.setItem(key, templates).catch(() => undefined);
  return templates;
}

export function useTemplateGroups() {
  const fresh = useLoad(load);
  const kept = useLoad(() => Config.getItem<TemplateGroup[]>(key));
  return { ...fresh, groups: fresh.value ?? kept.value ?? [] };
}
