import { View } from 'react-native';

import type { SceneProps } from '@/kit/Base';
import { Touchable } from '@/kit/Touchable';
import { TypingScroll } from '@/kit/TypingScroll';
import type { PickedImage } from '@/models/pickedPictures';
import { keyboard } from '@/platform/keyboard';
import { Tools } from '@/services/Tools';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';
import { openAlbum } from '@/widgets/choosePictures';
import templatePicture from '~assets/images/publish_template.png';

import { ActionRow } from './ActionRow';
import { AlbumCheck } from './AlbumCheck';
import { arranged, arrangement } from './choices';
import { MintingPanel } from './minting/MintingPanel';
import { MintingProgress } from './minting/MintingProgress';
import { showMintingRefusal } from './minting/MintingRefusal';
import { OptionRow } from './OptionRow';
import { chosenWords, templateSheet } from './optionSheets';
import { mostPictures, PictureGrid } from './PictureGrid';
import { finishedPictures, type Outcome } from './Publisher';
import { PostingOverlay } from './PostingOverlay';
import { PublishScreen, type PublishParams } from './PublishScreen';
import { tellPublishFailure } from './publishWorks';
import { ChosenTags } from './TagChips';
import type { PublishItem } from './templateInfo';
import { fittingTitle, TitleField } from './TitleField';

interface Params {
  isBatch?: boolean;
  /** Begins with the picture's origin to be recorded. */
  makeNFT?: boolean;
}

interface State {
  images: PublishItem[];
  /** Addresses of pictures that are recorded already, or look like one that is. */
  marked: string[];
  enableNFT: boolean;
  /** A picture is on its way to another place, and the page holds still. */
  dragging: boolean;
}

const isGif = ({ uri, filename }: PublishItem) => /\.gif\b/i.test(`${uri} ${filename}`);

declare module '@/services/navigation/routes' {
  interface Routes {
    worksPublishImages: PublishParams & Params;
  }
}

/** Publishes pictures as one work: those that an editor has made, or others from the album. */
export default class WorksPublishImages extends PublishScreen<Params, State> {
  constructor(props: PublishParams & Params & SceneProps) {
    const images = arranged(finishedPictures(props), props.publication?.choices ?? {}, mostPictures);
    const enableNFT = props.publication?.choices.enableNFT ?? props.makeNFT === true;
    super(props, { images, marked: [], enableNFT, dragging: false });
  }

  // ---------------------------------------------------------------- pictures

  private addImages = () =>
    openAlbum(this.navigator, { allowMax: mostPictures - this.state.images.length, _parent: this });

  private setImages(images: PublishItem[]) {
    this.setState({ images });
    this.decide(arrangement(images, finishedPictures(this.props)));
  }

  onImagesSelected = (picked: PickedImage[]) => {
    const { images } = this.state;
    this.setImages([...images, ...picked.filter(({ uri }) => images.every((image) => image.uri !== uri))]);
  };

  private removeImage = (removed: PublishItem) =>
    this.setImages(this.state.images.filter((image) => image !== removed));

  private arrange = (images: PublishItem[]) => {
    this.setState({ dragging: false });
    this.setImages(images);
  };

  // ---------------------------------------------------------------- publishing

  private publish = async () => {
    if (!this.mayPublish()) return;
    const { form, images, enableNFT } = this.state;
    if (images.length === 0) return Tools.alert('请选择要发布的图片或视频');
    if (enableNFT && images.some(isGif)) {
      return Tools.alert('GIF 图片暂时不能制作 NFT，请检查您所选择的图片中是否包含了 GIF 图片。');
    }

    const choices = { ...form, title: fittingTitle(form.title) };
    const outcome = await this.send({ items: images, choices, enableNFT }, this.tellFailure);
    if (outcome) this.leave(outcome);
  };

  private leave({ published, saveOption }: Outcome) {
    const { hasWorksPhoto, image } = this.props;
    const { enableNFT } = this.state;
    if (!published) {
      this.navigator.replace('worksPublishDone', { item: image, saveOption });
      return;
    }
    // Somebody who didn't wait hears of it all the same.
    if (this.unmounted) Tools.toast('发布成功');
    if (hasWorksPhoto && enableNFT) {
      this.navigator.replace('worksPublishDoneNft', { works: published.works });
    } else if (hasWorksPhoto) {
      this.navigator.replace('worksPublishDone', { item: image, saveOption });
    } else {
      this.navigator.push('IndexUserHome', { published: published.works });
    }
    EventEmitter.emit('publish-works', published.works);
  }

  private tellFailure = (failure: any) => {
    if (failure?.isNFT && !this.unmounted) this.showRefusal(failure.nfts);
    else tellPublishFailure(failure);
  };

  /** `nfts` tells of the pictures by their places. */
  private showRefusal(nfts: Record<number, { isNFT?: boolean; hasSimilar?: boolean }> = {}) {
    const marked = this.state.images.filter((_, place) => nfts[place]?.isNFT || nfts[place]?.hasSimilar);
    this.setState({ marked: marked.map(({ uri }) => uri) });
    showMintingRefusal({ count: marked.length, onContinue: this.continuePublish });
  }

  private saveDraft = () => this.publisher.saveDraft();

  private setMinting(enableNFT: boolean, then?: () => void) {
    this.decide({ enableNFT });
    this.setState({ enableNFT }, then);
  }

  private continuePublish = () => {
    this.setState({ marked: [] });
    this.setMinting(false, this.publish);
  };

  // ---------------------------------------------------------------- drawing

  /** Finished pictures are saved as they are, recorded ones as the server gives them back. */
  private get canSaveToAlbum() {
    return this.props.hasWorksPhoto || this.props.startFromPhotoEditor;
  }

  override getView() {
    const { form, images, marked, enableNFT, isPosting, sent, dragging } = this.state;
    const { tags, saveOption } = form;
    const isOnlySaved = this.publisher.isOnlySaved(form, enableNFT);
    // What isn't published has no readers.
    const isForReaders = !isOnlySaved && !globalThis.isAppPro;
    return (
      <View style={styles.page}>
        <TypingScroll scrollEnabled={!dragging} contentContainerStyle={styles.form}>
          <Touchable accessible={false} onPress={keyboard.dismiss}>
            <PictureGrid
              images={images}
              marked={marked}
              onAdd={this.addImages}
              onRemove={this.removeImage}
              onDragStart={() => this.setState({ dragging: true })}
              onDragRelease={this.arrange}
            />
            <TitleField title={form.title} onChange={(title) => this.decide({ title })} />
            {this.drawDescription()}
            {isForReaders && tags.length > 0 && <ChosenTags tags={tags} onDelete={this.deleteTag} />}
            {this.drawMusic()}
            {isForReaders && this.drawSuggestions()}
            <MintingPanel
              enableNFT={enableNFT}
              onToggle={() => this.setMinting(!enableNFT)}
              onHelp={() => this.navigator.push('nftHelp')}
            />
            {isForReaders && this.drawPlaceAndPrivacy()}
            {isForReaders && this.props.hasWorksPhoto && (
              <OptionRow picture={templatePicture} label="保存模板" value={chosenWords(templateSheet(form))} onPress={this.showTemplateOptions} />
            )}
            {this.canSaveToAlbum && (
              <AlbumCheck checked={saveOption === 1} onPress={() => this.setSaveOption(saveOption === 0 ? 1 : 0)} />
            )}
            <ActionRow
              onSaveDraft={this.props.image?.template && this.saveDraft}
              title={isOnlySaved ? '保存' : '发布'}
              onPublish={this.publish}
            />
          </Touchable>
        </TypingScroll>
        {isPosting && <PostingOverlay sent={sent}>{enableNFT && <MintingProgress />}</PostingOverlay>}
      </View>
    );
  }
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  form: { paddingBottom: 50 },
});
