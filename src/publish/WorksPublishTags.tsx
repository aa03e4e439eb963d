import { type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { Base, type SceneProps } from '@/kit/Base';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Works } from '@/models/Works';
import { alerts } from '@/platform/alerts';
import { Tools } from '@/services/Tools';
import { Theme } from '@/theme/Theme';
import { formToast } from '@/widgets/form/notices';

import { cancelItem } from './cancelItem';
import { Chip, ChosenTag } from './TagChip';
import { TagInput } from './TagInput';
import { checkTyped, chooseTag, tagHistory } from './tags';

interface Props {
  /** The publish form, which receives the chosen tags. */
  _parent: { setTags: (tags: string[]) => void };
  selectedTags?: string[];
}

interface State {
  chosen: string[];
  /** The text of a new tag that the author is typing. */
  typed: string;
  history: string[];
  /** Topics that the service suggests. */
  hotTopics: string[];
}

declare module '@/services/navigation/routes' {
  interface Routes {
    worksPublishTags: Props;
  }
}

/** The screen to choose the tags of a work: recently used tags, popular topics, or new tags. */
export default class WorksPublishTags extends Base<Props, State> {
  override navItems = { title: { text: '选择标签' }, leftItem: cancelItem, rightItem: { text: '完成' } };

  constructor(props: Props & SceneProps) {
    super(props, { chosen: props.selectedTags ?? [], typed: '', history: [], hotTopics: [] });
  }

  override componentDidMount() {
    super.componentDidMount();
    tagHistory.read().then((history) => this.setState({ history }));
    Works.getCategory().then(
      ({ eventTags = [] }) =>
        this.setState({ hotTopics: eventTags.map(({ display_name }: { display_name: string }) => display_name) }),
      // If the request fails, the screen still offers the recently used tags.
      () => undefined,
    );
  }

  override onRight() {
    // A tag that is still in the text field counts as chosen, too.
    const chosen = this.state.typed.trim() ? this.takeTyped() : this.state.chosen;
    if (!chosen) return;
    this.props._parent.setTags(chosen);
    if (chosen.length > 0) tagHistory.add(chosen).catch(() => undefined);
    this.navigator.pop();
  }

  /** Adds a tag and returns the new list. If the tag can't be added, shows the reason and returns undefined. */
  private choose = (text: string): string[] | undefined => {
    const { chosen, hotTopics } = this.state;
    const result = chooseTag(text, chosen, hotTopics);
    if ('refusal' in result) return void formToast(result.refusal);
    this.setState({ chosen: result });
    return result;
  };

  private takeTyped = (): string[] | undefined => {
    const { typed } = this.state;
    const problem = checkTyped(typed);
    if (problem) return void Tools.alert(problem);
    this.setState({ typed: '' });
    return this.choose(typed);
  };

  private remove = (tag: string) => this.setState(({ chosen }) => ({ chosen: chosen.filter((each) => each !== tag) }));

  private clearHistory = () =>
    alerts.show('清空历史', '您确认清空历史标签吗？', [
      { text: '取消' },
      { text: '确定', onPress: () => tagHistory.clear().then(() => this.setState({ history: [] })) },
    ]);

  private renderChips = (tags: string[]) =>
    tags.map((tag) => <Chip key={tag} isQuiet text={`#${tag}`} onPress={() => this.choose(tag)} />);

  override getView() {
    const { chosen, history, hotTopics } = this.state;
    return (
      <View style={styles.page}>
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
          <Section title="已选标签">
            {chosen.map((tag) => (
              <ChosenTag key={tag} tag={tag} onDelete={() => this.remove(tag)} />
            ))}
            {chosen.length === 0 && <Text style={styles.quiet}>未选择标签</Text>}
          </Section>
          {history.length > 0 && (
            <Section
              title="历史标签"
              control={
                <Touchable onPress={this.clearHistory}>
                  <Text style={styles.quiet}>清空历史</Text>
                </Touchable>
              }
            >
              {this.renderChips(history)}
            </Section>
          )}
          {hotTopics.length > 0 && <Section title="热门话题">{this.renderChips(hotTopics)}</Section>}
        </ScrollView>
        <TagInput text={this.state.typed} onChange={(typed) => this.setState({ typed })} onSave={this.takeTyped} />
      </View>
    );
  }
}

interface SectionProps {
  title: string;
  control?: ReactNode;
  children: ReactNode;
}

const Section = ({ title, control, children }: SectionProps) => (
  <View role="group" aria-label={title} style={styles.section}>
    <View style={styles.header}>
      <Text style={styles.title}>{title}</Text>
      {control}
    </View>
    <View style={styles.chips}>{children}</View>
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  content: { padding: 16, paddingBottom: 30 },
  section: { marginBottom: 26 },
  header: { flexDirection: 'row', justifyContent: 'space-between', marginBottom: 14 },
  title: { fontSize: 16, fontWeight: '500', color: Theme.common.fontColor },
  // The minimum height is that of a row of tags, so that the page doesn't jump when the first tag is chosen.
  chips: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', minHeight: 30, gap: 12 },
  quiet: { fontSize: 14, color: '#939393' },
});
