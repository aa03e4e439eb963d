/** Offers to restore the works that the user was editing when the app was closed. */
import { alerts } from '@/platform/alerts';
import { uniqueName } from '@/platform/fileNames';
import { bringFontsOf } from '@/services/fontDownload';
import { Navigator } from '@/services/navigation/Navigator';
import { toastUnkept } from '@/services/storageFull';
import { Tools } from '@/services/Tools';
import { type KeptDraft, takeApart } from '@/templates/draftRecords';

const broken = '抱歉，草稿箱数据错误，无法恢复';

/** Loads the drafts module on demand, which keeps the script of the first page small. */
export const draftStore = { load: () => import('@/templates/drafts') };

type Store = Awaited<ReturnType<typeof draftStore.load>>;

export async function checkDraft(): Promise<void> {
  const store = await draftStore.load().catch(() => null);
  const [draft, ...below] = (await store?.workingDraft.readLeft().catch(() => [])) ?? [];
  if (!store || !draft) return;
  // Several editors were open on top of each other. The draft box lists the latest entry first, so the draft of the
  // lowest editor is moved there first.
  for (const other of below.reverse()) await file(other, store).catch(() => undefined);
  const question = below.length > 0 ? '是否恢复最近的内容？其余的已保存至“我的”->“草稿箱”' : '是否恢复草稿箱内容？';
  alerts.show('您有未完成的草稿箱内容', question, [
    { text: '先暂存', onPress: () => saveDraft(draft, store) },
    { text: '丢弃草稿箱内容', onPress: () => removeDraft(draft, store), isFinal: true },
    { text: '恢复草稿箱内容', onPress: () => restoreDraft(draft) },
  ]);
}

/** Moves a working draft to the draft box. The working draft is deleted only after the draft box has stored it. */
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
 * Opens a working draft, or a draft from the draft box, in the editor that created it. The draft may have been
 * published already, if only the response was lost. Its publication id then makes the service replace that work instead
 * of publishing a second one.
 */
export function restoreDraft(kept: KeptDraft | null): void {
  // The publication id tells the editors that they continue a draft. In the draft box, drafts of earlier versions have
  // no such id.
  const draft = kept && { ...kept, publicationId: kept.publicationId ?? uniqueName() };
  if (draft?.version === 'v2') {
    const { made, work } = takeApart(draft);
    bringFontsOf(made);
    new Navigator().push('photoEditorIndex', { template: made, ...work });
  } else if (draft?.version === 'album') {
    const { work } = takeApart(draft);
    const { video, pictures = [] } = work.choices ?? {};
    const image = pictures.filter((picture) => typeof picture === 'object').find(({ type }) => type === 'works-photo');
    // A picture that was made in the app isn't in the photo album, so the publish screen receives the picture itself.
    const beginning = image ? { hasWorksPhoto: true, image } : { startFromPublish: true };
    new Navigator().push(video ? 'worksPublish' : 'worksPublishImages', { ...beginning, ...work });
  } else if (draft?.template) {
    new Navigator().push('photoWorking', draft);
  } else {
    Tools.toast(broken);
  }
}
