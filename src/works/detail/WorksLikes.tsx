import { StyleSheet, View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { BasePage } from '@/kit/BasePage';
import { Theme } from '@/theme/Theme';

import { LikesList, useLikes } from './LikesList';

interface Props {
  item: WorksRecord;
  _parent?: object;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    worksLikes: Props;
  }
}

/** A screen that shows only the users who like a work. */
export default function WorksLikes({ item }: Props) {
  return (
    <BasePage navItems={{ title: { text: '点赞' } }}>
      <View style={styles.body}>
        <LikesList likes={useLikes(item.id)} />
      </View>
    </BasePage>
  );
}

const styles = StyleSheet.create({ body: { flex: 1, backgroundColor: Theme.backgroundLight } });
