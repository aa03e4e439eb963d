/*
 * Holds what an author has chosen for a work, together with the handlers that change it, as a base
 * class for screens that add their own props and state. The choices live in state.form. A handler
 * typically opens another screen with a callback, and the callback passes the answer to decide,
 * which updates the form and also the publication, if there is one. What concerns the screen
 * alone, such as paused and historyTags, goes through change instead. After mounting, the choices
 * kept earlier are read and laid over the first ones.
 */
import { createRef } from 'react';

import { Base, type SceneProps } from '@/kit/Base';
import type { MentionRecord } from '@/models/mentionMarkup';
import type { Media } from '@/models/records';
import type { PickedLocation, SelectLocationsParams, SelectorResult } from '@/models/selector';
import { keyboard } from '@/platform/keyboard';
import { comingRoutes } from '@/services/navigation/comingRoutes';
import { Permissions } from '@/services/Permissions';
import { Tools } from '@/services/Tools';
import { decide } from '@/templates/drafts';
import type { ComingWork } from '@/templates/records';
import type { MentionInput, WrittenText } from '@/widgets/MentionInput';

import { firstChoices, type Proposals, type PublishChoices, type SaveOption, withSaveOption, withTags } from './choices';
import { keepChoices, restoreChoices } from './keptChoices';
import { originalSheet, privacySheet, saveSheet, type Sheet, templateSheet } from './optionSheets';
import { tagHistory } from './tagHistory';

export interface PublishParams extends Proposals {
  /** Opened to publish, not to finish a picture that may also be saved to the album. */
  startFromPublish?: boolean;
  /** What was decided about the work before. */
  publication?: ComingWork;
}

interface PublishForm extends PublishChoices {
  historyTags: string[];
  /** The chosen music is silent. */
  paused: boolean;
}

/** Time in which the screen of a choice slides away. */
const RETURN = 300;

/** What the screens that publish works have in common: the choices, and the ways to change them. */
export class PublishScreen<Props, State> extends Base<PublishParams & Props, State & { form: PublishForm }> {
  override navItems = {};
  override statusBarStyle = 'default' as const;

  protected editor = createRef<MentionInput>();

  constructor(props: PublishParams & Props & SceneProps, initialState: State) {
    // Later spreads win: a value decided before replaces the first choice of the same name.
    // Without a publication, spreading undefined adds nothing.
    super(props, { ...initialState, form: { ...firstChoices(props), ...props.publication?.choices, historyTags: [], paused: false } });
  }

  override componentDidMount() {
    super.componentDidMount();
    // The publication is spread last here too, because the kept choices arrive later and would
    // otherwise replace what was decided about this very work. Going through change means that
    // restoring writes nothing back to the publication.
    restoreChoices(this.isFromPublish).then((kept) => this.change({ ...kept, ...this.props.publication?.choices }));
    tagHistory.read().then((historyTags) => this.change({ historyTags }));
  }

  private get isFromPublish() {
    return this.props.startFromPublish === true;
  }

  /**
   * Merges into the form that is current when the update runs, so two calls in a row both count.
   */
  protected change = (changed: Partial<PublishForm>) =>
    // The type of the other fields is known to the screen alone.
    this.setState(({ form }) => ({ form: { ...form, ...changed } }) as any);

  /** What an author decides stays with the picture until its work has arrived. Only editors keep a draft of it. */
  protected decide = (changed: Partial<PublishChoices>) => {
    this.change(changed);
    const { publication } = this.props;
    if (publication && this.isFromPublish) publication.choices = { ...publication.choices, ...changed };
    else if (publication) decide(publication, changed);
  };

  protected keepChoices = () => keepChoices(this.state.form, this.isFromPublish);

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
   * The sheet answers by position, first originalOption and then shareOption. A missing answer
   * counts as 0.
   */
  showOriginalOptions = () =>
    this.showSheet(originalSheet(this.state.form), ([original, share]) =>
      this.decide({ originalOption: original?.value ?? 0, shareOption: share?.value ?? 0 } as Partial<PublishChoices>),
    );

  showTemplateOptions = () =>
    this.showSheet(templateSheet(this.state.form), ([option]) =>
      this.decide({ templateOption: option?.value } as Partial<PublishChoices>),
    );

  /**
   * Only a value of exactly true makes the work public, so an empty answer makes it private.
   */
  showPrivacyOptions = () =>
    this.showSheet(privacySheet(this.state.form), ([option]) => this.decide({ isPublic: option?.value === true }));

  // ---------------------------------------------------------------- tags, mentions, place, music

  showTags = () =>
    this.navigator.push('worksPublishTags', { _parent: this, selectedTags: this.state.form.tags });

  setTags = (tags: string[]) => this.decide({ tags });

  addTag = (tag: string) => this.setTags(withTags(this.state.form.tags, [tag]));

  deleteTag = (tag: string) => this.setTags(this.state.form.tags.filter((each) => each !== tag));

  onDescriptionChangeText = ({ text, mentions }: WrittenText) => this.decide({ description: text, mentions });

  /**
   * Settled once, when the instance is created. If comingRoutes lists the route, the field is
   * undefined, and whoever uses it has to expect that.
   */
  onMentionTrigger = comingRoutes.has('selectAtUsers')
    ? undefined
    : () => {
        keyboard.dismiss();
        this.navigator.push('selectAtUsers', { onUserSelected: this.onUserSelected });
      };

  /**
   * Waits until the selector has slid away before the mention is inserted and the input gets the
   * focus. If the input is no longer mounted by then, nothing happens.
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
      // Without the permission, the list of places isn't opened and the chosen place stays as it
      // was.
      return;
    }
    const params: SelectLocationsParams = {
      selectedLocation: this.state.form.selectedLocation,
      onSelectOption: this.setPlace,
    };
    this.navigator.push('selectLocations', params);
  };

  private setPlace = ([option]: SelectorResult, place?: PickedLocation) => {
    // No option and an option with the value '' both mean that no place is shown. Both fields are
    // then cleared together, so that no geolocation remains without its selectedLocation.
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

  onMusicSelected = (selectedMusic: Media | null) => {
    this.decide({ selectedMusic });
    // Whether the music is silent isn't part of the choices, so it isn't written to the
    // publication. Picking a piece sets paused to false, and null sets it to true.
    this.change({ paused: !selectedMusic });
  };

  togglePlay = () => this.change({ paused: !this.state.form.paused });
}
