/*
 * Gives screens that publish works their common state, handlers and fields, and sends the work
 * through a Publisher. Handlers open other screens, whose answers come back through decide; it
 * updates the form and then either records the choice with the publication or notes that nothing
 * keeps it, which makes close ask before leaving. To publish, a subclass first calls mayPublish
 * and then send. While a work is being sent, isBusy blocks a second attempt at once, and isPosting
 * and sent in the state drive what is drawn.
 */
import { createRef } from 'react';

import { Base, type SceneProps } from '@/kit/Base';
import type { NavItems } from '@/kit/navItems';
import type { MentionRecord } from '@/models/mentionMarkup';
import type { Media } from '@/api/music';
import type { PickedLocation, SelectLocationsParams, SelectorResult } from '@/models/selector';
import { keyboard } from '@/platform/keyboard';
import { Permissions } from '@/services/Permissions';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { decide } from '@/templates/drafts';
import { askToDiscard } from '@/widgets/form/useUnsaved';
import type { MentionInput, WrittenText } from '@/widgets/MentionInput';
import locationPicture from '~assets/images/pre_publish_location.png';
import publicPicture from '~assets/images/pre_publish_public.png';

import { firstChoices, type Proposals, type PublishChoices, type SaveOption, withSaveOption, withTags } from './choices';
import { DescriptionField } from './DescriptionField';
import { keepChoices, restoreChoices } from './keptChoices';
import { MusicBar } from './MusicBar';
import { OptionRow } from './OptionRow';
import { originalSheet, privacySheet, saveSheet, type Sheet, templateSheet } from './optionSheets';
import { type FinishedPicture, type Outcome, Publisher, type Work } from './Publisher';
import { tellPublishFailure } from './publishWorks';
import { Suggestions } from './TagChips';
import { tagHistory } from './tags';

export type PublishParams = Proposals &
  FinishedPicture & {
    /** Opened to publish, not to finish a picture that may also be saved to the album. */
    startFromPublish?: boolean;
  };

interface PublishForm extends PublishChoices {
  historyTags: string[];
  /** The chosen music is silent. */
  paused: boolean;
}

/**
 * These fields are added to the state of each subclass. The constructor sets them after spreading
 * initialState, so a subclass can't start with other values for them.
 */
interface Shared {
  form: PublishForm;
  isPosting: boolean;
  /** How much of the pictures has gone out, from 0 to 1. */
  sent: number;
}

/** Time in which the screen of a choice slides away. */
const RETURN = 300;

/** What the screens that publish works have in common: the choices, the fields that change them, and sending. */
export class PublishScreen<Props, State> extends Base<PublishParams & Props, State & Shared> {
  /**
   * The arrow function looks up close only when it is called, so a subclass that overrides
   * navItems has to provide its own way to leave.
   */
  override navItems: NavItems = { onPop: () => this.close() };
  override statusBarStyle = 'default' as const;

  /**
   * Field initialisers run after the call of super in the constructor, so this.props is already
   * set here. One publisher serves all attempts of this screen.
   */
  protected publisher = new Publisher(this.props);
  private editor = createRef<MentionInput>();
  /** Set before the screen can be drawn again: a second press comes sooner. */
  private isBusy = false;
  /** Something was decided that nothing keeps. */
  private isUnkept = false;

  constructor(props: PublishParams & Props & SceneProps, initialState: State) {
    const form = { ...firstChoices(props), ...props.publication?.choices, historyTags: [], paused: false };
    super(props, { ...initialState, form, isPosting: false, sent: 0 });
  }

  override componentDidMount() {
    super.componentDidMount();
    // Uses change and not decide: choices that are merely restored must not set isUnkept, or the
    // author would be asked about discarding a form that was never touched. The publication comes
    // last so that its own choices win over the kept ones.
    restoreChoices(this.isFromPublish).then((kept) => this.change({ ...kept, ...this.props.publication?.choices }));
    tagHistory.read().then((historyTags) => this.change({ historyTags }));
  }

  private get isFromPublish() {
    return this.props.startFromPublish === true;
  }

  /** The type of the other fields is known to the screen alone. */
  private setShared = (change: (shared: Shared) => Partial<Shared>) => this.setState(change as any);

  /**
   * Takes the form from the updater and not from this.state, so consecutive changes, such as the
   * two in onMusicSelected, don't overwrite each other.
   */
  protected change = (changed: Partial<PublishForm>) => this.setShared(({ form }) => ({ form: { ...form, ...changed } }));

  /** What an author decides stays with the picture until its work has arrived. Only editors keep a draft of it. */
  protected decide = (changed: Partial<PublishChoices>) => {
    this.change(changed);
    const { publication } = this.props;
    // Only the changed fields are replaced: with a title and tags already decided, { tags } leaves
    // the title alone.
    if (publication && this.isFromPublish) publication.choices = { ...publication.choices, ...changed };
    else if (publication) decide(publication, changed);
    else this.isUnkept = true;
  };

  override onBack = () => {
    this.close();
    // Returns true even while the author is still being asked, since leaving is then up to the
    // answer.
    return true;
  };

  private close() {
    const leave = () => this.navigator.pop();
    // While a work is being sent, the screen closes without a question, even if choices are
    // unkept.
    if (this.isUnkept && !this.isBusy) askToDiscard(leave);
    else leave();
  }

  // ---------------------------------------------------------------- publishing

  /** Only signed-in people publish, and one work at a time. What was chosen is proposed again, whatever comes of it. */
  protected mayPublish(): boolean {
    // The keyboard and the siblings go away even if the press is then refused because a work is
    // being sent.
    keyboard.dismiss();
    Siblings.destroy();
    if (this.isBusy) return false;
    // Comes before the sign-in check, so the choices are also kept when the author is sent to
    // preLogin first. Nothing waits for the promise.
    void keepChoices(this.state.form, this.isFromPublish);
    if (!User.isLogin) this.navigator.push('preLogin');
    return User.isLogin;
  }

  /** Covers the form, and gives it back when nothing has come of it. */
  protected async send(work: Work, tellFailure: (failure: unknown) => void = tellPublishFailure): Promise<Outcome | undefined> {
    // Sets isBusy before the first await. mayPublish only reads that flag, so a caller that waits
    // for something between the two calls leaves room for a second press.
    this.setPosting(true);
    const onProgress = (sent: number) => this.setShared(() => ({ sent }));
    // A failure ends in tellFailure, which returns nothing, so outcome is then undefined and send
    // itself doesn't reject. onProgress comes after the spread and replaces one that the work may
    // carry.
    const outcome = await this.publisher.publish({ ...work, onProgress }).catch(tellFailure);
    // The publisher can also finish without an outcome and without a failure, and the form is
    // given back then too. After a success it stays covered and isBusy stays true, so the caller
    // has to move on from this screen.
    if (!outcome) this.setPosting(false);
    return outcome || undefined;
  }

  private setPosting(isPosting: boolean) {
    this.isBusy = isPosting;
    // Progress starts again from 0 with each attempt, so a repeated upload doesn't begin with the
    // old percentage.
    this.setShared(() => ({ isPosting, sent: 0 }));
    this.loading(isPosting);
  }

  // ---------------------------------------------------------------- sheets of options

  private showSheet(sheet: Sheet, onSelectOption: (result: SelectorResult) => void) {
    this.navigator.push('selector', { ...sheet, onSelectOption });
  }

  showSaveOptions = () =>
    this.showSheet(saveSheet(this.state.form), ([option]) => this.setSaveOption((option?.value ?? 0) as SaveOption));

  setSaveOption(saveOption: SaveOption) {
    if (saveOption === 2) Tools.toast('您的内容不会发布到Quillet');
    this.decide(withSaveOption(saveOption, this.state.form.templateOption));
  }

  /**
   * Reads the answers by position. If the sheet returns only the first one, shareOption becomes 0.
   */
  showOriginalOptions = () =>
    this.showSheet(originalSheet(this.state.form), ([original, share]) =>
      this.decide({ originalOption: original?.value ?? 0, shareOption: share?.value ?? 0 } as Partial<PublishChoices>),
    );

  showTemplateOptions = () =>
    this.showSheet(templateSheet(this.state.form), ([option]) =>
      this.decide({ templateOption: option?.value } as Partial<PublishChoices>),
    );

  showPrivacyOptions = () =>
    this.showSheet(privacySheet(this.state.form), ([option]) => this.decide({ isPublic: option?.value === true }));

  // ---------------------------------------------------------------- tags, mentions, place, music

  showTags = () =>
    this.navigator.push('worksPublishTags', { _parent: this, selectedTags: this.state.form.tags });

  setTags = (tags: string[]) => this.decide({ tags });

  addTag = (tag: string) => this.setTags(withTags(this.state.form.tags, [tag]));

  deleteTag = (tag: string) => this.setTags(this.state.form.tags.filter((each) => each !== tag));

  onDescriptionChangeText = ({ text, mentions }: WrittenText) => this.decide({ description: text, mentions });

  onMentionTrigger = () => {
    keyboard.dismiss();
    this.navigator.push('selectAtUsers', { onUserSelected: this.onUserSelected });
  };

  /**
   * The delay lets the selector slide away first. The mention is inserted before the input is
   * focused, and both steps are skipped if the input is gone.
   */
  private onUserSelected = (user: MentionRecord) =>
    this.setTimeout(() => {
      this.editor.current?.onSuggestionTap(user);
      this.editor.current?.focus();
    }, RETURN);

  showLocations = async () => {
    try {
      await Permissions.requestLocation();
    } catch {
      return;
    }
    const params: SelectLocationsParams = {
      selectedLocation: this.state.form.selectedLocation,
      onSelectOption: this.setPlace,
    };
    this.navigator.push('selectLocations', params);
  };

  /**
   * Always sets the place and its geolocation as a pair. An option with the value '' clears both,
   * just like no option.
   */
  private setPlace = ([option]: SelectorResult, place?: PickedLocation) => {
    const isShown = option !== undefined && option.value !== '';
    this.decide(
      isShown ? { selectedLocation: option, geolocation: place } : { selectedLocation: null, geolocation: null },
    );
  };

  showMusic = () => {
    const { selectedMusic } = this.state.form;
    if (User.isLogin) {
      this.navigator.push('musicIndex', { onSelected: this.onMusicSelected, currentMusic: selectedMusic });
    } else {
      this.navigator.push('preLogin');
    }
  };

  /**
   * The music is a choice and goes through decide, while its silence concerns only this screen.
   * Clearing the music with null therefore also sets paused.
   */
  onMusicSelected = (selectedMusic: Media | null) => {
    this.decide({ selectedMusic });
    this.change({ paused: !selectedMusic });
  };

  togglePlay = () => this.change({ paused: !this.state.form.paused });

  // ---------------------------------------------------------------- drawing

  protected drawMusic() {
    const { selectedMusic, paused } = this.state.form;
    return (
      <MusicBar
        music={selectedMusic}
        paused={paused}
        onChoose={this.showMusic}
        onToggle={this.togglePlay}
        onStop={() => this.change({ paused: true })}
        onClear={() => this.onMusicSelected(null)}
      />
    );
  }

  /**
   * The starting text comes from the publication, and later text flows only from the field to the
   * form. The ref is what onUserSelected uses to insert a mention.
   */
  protected drawDescription() {
    return (
      <DescriptionField
        ref={this.editor}
        initialText={this.props.publication?.choices.description}
        isEmpty={!this.state.form.description}
        onChange={this.onDescriptionChangeText}
        onMentionTrigger={this.onMentionTrigger}
      />
    );
  }

  protected drawSuggestions() {
    return (
      <Suggestions
        historyTags={this.state.form.historyTags}
        onShowTags={this.showTags}
        onMention={this.onMentionTrigger}
        onAdd={this.addTag}
      />
    );
  }

  protected drawPlaceAndPrivacy() {
    const { selectedLocation, isPublic } = this.state.form;
    return (
      <>
        <OptionRow picture={locationPicture} label="所在位置" value={selectedLocation?.subject} onPress={this.showLocations} />
        <OptionRow picture={publicPicture} label="是否公开" value={isPublic ? '公开' : '不公开'} onPress={this.showPrivacyOptions} />
      </>
    );
  }
}
