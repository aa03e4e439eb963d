/** The picture that was being made when the app was closed: offered at the next start. */
import { alerts } from '@/platform/alerts';
import { Images, type PictureRecord } from '@/services/Images';
import { Navigator } from '@/services/navigation/Navigator';
import { toastUnkept } from '@/services/storageFull';
import { Tools } from '@/services/Tools';
import { draftEntry } from '@/templates/draftEntry';
import type { KeptDraft } from '@/templates/records';

import { type EditorStore, editorStore } from './editorStore';
import { editorParams } from './templateDraft';

const broken = '抱歉，草稿箱数据错误，无法恢复';

export async function checkDraft(): Promise<void> {
  let store: EditorStore;
  let draft: KeptDraft;
  try {
    store = await editorStore.load();
    draft = await store.TemplateData.checkDraft();
  } catch {
    return;
  }
  alerts.show('您有未完成的草稿箱内容', '是否恢复草稿箱内容？', [
    { text: '先暂存', onPress: () => saveDraft(draft, store) },
    { text: '丢弃草稿箱内容', onPress: () => removeDraft(store) },
    { text: '恢复草稿箱内容', onPress: () => restoreDraft(draft) },
  ]);
}

/** Files the working draft in the draft box. It stays where it is until that is done. */
async function saveDraft(draft: KeptDraft, store: EditorStore) {
  try {
    if (draft.version === 'v2') await store.TemplateData.saveDraftNew(draft);
    else if (draft.template) await new store.Draft(draftEntry(draft)).save();
    else return Tools.toast('没有找到保存的内容');
  } catch (failure) {
    return toastUnkept(failure, '草稿没有保存成功，下次打开时可以再试');
  }
  store.TemplateData.removeDraft();
  Tools.toast('已保存至“我的”->“草稿箱”');
}

function removeDraft({ TemplateData }: EditorStore) {
  TemplateData.removeDraft();
  Tools.toast('草稿箱内容已经清除');
}

/**
 * Opens a draft in the editor that it comes from: the working one, or one from the draft box. It may be
 * published already, when only the answer was lost: its name lets it take that work's place.
 */
export async function restoreDraft(draft: KeptDraft | null): Promise<void> {
  if (draft?.version === 'v2') {
    const { publicationId, choices, ...template } = draft;
    new Navigator().push('photoEditorIndex', { template, publicationId, choices });
  } else if (draft?.template) {
    const { TemplateData, Watermark } = await editorStore.load();
    const params = editorParams(draft, Watermark);
    prepare(params.image.uri, TemplateData.componentImages);
    new Navigator().push('photoWorking', params, true);
  } else {
    Tools.toast(broken);
  }
}

/** The editor works faster with a smaller copy, and without one until it is there. */
async function prepare(uri: string, copies: Record<string, PictureRecord>) {
  const isLocal = !/https?:\/\//.test(uri) && uri !== 'login_background';
  if (!isLocal || copies[uri]) return;
  try {
    copies[uri] = await Images.resizeImage({ uri, resizeSize: 1400 });
  } catch {
    // The editor takes the picture as it is.
  }
}
