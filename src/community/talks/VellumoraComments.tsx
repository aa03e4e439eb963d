import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { CommentBar } from '@/comments/CommentBar';
import { CommentList } from '@/comments/CommentList';
import { BasePage } from '@/kit/BasePage';
import { useClose } from '@/kit/screenHooks';
import { useAppEvent } from '@/kit/useAppEvent';
import { Theme } from '@/theme/Theme';
import type { RefreshableViewHandle } from '@/widgets/RefreshableView';

import { useTextComments } from './talkTexts';

interface Props {
  worksId: number;
  /** The id of the comment that is listed first, for example when a notice about it opens the page. */
  commentId?: number;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    vellumoraComments: Props;
  }
}

/** A text that a user has written about the picture of a week, with its comments. */
export default function VellumoraComments({ worksId, commentId }: Props) {
  const close = useClose();
  const comments = useTextComments(Number(worksId), commentId);
  const list = useRef<RefreshableViewHandle>(null);
  useAppEvent('vellumora-works-deleted', (id) => {
    if (id === Number(worksId)) close();
  });
  useAppEvent('talk-comment', (id) => id === Number(worksId) && void comments.loader.catchUp());
  return (
    <BasePage navItems={{ title: { text: '评论' } }} statusBarStyle="default">
      <View style={styles.body}>
        <CommentList ref={list} comments={comments} />
        {comments.list.items.length > 0 && (
          // Scrolls to the new comment at the end of the list, once it has been rendered.
          <CommentBar
            comments={comments}
            onSent={() => setTimeout(() => list.current?.scrollToEnd({ animated: true }), 100)}
          />
        )}
      </View>
    </BasePage>
  );
}

const styles = StyleSheet.create({ body: { flex: 1, backgroundColor: Theme.backgroundLight } });
