import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { CommentBar } from '@/comments/CommentBar';
import { CommentList } from '@/comments/CommentList';
import { BasePage } from '@/kit/BasePage';
import { Theme } from '@/theme/Theme';

import { useWorksComments } from './useWorksComments';

interface Props {
  item: WorksRecord;
  _parent?: object;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    worksComment: Props;
  }
}

/** A screen that shows only the comments on a work. */
export default function WorksComment({ item }: Props) {
  const [worksId] = useState(item.id);
  const comments = useWorksComments(worksId);
  return (
    <BasePage navItems={{ title: { text: '评论' } }}>
      <View style={styles.body}>
        <CommentList comments={comments} />
        <CommentBar comments={comments} />
      </View>
    </BasePage>
  );
}

const styles = StyleSheet.create({ body: { flex: 1, backgroundColor: Theme.backgroundLight } });
