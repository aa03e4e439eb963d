import { StyleSheet } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { useUserId } from '@/models/useRecords';
import { Lang } from '@/services/Lang';
import { Siblings } from '@/services/Siblings';
import { Theme } from '@/theme/Theme';
import { type ActionOption, RisingCard } from '@/widgets/ActionSheet';
import { FollowButton } from '@/widgets/FollowButton';

import { deleteWorks, togglePublic } from '../ownWorks';
import { blockAuthor, reportWorks } from '../strangers';

interface Props {
  item: WorksRecord;
  /** Notified when the work has been deleted (`onDeleted`) or its author blocked (`onRefresh`). */
  parent?: { onDeleted?(): void; onRefresh?(): void };
  /** `onDelete` and `onTogglePublic` replace the default actions of the sheet. */
  onDelete?: () => void;
  onTogglePublic?: (isPublic: boolean) => void;
}

const close = () => Siblings.destroy(true);

/**
 * The menu with the actions for a work, such as deleting, hiding or reporting it. `showWorksActions({ item: works })`
 * opens it.
 */
export function WorksActionSheet({ item, parent, onDelete, onTogglePublic }: Props) {
  const { user } = item;
  const isOwn = useUserId() === user?.user_id;
  const texts = Lang.getLang();
  const own: ActionOption[] = [
    { subject: texts.delete, onPress: onDelete ?? (() => deleteWorks(item, parent?.onDeleted)) },
    {
      subject: globalThis.isAppPro ? undefined : item.public ? '设为私密' : '设为公开',
      onPress: () => (onTogglePublic ? onTogglePublic(!item.public) : togglePublic(item, !item.public)),
    },
  ];
  const others: ActionOption[] = [
    { subject: texts.blacklist, onPress: () => user && blockAuthor(user, parent?.onRefresh) },
    { subject: texts.report, onPress: () => reportWorks(item) },
  ];
  // The sheet closes before the action runs. Otherwise it would also close whatever the action opens, such as an alert.
  const choose = ({ onPress }: ActionOption) => {
    close();
    onPress?.();
  };
  return (
    <RisingCard options={isOwn ? own : others} onChoose={choose} onCancel={close}>
      {!isOwn && user && (
        <>
          <FollowButton followUser={user} showUsername showUnFollow onLeave={close} {...row} />
          <FollowButton followUser={user} showSendMessageOnly onLeave={close} {...row} />
        </>
      )}
    </RisingCard>
  );
}

export function showWorksActions(props: Props): void {
  Siblings.show(<WorksActionSheet {...props} />, { backgroundColor: 'transparent' }, close);
}

const styles = StyleSheet.create({
  row: {
    height: 57,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 1,
    borderBottomColor: Theme.actionSheet.borderColor,
  },
  inRow: { height: 56, alignSelf: 'stretch', alignItems: 'center', justifyContent: 'center' },
  text: { paddingHorizontal: 16, fontSize: 20, color: Theme.actionSheet.fontColor },
});

const row = {
  containerStyle: styles.row,
  followedContainerStyle: styles.row,
  followedBoxStyle: styles.inRow,
  sendMessageBoxStyle: styles.inRow,
  textStyle: styles.text,
};
