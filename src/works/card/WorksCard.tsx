import { memo, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { GeoPoint } from '@/api/places';
import type { WorksRecord } from '@/api/works';
import { useAppEvent } from '@/kit/useAppEvent';
import { useUserId, useWorks } from '@/models/useRecords';
import { Works } from '@/models/Works';
import { Navigator } from '@/services/navigation/Navigator';
import { Theme } from '@/theme/Theme';

import { deleteWorks } from '../ownWorks';
import { shareWorks } from '../share/shareWorks';
import { AnimatedHearts } from './AnimatedHearts';
import { CardHeader } from './CardHeader';
import { CardRemarks } from './CardRemarks';
import { CardTexts } from './CardTexts';
import { CardToolbar } from './CardToolbar';
import { showWorksActions } from './WorksActionSheet';
import type { WorksRow } from './WorksGridItem';
import { WorksImages } from './WorksImages';

/** The callbacks of the screen or list that contains a card. */
interface CardParent {
  /**
   * Called when the viewer has deleted the work. Lists that use `useDeletedWorks` remove deleted works without this
   * callback.
   */
  onDeleted?(row: WorksRow): void;
  /** Called when the viewer has blocked the author, because the list has to reload without the author's works. */
  onRefresh?(): void;
  /** Scrolls to the comments on the work's own page. */
  scrollCommentTop?(): void;
}

export interface WorksCardProps {
  item: WorksRow;
  parent?: CardParent;
  /** The callbacks for the author's profile page, which opens from the card. */
  _parent?: CardParent;
  /** "detail" if the card is at the top of the work's own page. */
  type?: 'detail';
  /**
   * `filter` and the name of `systemTag` identify the list that contains the card. The card listens to the scroll
   * events of that list.
   */
  filter?: string;
  systemTag?: { name: string };
  /** Whether the list that contains the card consists only of featured works. */
  featureMode?: boolean;
  /** Replaces the default action of a tap, which opens the work's page. */
  showDetail?: (works: WorksRecord) => void;
  /** The viewer's position. If it is set, the card shows how far away the work was made. */
  currentLocation?: GeoPoint;
}

/** How long a work must be visible to count as viewed, in milliseconds. */
const READING_TIME = 2000;

/** Counts a view when a public work has been visible in this list for `READING_TIME`. */
function useViewCount(worksId: number, list: string) {
  const reading = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(reading.current), []);
  useAppEvent(`works-item-viewable-${worksId}`, (isViewable, label) => {
    if (!isViewable || label !== list) return;
    clearTimeout(reading.current);
    reading.current = setTimeout(() => {
      const works = Works.getWorksItem(worksId);
      if (works?.public) works.updateViews().catch(() => undefined);
    }, READING_TIME);
  });
}

/**
 * A work as a card of the screen's full width, with its author, comments and buttons. Private works are only rendered
 * for their author.
 */
export const WorksCard = memo((props: WorksCardProps) => <Card {...props} />);

function Card(props: WorksCardProps) {
  const { item, parent, _parent, type, filter, systemTag, featureMode, showDetail, currentLocation } = props;
  const works = useWorks(item.id);
  const userId = useUserId();
  const [hasHearts, showHearts] = useState(false);
  const pictureInView = useRef(0);
  useViewCount(item.id, `${filter}:${systemTag?.name ?? ''}`);

  const isOwn = userId !== 0 && works?.user?.user_id === userId;
  if (!works?.user || !(works.public || isOwn)) return null;

  function open(target: WorksRecord = works!) {
    if (globalThis.isAppPro || type === 'detail') return;
    if (showDetail) showDetail(target);
    else new Navigator().push('worksDetail', { worksId: target.id });
  }
  function openComments() {
    if (type === 'detail') parent?.scrollCommentTop?.();
    else if (showDetail) showDetail(works!);
    else new Navigator().push('worksDetail', { worksId: item.id, initial: 'comments' });
  }
  const tellDeleted = () => parent?.onDeleted?.(item);
  const share = () => void shareWorks(works, { currentImageIndex: pictureInView.current, parent });
  const turn = (index: number) => (pictureInView.current = index);
  const texts = (
    <CardTexts works={works} list={{ filter, featureMode }} onPress={open} showDetail={showDetail} onTurn={turn} />
  );
  return (
    <View style={styles.card}>
      {!globalThis.isAppPro && (
        <CardHeader
          user={works.user}
          _parent={_parent}
          onMore={() =>
            showWorksActions({ item: works, parent: { onDeleted: tellDeleted, onRefresh: parent?.onRefresh } })
          }
        />
      )}
      {works.forwardWorks ? (
        texts
      ) : (
        <WorksImages
          item={works}
          {...{ type, filter, showDetail }}
          selectedTag={systemTag}
          onSwiperIndexChanged={turn}
        />
      )}
      <CardToolbar
        works={works}
        isOwn={isOwn}
        onPress={open}
        onComment={openComments}
        onShare={share}
        onDelete={() => deleteWorks(works, tellDeleted)}
        onAnimatedLike={showHearts}
      />
      {!works.forwardWorks && texts}
      {!globalThis.isAppPro && (
        <CardRemarks
          works={works}
          isOnOwnPage={type === 'detail'}
          currentLocation={currentLocation}
          onPress={open}
          onComments={openComments}
        />
      )}
      {hasHearts && <AnimatedHearts onAnimatedLike={showHearts} />}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: 10, paddingTop: 3, paddingBottom: 10, backgroundColor: Theme.worksItem.background },
});
