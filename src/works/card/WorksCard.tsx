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

/** The screen or list that holds a card, as far as it wants to hear of it. */
interface CardParent {
  /** The viewer has deleted the work. Lists that use `useDeletedWorks` know it already. */
  onDeleted?(row: WorksRow): void;
  /** The viewer has blocked the author: the list has to load anew. */
  onRefresh?(): void;
  /** On the work's own page, where its comments are. */
  scrollCommentTop?(): void;
}

export interface WorksCardProps {
  item: WorksRow;
  parent?: CardParent;
  /** For the author's page. */
  _parent?: CardParent;
  /** "detail" at the head of the work's own page. */
  type?: 'detail';
  /** With the tag's name, the list that the card stands in: by it the card hears what is in sight there. */
  filter?: string;
  systemTag?: { name: string };
  /** The list holds nothing but featured works. */
  featureMode?: boolean;
  /** What a tap does in place of opening the work's page. */
  showDetail?: (works: WorksRecord) => void;
  /** Where the viewer is: the card then says how far away the work was made. */
  currentLocation?: GeoPoint;
}

/** In milliseconds. */
const READING_TIME = 2000;

/** Counts the viewer as a reader of a public work that has been in sight in this very list. */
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

/** A work as wide as the screen, with all that people say and do about it. Nobody but its author sees a private one. */
export const WorksCard = memo(function WorksCard(props: WorksCardProps) {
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
  const texts = <CardTexts works={works} list={{ filter, featureMode }} onPress={open} />;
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
          onSwiperIndexChanged={(index) => (pictureInView.current = index)}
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
});

const styles = StyleSheet.create({
  card: { marginBottom: 10, paddingTop: 3, paddingBottom: 10, backgroundColor: Theme.worksItem.background },
});
