/*
 * Lists saved drafts and lets the user reopen or delete them. The drafts are read from storage
 * whenever the page gains focus and after each confirmed deletion, so the state is just a copy of
 * what is stored. Both kinds of deletion pass through one confirmation dialog. Reopening a draft
 * is left to a listener of a global event, which receives the parsed content.
 */
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { NoData } from '@/kit/NoData';
import { useFocus } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { alerts } from '@/platform/alerts';
import { keyValue } from '@/platform/keyValue';
import type { NoParams } from '@/services/navigation/routes';
import { Tools } from '@/services/Tools';
import { withToday } from '@/templates/artText/today';
import type { DraftRecord } from '@/templates/draftRecords';
import { Draft } from '@/templates/drafts';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { PostDate } from '@/widgets/PostDate';
import { SwipeDeleteRow } from '@/widgets/SwipeDeleteRow';

import { SettingList } from './SettingRow';

declare module '@/services/navigation/routes' {
  interface Routes {
    draft: NoParams;
  }
}

const tipKey = 'my-draft-delete-tip';

/**
 * Shows the hint about deleting drafts until the storage key has been set. If storing the key
 * fails, the hint appears again next time.
 */
async function showTip() {
  if (await keyValue.getItem(tipKey)) return;
  Tools.toast('长按可以删除草稿箱', { position: 'center' });
  await keyValue.setItem(tipKey, 'OK');
}

/** Opens the draft in the editor that created it. The listener shows an error if it receives null. */
function open({ content, create_at }: DraftRecord) {
  try {
    // The time is placed after the spread, so it replaces any savedAt within the content. For
    // example, content {"a":1} saved at time 5 is emitted as { a: 1, savedAt: 5 }.
    EventEmitter.emit('restore-template-draft', { ...JSON.parse(content), savedAt: create_at });
  } catch {
    // Reached when the content isn't valid JSON, for example. The event is sent all the same, so
    // that the tap doesn't go unanswered.
    EventEmitter.emit('restore-template-draft', null);
  }
}

/** Unfinished pictures that the user has saved as drafts, the newest first. */
export default function DraftBox() {
  // Undefined until the first query has finished. This differs from an empty array: undefined
  // shows nothing, an empty array shows the message that there are no drafts.
  const [drafts, setDrafts] = useState<DraftRecord[]>();

  async function reload() {
    const kept = await Draft.query();
    setDrafts(kept);
    // The hint makes sense only if there is a draft to delete. It isn't awaited and its failure is
    // ignored, so it can't disturb the list.
    if (kept.length > 0) showTip().catch(() => undefined);
  }
  useFocus(() => void reload());

  // Both callers supply only the texts and the deletion itself. Nothing is removed before the user
  // confirms.
  const ask = (title: string, question: string, remove: () => Promise<unknown>) =>
    alerts.show(title, question, [
      { text: '取消' },
      {
        text: '确认',
        // The catch comes before the reload, so the list is read again after a failed deletion too
        // and shows what is really stored.
        onPress: () =>
          void remove()
            .catch(() => Tools.toast('没有删除成功，请重试'))
            .then(reload),
      },
    ]);
  const remove = (draft: DraftRecord) => ask('删除草稿', '您确认删除该草稿吗？', () => Draft.delete(draft));
  // removeAll is passed on as a bare function and later called without its object, so it must not
  // rely on "this".
  const onRight = () => ask('清空草稿箱', '您确认清空草稿箱吗？', Draft.removeAll);

  // The creation time is the React key of a row, so it has to be unique among the drafts. Swiping
  // and a long press lead to the same confirmation.
  return (
    <BasePage navItems={{ title: { text: '草稿箱' }, rightItem: { text: '清空' }, onRight }} statusBarStyle="default">
      {drafts?.length === 0 && (
        <NoData type="text" text="草稿箱里空空如也～～" style={styles.empty} onReload={reload} />
      )}
      {drafts && drafts.length > 0 && (
        <SettingList>
          {drafts.map((draft) => (
            <SwipeDeleteRow key={draft.create_at} onDelete={() => remove(draft)}>
              <Touchable style={styles.row} onPress={() => open(draft)} onLongPress={() => remove(draft)}>
                <Image source={draft.preview ? { uri: draft.preview } : undefined} style={styles.preview} />
                <View style={styles.text}>
                  <Text numberOfLines={4} style={styles.subject}>
                    {withToday(draft.subject)}
                  </Text>
                  <PostDate date={draft.create_at} textStyle={styles.date} />
                </View>
              </Touchable>
            </SwipeDeleteRow>
          ))}
        </SettingList>
      )}
    </BasePage>
  );
}

/**
 * The background colour of the preview remains visible as a plain square when a draft has no
 * picture.
 */
const styles = StyleSheet.create({
  empty: { flex: 1, backgroundColor: Theme.background },
  row: {
    flexDirection: 'row',
    padding: 16,
    borderBottomWidth: 1,
    borderBottomColor: Theme.setting.borderColor,
    backgroundColor: Theme.backgroundLight,
  },
  preview: { width: 96, height: 96, borderRadius: 4, backgroundColor: Theme.background },
  text: { flex: 1, marginLeft: 12, justifyContent: 'space-between' },
  subject: { fontSize: 16, lineHeight: 24, color: Theme.setting.fontColor },
  date: { fontSize: 12, color: Colors.grey },
});
