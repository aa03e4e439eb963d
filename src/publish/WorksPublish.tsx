import { createRef } from 'react';
import { View } from 'react-native';

import type { SceneProps } from '@/kit/Base';
import { Touchable } from '@/kit/Touchable';
import { TypingScroll } from '@/kit/TypingScroll';
import type { PickedImage } from '@/models/pickedPictures';
import { keyboard } from '@/platform/keyboard';
import { videoStill } from '@/platform/videoStill';
import { fileAddress } from '@/services/fileNames';
import { Images } from '@/services/Images';
import { Tools } from '@/services/Tools';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';
import originalPicture from '~assets/images/publish_original.png';
import templatePicture from '~assets/images/publish_template.png';
import uploadPicture from '~assets/images/publish_upload.png';

import { OptionRow } from './OptionRow';
import { chosenWords, originalWords, saveSheet, templateSheet } from './optionSheets';
import { PostingOverlay } from './PostingOverlay';
import type { Outcome } from './Publisher';
import { PublishImageGrid } from './PublishImageGrid';
import { PublishScreen, type PublishParams } from './PublishScreen';
import { PublishVideoItem } from './PublishVideoItem';
import type { PublishVideo } from './publishWorks';
import { ChosenTags } from './TagChips';

interface Params {
  /** Its size may be unknown, or that of the film before it was turned. */
  video?: Partial<PublishVideo> & { uri: string };
}

interface State {
  video?: PublishVideo;
  /** False while a picture is dragged to another place. */
  scrollable: boolean;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    worksPublish: PublishParams & Params;
  }
}

/** Seconds of video for people of whom the service says nothing else. */
const usualLength = 60;

const upright = { width: 9, height: 16 };

/** Publishes one video as a work, or pictures. */
export default class WorksPublish extends PublishScreen<Params, State> {
  private grid = createRef<PublishImageGrid>();

  constructor(props: PublishParams & Params & SceneProps) {
    const video = props.video && { ...upright, ...props.video };
    super(props, { video, scrollable: true });
  }

  override componentDidMount() {
    super.componentDidMount();
    this.checkShape();
  }

  // ---------------------------------------------------------------- the video

  onVideosSelected = ([picked]: PickedImage[]) => {
    if (!picked || this.isTooLong(picked)) return;
    const uri = fileAddress(Images.resolveAsset(picked.uri, picked.filename));
    this.setState({ video: { ...picked, uri } }, this.checkShape);
  };

  setScrollable = (scrollable: boolean) => this.setState({ scrollable });

  private removeVideo = () => this.setState({ video: undefined });

  private isTooLong({ playableDuration = 0 }: Pick<PublishVideo, 'playableDuration'>): boolean {
    const longest = User.allowMaxVideoLength || usualLength;
    if (playableDuration <= longest) return false;
    Tools.toast(`发布的视频时长不能超过${longest}秒，请重新选择`, { position: 'center' });
    return true;
  }

  /** Phones may tell the size of a film as if it had been turned. */
  private checkShape = async () => {
    const { video } = this.state;
    const still = video && (await videoStill(video.uri).catch(() => undefined));
    if (!still || this.state.video !== video) return;
    const { uri: thumb, width, height } = still;
    this.setState({ video: { ...video, thumb, width, height } });
  };

  // ---------------------------------------------------------------- publishing

  override onRight = async () => {
    if (!this.mayPublish()) return;
    const { form: choices, video } = this.state;
    const items = this.grid.current?.images ?? [];
    if (!video && items.length === 0) return Tools.alert('请选择要发布的图片或视频');
    if (video && this.isTooLong(video)) return;

    const outcome = await this.send({ items, video, choices, enableNFT: false });
    if (outcome) this.leave(outcome);
  };

  private leave({ published, saveOption }: Outcome) {
    const { hasWorksPhoto, image } = this.props;
    if (this.unmounted) Tools.toast('发布成功');
    if (hasWorksPhoto || !published) this.navigator.replace('worksPublishDone', { item: image, saveOption });
    else this.navigator.push('IndexUserHome', { published: published.works });
    if (published) EventEmitter.emit('publish-works', published.works);
  }

  // ---------------------------------------------------------------- drawing

  private renderOptions(isForReaders: boolean) {
    const { form } = this.state;
    const { hasWorksPhoto, startFromPhotoEditor } = this.props;
    return (
      <>
        {isForReaders && this.drawPlaceAndPrivacy()}
        {(hasWorksPhoto || startFromPhotoEditor) && (
          <OptionRow picture={uploadPicture} label="发布设置" value={chosenWords(saveSheet(form))} onPress={this.showSaveOptions} />
        )}
        {isForReaders && (
          <OptionRow picture={originalPicture} label="原创选项" value={originalWords(form)} onPress={this.showOriginalOptions} />
        )}
        {hasWorksPhoto && (
          <OptionRow picture={templatePicture} label="保存模板" value={chosenWords(templateSheet(form))} onPress={this.showTemplateOptions} />
        )}
      </>
    );
  }

  override render() {
    const isKept = this.publisher.isOnlySaved(this.state.form, false) || globalThis.isAppPro;
    this.navItems = { ...this.navItems, rightItem: { text: isKept ? '保存' : '发布' } };
    return super.render();
  }

  override getView() {
    const { form, video, isPosting, sent, scrollable } = this.state;
    const { music, image } = this.props;
    const isForReaders = !this.publisher.isOnlySaved(form, false) && !globalThis.isAppPro;
    return (
      <View style={styles.page}>
        <TypingScroll scrollEnabled={scrollable} contentContainerStyle={styles.form}>
          <Touchable accessible={false} onPress={keyboard.dismiss}>
            {music && !video && this.drawMusic()}
            {this.drawDescription()}
            {isForReaders && form.tags.length > 0 && <ChosenTags tags={form.tags} onDelete={this.deleteTag} />}
            {isForReaders && this.drawSuggestions()}
            {video ? (
              <PublishVideoItem video={video} onRemoveVideo={this.removeVideo} />
            ) : (
              <PublishImageGrid ref={this.grid} initialImages={image} parent={this} />
            )}
            {this.renderOptions(isForReaders)}
          </Touchable>
        </TypingScroll>
        {isPosting && <PostingOverlay sent={sent} />}
      </View>
    );
  }
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  form: { paddingTop: 10, paddingBottom: 50 },
});
