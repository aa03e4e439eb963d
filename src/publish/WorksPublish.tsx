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
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';
import locationPicture from '~assets/images/pre_publish_location.png';
import publicPicture from '~assets/images/pre_publish_public.png';
import originalPicture from '~assets/images/publish_original.png';
import templatePicture from '~assets/images/publish_template.png';
import uploadPicture from '~assets/images/publish_upload.png';

import { DescriptionField } from './DescriptionField';
import { MusicBar } from './MusicBar';
import { OptionRow } from './OptionRow';
import { chosenWords, originalWords, saveSheet, templateSheet } from './optionSheets';
import { PostingOverlay } from './PostingOverlay';
import { type FinishedPicture, type Outcome, Publisher } from './Publisher';
import { PublishImageGrid } from './PublishImageGrid';
import { PublishScreen, type PublishParams } from './PublishScreen';
import { PublishVideoItem } from './PublishVideoItem';
import { type PublishVideo, tellPublishFailure } from './publishWorks';
import { ChosenTags, Suggestions } from './TagChips';

interface Params extends FinishedPicture {
  /** Its size may be unknown, or that of the film before it was turned. */
  video?: Partial<PublishVideo> & { uri: string };
}

interface State {
  video?: PublishVideo;
  isPosting: boolean;
  sent: number;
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
  private publisher = new Publisher(this.props);
  private isBusy = false;

  constructor(props: PublishParams & Params & SceneProps) {
    const video = props.video && { ...upright, ...props.video };
    super(props, { video, isPosting: false, sent: 0, scrollable: true });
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
    keyboard.dismiss();
    Siblings.destroy();
    if (this.isBusy) return;
    this.keepChoices();
    if (!User.isLogin) return this.navigator.push('preLogin');
    const { form: choices, video } = this.state;
    const items = this.grid.current?.images ?? [];
    if (!video && items.length === 0) return Tools.alert('请选择要发布的图片或视频');
    if (video && this.isTooLong(video)) return;

    this.setPosting(true);
    const onProgress = (sent: number) => this.setState({ sent });
    const outcome = await this.publisher
      .publish({ items, video, choices, enableNFT: false, onProgress })
      .catch(tellPublishFailure);
    if (outcome) this.leave(outcome);
    else this.setPosting(false);
  };

  private setPosting(isPosting: boolean) {
    this.isBusy = isPosting;
    this.setState({ isPosting, sent: 0 });
    this.loading(isPosting);
  }

  private leave({ published, saveOption }: Outcome) {
    const { hasWorksPhoto, image } = this.props;
    if (this.unmounted) Tools.toast('发布成功');
    if (hasWorksPhoto || !published) this.navigator.replace('worksPublishDone', { item: image, saveOption });
    else this.navigator.push('IndexUserHome');
    if (published) EventEmitter.emit('publish-works');
  }

  // ---------------------------------------------------------------- drawing

  private renderOptions(isForReaders: boolean) {
    const { form } = this.state;
    const { hasWorksPhoto, startFromPhotoEditor } = this.props;
    return (
      <>
        {isForReaders && (
          <>
            <OptionRow picture={locationPicture} label="所在位置" value={form.selectedLocation?.subject} onPress={this.showLocations} />
            <OptionRow picture={publicPicture} label="是否公开" value={form.isPublic ? '公开' : '不公开'} onPress={this.showPrivacyOptions} />
          </>
        )}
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
    this.navItems = { title: { text: '' }, rightItem: { text: isKept ? '保存' : '发布' } };
    return super.render();
  }

  override getView() {
    const { form, video, isPosting, sent, scrollable } = this.state;
    const { music, image, publication } = this.props;
    const isForReaders = !this.publisher.isOnlySaved(form, false) && !globalThis.isAppPro;
    return (
      <View style={styles.page}>
        <TypingScroll scrollEnabled={scrollable} contentContainerStyle={styles.form}>
          <Touchable accessible={false} onPress={keyboard.dismiss}>
            {music && !video && (
              <MusicBar
                music={form.selectedMusic}
                paused={form.paused}
                onChoose={this.showMusic}
                onToggle={this.togglePlay}
                onStop={() => this.change({ paused: true })}
                onClear={() => this.onMusicSelected(null)}
              />
            )}
            <DescriptionField
              ref={this.editor}
              initialText={publication?.choices.description}
              isEmpty={!form.description}
              onChange={this.onDescriptionChangeText}
              onMentionTrigger={this.onMentionTrigger}
            />
            {isForReaders && form.tags.length > 0 && <ChosenTags tags={form.tags} onDelete={this.deleteTag} />}
            {isForReaders && (
              <Suggestions
                historyTags={form.historyTags}
                onShowTags={this.showTags}
                onMention={this.onMentionTrigger}
                onAdd={this.addTag}
              />
            )}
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
