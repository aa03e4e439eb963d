/*
 * Shows a video as a scaled still with a play mark. A tap measures where the tile is and opens a
 * player of the same size from there, above the page; a long press asks before onRemoveVideo is
 * called.
 */
import { useRef } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { alerts } from '@/platform/alerts';
import type { PictureSize } from '@/platform/contracts';
import { placeOf } from '@/platform/placeOf';
import { Siblings } from '@/services/Siblings';
import { PlayMark } from '@/widgets/PlayMark';
import { VideoPlayer } from '@/widgets/VideoPlayer';

interface Props {
  video: PictureSize & { uri: string; thumb?: string };
  onRemoveVideo: () => void;
}

const longestSide = 240;

/**
 * Scales the longer side to 240 and keeps the proportions: 1920 × 1080 gives a scale of 0.125 and
 * 240 × 135. Smaller videos are enlarged, so 120 × 60 becomes 240 × 120.
 */
function sizeOnForm({ width, height }: PictureSize): PictureSize {
  const scale = longestSide / Math.max(width, height);
  return { width: width * scale, height: height * scale };
}

/** The video to publish. A tap plays it, and a long press offers to remove it. */
export function PublishVideoItem({ video, onRemoveVideo }: Props) {
  // Needed to measure the tile. The view is marked as not collapsable, since Android may otherwise
  // leave it out of the native hierarchy.
  const tile = useRef<View>(null);
  const size = sizeOnForm(video);

  async function play() {
    const player = <VideoPlayer video={video} {...size} startOffset={await placeOf(tile.current!)} />;
    Siblings.show(player, { backgroundColor: 'transparent' });
  }
  const askToRemove = () =>
    alerts.show('删除确认', '确认删除该视频吗？', [{ text: '取消' }, { text: '确定', onPress: onRemoveVideo }]);

  return (
    <Touchable aria-label="播放视频" style={[styles.item, size]} onPress={play} onLongPress={askToRemove}>
      <View ref={tile} collapsable={false} style={styles.still}>
        <Image source={{ uri: video.thumb ?? video.uri }} style={styles.still} />
        <PlayMark size={32} style={styles.mark} />
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  item: { marginTop: 30, marginBottom: 15, marginLeft: 15, overflow: 'hidden' },
  still: { width: '100%', height: '100%' },
  mark: { position: 'absolute', top: '50%', left: '50%', margin: -25 },
});
