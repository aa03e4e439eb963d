/** Choices that are kept from one work to the next. */
import { Settings } from '@/services/Settings';
import type { PublishChoices, SaveOption, TemplateOption } from '@/templates/draftRecords';

const key = 'works-publish-options';

interface KeptChoices {
  public: boolean;
  saveOption?: SaveOption;
  templateOption?: TemplateOption;
}

/** `fromPublish`: the screen was opened to publish, not to finish a picture that may also be saved. */
export async function restoreChoices(fromPublish: boolean): Promise<Partial<PublishChoices>> {
  const kept = await Settings.getItem<KeptChoices>(key).catch(() => null);
  if (!kept) return {};
  return {
    isPublic: kept.public !== false,
    saveOption: fromPublish ? 0 : (kept.saveOption ?? 0),
    templateOption: kept.templateOption ?? 0,
  };
}

/** A screen that was opened to publish leaves the options for finished pictures as they are. */
export async function keepChoices({ isPublic, saveOption, templateOption }: PublishChoices, fromPublish: boolean) {
  await Settings.updateItem<KeptChoices>(key, (kept) => ({
    public: isPublic,
    saveOption: fromPublish ? kept?.saveOption : saveOption,
    templateOption: fromPublish ? kept?.templateOption : templateOption,
  })).catch(() => undefined);
}
