import { StyleSheet, View } from 'react-native';

import { Base, type SceneProps } from '@/kit/Base';
import type { PickerParams } from '@/models/pickedPictures';

import { AlbumGrid } from './AlbumGrid';
import { playVideo, previewToSelect } from './AssetPreview';
import { ChosenStrip } from './ChosenStrip';
import { PickerTabs } from './PickerTabs';
import { Selection } from './Selection';

declare module '@/services/navigation/routes' {
  interface Routes {
    imagePickerNft: PickerParams;
  }
}

/** The screen on which users select the pictures for a new work, after tapping the create button. */
export default function ImagePickerNft(params: PickerParams & SceneProps) {
  return <PickerTabs {...params} Album={ImagePickerNftLocal} />;
}

/** The album for a new work. The selected pictures are shown in a strip below the album. */
class ImagePickerNftLocal extends Base<PickerParams> {
  /** Whether the choice has already been passed on. Further taps are ignored while the screen closes. */
  private hasLeft = false;
  private selection = new Selection(this.props.allowMax, this.props.assetType);

  override statusBarStyle = 'default' as const;
  override navItems = { title: { text: this.props.assetType === 'Videos' ? '选择视频' : '选择图片' } };

  private onNext = () => {
    const images = !this.hasLeft && this.selection.take();
    if (!images) return;
    this.hasLeft = true;
    this.props.onNext?.(images, this.navigator);
  };

  override getView() {
    const { selection } = this;
    return (
      <View style={styles.page}>
        <ChosenStrip selection={selection} onNext={this.onNext} />
        <AlbumGrid
          assetType={this.props.assetType}
          skipGifs={this.props.skipGifs}
          selection={selection}
          onPress={(item, tile) => (item.type === 'video' ? playVideo(item, tile) : previewToSelect(item, selection))}
        />
      </View>
    );
  }
}

const styles = StyleSheet.create({
  /** The strip is displayed at the bottom, but receives keyboard focus before the photos. */
  page: { flex: 1, flexDirection: 'column-reverse' },
});
