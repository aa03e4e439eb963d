/** The works that were being made when the app was closed: offered at the next start. */
import { alerts } from '@/platform/alerts';
import { uniqueName } from '@/platform/fileNames';
import { bringFontsOf } from '@/services/fontDownload';
import { Navigator } from '@/services/navigation/Navigator';
import { toastUnkept } from '@/services/storageFull';
import { Tools } from '@/services/Tools';
import { type KeptDraft, takeApart } from '@/templates/draftRecords';

const broken = '抱歉，草稿箱数据错误，无法恢复';

/** Loaded when a draft is asked for, so that the first page stays small. */
export const draftStore = { load: () => import('@/templates/drafts') };

type Store = Awaited<ReturnType<typeof draftStore.load>>;

export async function checkDraft(): Promise<void> {
  const store = await draftStore.load().catch(() => null);
  const [draft, ...below] = (await store?.workingDraft.readLeft().catch(() => [])) ?? [];
  if (!store || !draft) return;
  // One editor lay over others. The last to go into the box stands on top there.
  for (const other of below.reverse()) await file(other, store).catch(() => undefined);
  const question = below.length > 0 ? '是否恢复最近的内容？其余的已保存至“我的”->“草稿箱”' : '是否恢复草稿箱内容？';
  alerts.show('您有未完成的草稿箱内容', question, [
    { text: '先暂存', onPress: () => saveDraft(draft, store) },
    { text: '丢弃草稿箱内容', onPress: () => removeDraft(draft, store) },
    { text: '恢复草稿箱内容', onPress: () => restoreDraft(draft) },
  ]);
}

/** Files a working draft in the draft box. It stays where it is until that is done. */
async function file(draft: KeptDraft, { putAside, workingDraft }: Store) {
  await putAside(draft);
  void workingDraft.remove(draft.publicationId);
}

async function saveDraft(draft: KeptDraft, store: Store) {
  if (!draft.version && !draft.template) return Tools.toast('没有找到保存的内容');
  try {
    await file(draft, store);
  } catch (failure) {
    return toastUnkept(failure, '草稿没有保存成功，下次打开时可以再试');
  }
  Tools.toast('已保存至“我的”->“草稿箱”');
}

function removeDraft({ publicationId }: KeptDraft, { workingDraft }: Store) {
  void workingDraft.remove(publicationId);
  Tools.toast('草稿箱内容已经清除');
}

/**
 * Opens a draft in the editor that it comes from: the working one, or one from the draft box. It may be
 * published already, when only the answer was lost: its name lets it take that work's place.
 */
export function restoreDraft(kept: KeptDraft | null): void {
  // By this name the editors know that they go on with a draft. Old ones have none.
  const draft = kept && { ...kept, publicationId: kept.publicationId ?? uniqueName() };
  if (draft?.version === 'v2') {
    const { made, work } = takeApart(draft);
    bringFontsOf(made);
    new Navigator().push('photoEditorIndex', { template: made, ...work });
  } else if (draft?.version === 'album') {
    const { work } = takeApart(draft);
    const { video, pictures = [] } = work.choices ?? {};
    const image = pictures.filter((picture) => typeof picture === 'object').find(({ type }) => type === 'works-photo');
    // The album hasn't got what was made here.
    const beginning = image ? { hasWorksPhoto: true, image } : { startFromPublish: true };
    new Navigator().push(video ? 'worksPublish' : 'worksPublishImages', { ...beginning, ...work });
  } else if (draft?.template) {
    new Navigator().push('photoWorking', draft);
  } else {
    Tools.toast(broken);
  }
}
