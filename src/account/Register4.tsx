import { View } from 'react-native';

import type { NavItems } from '@/kit/navItems';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';
import { StyleSheet } from '@/theme/StyleSheet';
import { AuthFormStyles } from '@/widgets/form/AuthFormStyles';
import { FormButton } from '@/widgets/form/FormButton';
import { FormHeader, FormPage } from '@/widgets/form/FormPage';
import { FormScreen } from '@/widgets/form/FormScreen';
import { Pager } from '@/widgets/Pager';
import { PagerDots } from '@/widgets/PagerDots';

import { finishSignUp } from './signIn';
import { StepMark } from './StepMark';
import { TagItem } from './TagItem';

/** A category of works. */
interface Tag {
  name: string;
  display_name: string;
}

interface State {
  tags: Tag[];
  selectedTags: Tag[];
  page: number;
}

const tagsPerPage = 9;

const signUpBar: NavItems = { leftItem: { hide: true }, rightItem: { component: <StepMark text="2/2" /> } };

declare module '@/services/navigation/routes' {
  interface Routes {
    register4: { from?: string };
  }
}

/**
 * Asks which works interest the user: as the last step of a new account, or later, when `from` is
 * "index" or "settings".
 */
export default class Register4 extends FormScreen<{ from?: string }, State> {
  private isSignUp = !['index', 'settings'].includes(this.props.from ?? '');

  override navItems: NavItems = this.isSignUp
    ? signUpBar
    : { leftItem: { icon: this.props.from === 'index' ? 'md-close' : undefined } };

  constructor(props: { from?: string }) {
    super(props, { tags: [], selectedTags: [], page: 0, isLoading: true });
  }

  override componentDidMount() {
    super.componentDidMount();
    this.reload();
  }

  /** A new account's last step can't be left by the back key. */
  override onBack = () => this.isSignUp;

  async reload() {
    const [profile, categories] = await Promise.all([
      User.getProfile().catch(() => null),
      post({ url: API.works.category, alertOnError: false }).catch(() => null),
    ]);
    const tags: Tag[] = categories?.publishCategories ?? [];
    const interests: string[] = profile?.tags ?? [];
    this.setState({ tags, selectedTags: tags.filter(({ name }) => interests.includes(name)) });
    this.resetLoading();
  }

  selectTag(tag: Tag) {
    const others = this.state.selectedTags.filter((each) => each !== tag);
    const isChosen = others.length < this.state.selectedTags.length;
    this.setState({ selectedTags: isChosen ? others : [...others, tag] });
  }

  saveTags = () =>
    this.send(async () => {
      await post({ url: API.users.tags, data: { tags: this.state.selectedTags }, alertOnError: false });
      this.popBack();
    });

  popBack = () => {
    if (this.isSignUp) finishSignUp(this.props.from);
    else this.navigator.pop();
  };

  renderTags() {
    const { tags, selectedTags, page } = this.state;
    const pages = Tools.groupArray(tags, tagsPerPage);
    return (
      <View style={styles.tags}>
        <Pager onPageChange={(reached) => this.setState({ page: reached })}>
          {pages.map((row, place) => (
            <View key={place} style={[AuthFormStyles.tagBox, styles.page]}>
              {row.map((tag) => (
                <TagItem
                  key={tag.name}
                  name={tag.display_name}
                  isChosen={selectedTags.includes(tag)}
                  onPress={() => this.selectTag(tag)}
                />
              ))}
            </View>
          ))}
        </Pager>
        {pages.length > 1 && <PagerDots count={pages.length} page={page} />}
      </View>
    );
  }

  override getView() {
    const { selectedTags } = this.state;
    return (
      <FormPage>
        <FormHeader title="选择感兴趣的内容" line="根据内容为您定制推荐" />
        {this.renderTags()}
        <FormButton
          title={this.isSignUp ? '开启Quillet' : '确定'}
          isActive={selectedTags.length > 0}
          onPress={this.saveTags}
        />
        {this.isSignUp && (
          <Touchable style={AuthFormStyles.skipBox} onPress={this.popBack}>
            <Text style={AuthFormStyles.skipText}>跳过</Text>
          </Touchable>
        )}
      </FormPage>
    );
  }
}

const styles = StyleSheet.create({
  tags: { height: Screen.width - 90, marginBottom: 30 },
  page: { alignSelf: 'center' },
});
