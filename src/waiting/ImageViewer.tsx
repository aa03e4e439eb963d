import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { RetriedImage } from '@/platform/RetriedImage';
import type { Navigator } from '@/services/navigation/Navigator';
import { Screen } from '@/theme/Screen';
import { Pager } from '@/widgets/Pager';
import { PagerDots } from '@/widgets/PagerDots';

interface Props {
  /** The URLs of the pictures. Later changes to this prop are ignored. */
  images: string[];
  navigator: Pick<Navigator, 'pop'>;
}

/** A full-screen viewer for several pictures, which the user swipes through. A tap closes the screen. */
export function ImageViewer({ images, navigator }: Props) {
  const [pictures] = useState(images);
  const [page, setPage] = useState(0);
  const size = { width: Screen.width, height: Screen.height - 60 };
  return (
    <View style={[styles.ground, { height: Screen.height }]}>
      <Pager style={{ height: Screen.height }} onPageChange={setPage}>
        {pictures.map((uri, index) => (
          <Touchable key={index} accessibilityLabel="关闭" onPress={() => navigator.pop()}>
            <RetriedImage source={{ uri }} resizeMode="contain" style={size} />
          </Touchable>
        ))}
      </Pager>
      <PagerDots count={pictures.length} page={page} />
    </View>
  );
}

const styles = StyleSheet.create({ ground: { backgroundColor: 'rgba(0, 0, 0, 0.8)' } });
