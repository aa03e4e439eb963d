/*
 * Shows the album and passes on what the user picks there. If several pictures are allowed, a
 * Selection collects them until the right button hands them over; otherwise a tapped photo is
 * confirmed in a preview, or goes to the retouch editor. The chosen group lives in the state and
 * decides which album the grid loads.
 */
import { StyleSheet, View } from 'react-native';

import { Base, type SceneProps } from '@/kit/Base';
import { outOfReach } from '@/kit/outOfReach';
import type { PickedImage, PickerParams, PictureReference } from '@/models/pickedPictures';
import { Images } from '@/services/Images';
import type { Navigator } from '@/services/navigation/Navigator';
import { systemPicture } from '@/widgets/choosePictures';

import { handOverPicture, identifyParams } from '../handOver';
import { AlbumBar } from './AlbumBar';
import { AlbumGrid } from './AlbumGrid';
import { type AlbumGroup, AlbumGroups, wholeAlbum } from './AlbumGroups';
import { playVideo, previewToConfirm, previewToSelect } from './AssetPreview';
import { Selection } from './Selection';

interface State {
  group: AlbumGroup;
  groupsShown: boolean;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    imagePickerLocal: PickerParams;
  }
}

/**
 * The album. Depending on the parameters, the user selects several pictures or videos, a single picture, or a picture
 * to retouch.
 */
export default class ImagePickerLocal extends Base<PickerParams, State> {
  /** Whether the choice has already been passed on. Further taps are ignored while the screen closes. */
  private hasLeft = false;
  /**
   * The order of these fields matters: the selection needs the asset type, and navItems below
   * needs the selection. They are initialized after super() has set the props.
   */
  private assetType = this.props.assetType ?? 'Photos';
  private selection = this.props.multiple ? new Selection(this.props.allowMax, this.assetType) : undefined;

  override statusBarStyle = 'default' as const;
  /**
   * The labels match onRight: with a selection, the button hands it over, and without one, it
   * opens the system's own picker.
   */
  override navItems = this.selection
    ? { rightItem: { text: this.props.from === 'chat' ? '发送' : '完成' } }
    : { title: { text: this.assetType === 'Videos' ? '选择视频' : '选择图片' }, rightItem: { text: '相册' } };

  constructor(props: PickerParams & SceneProps) {
    // The default is repeated here because this.assetType doesn't exist until super() returns.
    super(props, { group: wholeAlbum(props.assetType ?? 'Photos'), groupsShown: false });
  }

  /**
   * Returns whether the groups were open before this call, in which case it only closes them.
   */
  override onBack() {
    const { groupsShown } = this.state;
    if (groupsShown) this.hideGroups();
    return groupsShown;
  }

  override onRight() {
    if (this.selection) this.handOverAll(this.selection);
    else this.chooseFromSystem();
  }

  /**
   * Stops if the choice was already passed on or if nothing is selected. In the second case take()
   * has shown a toast, and hasLeft stays false so that the user can try again.
   */
  private handOverAll(selection: Selection) {
    const { onNext, _parent, assetType } = this.props;
    const images = !this.hasLeft && selection.take();
    if (!images) return;
    this.hasLeft = true;
    // With onNext, neither onImagesSelected nor pop() is called, so the callback gets the
    // navigator and decides where to go.
    if (onNext) return onNext(images, this.navigator);
    _parent?.onImagesSelected?.(images, assetType);
    this.navigator.pop();
  }

  private async chooseFromSystem() {
    const picture = await systemPicture('library');
    // The user may have left this screen while the system's picker was open.
    if (!picture || this.unmounted) return;
    if (this.props.startFromPhotoEditor) this.retouch(picture);
    else handOverPicture(picture, undefined, this.props, this.navigator);
  }

  private retouch({ uri }: PictureReference) {
    // Replaces the editor instead of pushing another screen, so the editor doesn't remain in the
    // history below the next one.
    const onNext = (saved: PictureReference, editor: Navigator) =>
      editor.replace('photoIdentify', identifyParams(saved));
    this.navigator.push('retouchPicture', { uri, onNext });
  }

  /**
   * The order of the checks decides: retouching comes before everything else, and a video is
   * played even if there is a selection, so it's selected by its badge.
   */
  private open = (item: PickedImage, tile: View) => {
    if (this.hasLeft) return;
    if (this.props.startFromPhotoEditor) this.retouch(item);
    else if (item.type === 'video') playVideo(item, tile);
    else if (this.selection) previewToSelect(item, this.selection);
    else previewToConfirm(item, this.confirm);
  };

  private confirm = async (item: PickedImage) => {
    if (this.hasLeft) return;
    // Set before the colors are awaited, so that a second tap in the meantime doesn't hand over
    // the picture twice.
    this.hasLeft = true;
    const colors = await Images.getAllSwatchesFromUrl(item.uri);
    handOverPicture(item, colors, this.props, this.navigator);
  };

  private hideGroups = () => this.setState({ groupsShown: false });

  /**
   * The bar exists only with a selection. The groups lie beside the grid in the same container,
   * and while they are shown, outOfReach is applied to the grid. Choosing a group changes the
   * album and closes the groups in a single update.
   */
  override getView() {
    const { assetType, selection } = this;
    const { group, groupsShown } = this.state;
    return (
      <View style={styles.page}>
        {selection && (
          <AlbumBar
            selection={selection}
            name={group.name}
            groupsShown={groupsShown}
            hasPreview={assetType === 'Photos'}
            onToggleGroups={() => this.setState({ groupsShown: !groupsShown })}
          />
        )}
        <View style={styles.grid}>
          <View style={styles.grid} {...outOfReach(groupsShown)}>
            <AlbumGrid
              assetType={assetType}
              skipGifs={this.props.skipGifs}
              albumId={group.id}
              selection={selection}
              onPress={this.open}
            />
          </View>
          <AlbumGroups
            assetType={assetType}
            selected={group}
            isOpen={groupsShown}
            onSelect={(chosen) => this.setState({ group: chosen, groupsShown: false })}
            onHide={this.hideGroups}
          />
        </View>
      </View>
    );
  }
}

const styles = StyleSheet.create({
  /** The bar is displayed at the bottom, but receives keyboard focus before the photos. */
  page: { flex: 1, flexDirection: 'column-reverse' },
  grid: { flex: 1 },
});
