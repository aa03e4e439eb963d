import { Component } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { TintedImage } from '@/platform/TintedImage';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { EditorLayout } from '../../layout/EditorLayout';
import type { SheetHandle, Tool, ToolProps } from './tool';
import { tools } from './tools';

interface State {
  /** The tool whose sheet is open. */
  activeItem?: Tool;
}

/** The tools at the foot of the photo editor, and the sheets that some of them open. */
export class EditorToolbar extends Component<ToolProps, State> {
  override state: State = {};

  private sheets = new Map<Tool, SheetHandle>();
  /** In use: its sheet is open, or what it added is still selected. The back key ends that first. */
  private openTool?: Tool;

  override componentDidMount() {
    EventEmitter.addListener('pe-show-editor', this.hideTool);
    EventEmitter.addListener('pe-show-toolbar', this.showToolbar);
    EventEmitter.addListener('pe-reset-canvas', this.forgetSelected);
  }

  override componentWillUnmount() {
    EventEmitter.removeListener('pe-show-editor', this.hideTool);
    EventEmitter.removeListener('pe-show-toolbar', this.showToolbar);
    EventEmitter.removeListener('pe-reset-canvas', this.forgetSelected);
  }

  isOpened = () => this.openTool !== undefined;

  hideTool = () => {
    if (this.openTool) this.sheets.get(this.openTool)?.hide();
    this.onHide();
  };

  private onHide = () => {
    this.openTool = undefined;
    this.setState({ activeItem: undefined });
  };

  private forgetSelected = () => {
    if (this.openTool?.selects) this.openTool = undefined;
  };

  private showToolbar = (title: string) => {
    const tool = tools.find((each) => each.title === title);
    if (tool) this.onItemPress(tool);
  };

  private onItemPress(tool: Tool) {
    this.hideTool();
    const sheet = this.sheets.get(tool);
    if (sheet || tool.selects) this.openTool = tool;
    if (sheet) this.setState({ activeItem: tool });
    sheet?.show();
    tool.use?.(this.props);
  }

  private keepSheet(tool: Tool, sheet: SheetHandle | null) {
    if (sheet) this.sheets.set(tool, sheet);
    else this.sheets.delete(tool);
  }

  private renderItem = (tool: Tool) => {
    const { title, icon, hasOwnColors, Button } = tool;
    if (Button) {
      const look = { containerStyle: styles.item, itemStyle: styles.icon, textStyle: styles.title };
      return <Button key={title} {...this.props} icon={icon} {...look} />;
    }
    const isActive = tool === this.state.activeItem;
    const tint = isActive ? Colors.goldenYellow : Theme.common.fontColor;
    return (
      <Touchable key={title} style={styles.item} onPress={() => this.onItemPress(tool)}>
        <TintedImage source={icon} tintColor={hasOwnColors ? undefined : tint} style={styles.icon} />
        <Text maxScale={1} style={[styles.title, isActive && styles.activeTitle]}>
          {title}
        </Text>
      </Touchable>
    );
  };

  override render() {
    return (
      <View>
        {tools.map(
          (tool) =>
            tool.Sheet && (
              <tool.Sheet
                key={tool.title}
                ref={(sheet) => this.keepSheet(tool, sheet)}
                {...this.props}
                onHide={this.onHide}
              />
            ),
        )}
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          style={styles.strip}
          contentContainerStyle={styles.items}
        >
          {tools.filter(({ isUnlisted }) => !isUnlisted).map(this.renderItem)}
        </ScrollView>
      </View>
    );
  }
}

const side = 19 * Screen.sizeScale;

const styles = StyleSheet.create({
  strip: { width: Screen.width, height: EditorLayout.toolbarHeight, flexGrow: 0, backgroundColor: Theme.background },
  items: { flexGrow: 1, justifyContent: 'space-evenly', gap: 40, paddingHorizontal: 20, paddingTop: 14 },
  item: { alignItems: 'center', height: 44 },
  icon: { width: side, height: side },
  title: { marginTop: 6, fontSize: 10, color: Theme.common.fontColor },
  activeTitle: { color: '#FECF34' },
});
