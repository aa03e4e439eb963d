import { Image, View } from 'react-native';

import { Base, type SceneProps } from '@/kit/Base';
import { Icons } from '@/kit/Icons';
import { Touchable } from '@/kit/Touchable';
import type { PickedImage } from '@/models/pickedPictures';
import { Siblings } from '@/services/Siblings';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';
import { openAlbum } from '@/widgets/choosePictures';
import { ImageLightBoxNew } from '@/widgets/ImageLightBoxNew';
import { SortableGrid } from '@/widgets/sortable/SortableGrid';

import { mostPictures } from './PictureGrid';
import type { PublishItem } from './templateInfo';

interface Props {
  initialImages?: PublishItem;
  /** The screen that publishes. */
  parent: {
    /** The page holds still while a picture is dragged. */
    setScrollable: (scrollable: boolean) => void;
    onVideosSelected: (videos: PickedImage[]) => void;
  };
}

const columns = 3;
const side = Math.min((Screen.width - 48) / columns, 110) - 5;
const padding = 10;

/** The pictures of a work in large cells. The last cell takes a video in their place. */
export class PublishImageGrid extends Base<Props, { images: PublishItem[] }> {
  constructor(props: Props & SceneProps) {
    super(props, { images: props.initialImages ? [props.initialImages] : [] });
  }

  /** In the order in which they are to be published. */
  get images() {
    return this.state.images;
  }

  onImagesSelected = (videos: PickedImage[]) => this.props.parent.onVideosSelected(videos);

  private addVideo = () => openAlbum(this.navigator, { allowMax: 1, assetType: 'Videos', _parent: this });

  private remove = (removed: PublishItem) =>
    this.setState(({ images }) => ({ images: images.filter((image) => image !== removed) }));

  private release = (images: PublishItem[]) => {
    this.setState({ images });
    this.props.parent.setScrollable(true);
  };

  private show = (index: number) =>
    Siblings.show(<ImageLightBoxNew images={this.images} index={index} enableDownload={false} />);

  private renderImage = (image: PublishItem, index: number) => (
    <>
      <Touchable style={styles.cell} aria-label={`第${index + 1}张图片`} onPress={() => this.show(index)}>
        <Image source={{ uri: image.uri }} style={styles.picture} />
      </Touchable>
      <Touchable style={styles.remove} hitSlop={10} aria-label={`移除第${index + 1}张`} onPress={() => this.remove(image)}>
        <Icons.Ionicons name="md-close" size={16} color="#fffffe" />
      </Touchable>
    </>
  );

  private renderAdd() {
    if (this.images.length >= mostPictures || globalThis.isAppPro) return null;
    return (
      <Touchable style={styles.add} aria-label="添加视频" onPress={this.addVideo}>
        <Icons.Ionicons name="md-add" size={62} color={Colors.grey} />
      </Touchable>
    );
  }

  override getView() {
    return (
      <View style={styles.grid}>
        <SortableGrid
          items={this.images}
          keyOf={({ uri }) => uri}
          columns={columns}
          side={side + 2 * padding}
          renderItem={this.renderImage}
          footer={this.renderAdd()}
          onDragStart={() => this.props.parent.setScrollable(false)}
          onDragRelease={this.release}
        />
      </View>
    );
  }
}

const styles = StyleSheet.create({
  grid: { alignItems: 'center', marginTop: 30, marginBottom: 16 },
  cell: { padding },
  picture: { width: side, height: side },
  remove: {
    position: 'absolute',
    top: 0,
    right: 0,
    width: 20,
    height: 20,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.darkGrey,
  },
  add: {
    width: side,
    height: side,
    margin: padding,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Theme.backgroundLight,
  },
});
