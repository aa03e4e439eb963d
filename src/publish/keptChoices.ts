/** Choices that are kept from one work to the next. */
import { Settings } from '@/services/Settings';
import type { PublishChoices, SaveOption, TemplateOption } from '@/templates/draftRecords';

const key = 'works-publish-options';

interface KeptChoices {
  public: boolean;
  saveOption?: SaveOption;
  templateOption?: TemplateOption;
}

/** `canSave`: the pictures may also be saved to the album. */
export async function restoreChoices(canSave: boolean): Promise<Partial<PublishChoices>> {
  const kept = await Settings.getItem<KeptChoices>(key).catch(() => null);
  if (!kept) return {};
  return {
    isPublic: kept.public !== false,
    saveOption: canSave ? (kept.saveOption ?? 0) : 0,
    templateOption: kept.templateOption ?? 0,
  };
}

/** A work that can't be saved leaves the options for those that can as they are. */
export async function keepChoices({ isPublic, saveOption, templateOption }: PublishChoices, canSave: boolean) {
  await Settings.updateItem<KeptChoices>(key, (kept) => ({
    public: isPublic,
    saveOption: canSave ? saveOption : kept?.saveOption,
    templateOption: canSave ? templateOption : kept?.templateOption,
  })).catch(() => undefined);
}
