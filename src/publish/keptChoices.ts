/** Stores the options of a work as defaults for the next work. */
import { Settings } from '@/services/Settings';
import type { PublishChoices, SaveOption, TemplateOption } from '@/templates/draftRecords';

const key = 'works-publish-options';

interface KeptChoices {
  public: boolean;
  saveOption?: SaveOption;
  templateOption?: TemplateOption;
}

/** `fromPublish`: whether the form was opened only to publish, and not to finish a picture that can also be saved. */
export async function restoreChoices(fromPublish: boolean): Promise<Partial<PublishChoices>> {
  const kept = await Settings.getItem<KeptChoices>(key).catch(() => null);
  if (!kept) return {};
  return {
    isPublic: kept.public !== false,
    saveOption: fromPublish ? 0 : (kept.saveOption ?? 0),
    templateOption: kept.templateOption ?? 0,
  };
}

/**
 * Stores the options. A form that was opened only to publish doesn't change the stored options for finished pictures.
 */
export async function keepChoices({ isPublic, saveOption, templateOption }: PublishChoices, fromPublish: boolean) {
  await Settings.updateItem<KeptChoices>(key, (kept) => ({
    public: isPublic,
    saveOption: fromPublish ? kept?.saveOption : saveOption,
    templateOption: fromPublish ? kept?.templateOption : templateOption,
  })).catch(() => undefined);
}
