/*
 * Draws a strip of four tools and routes each press: adding text, opening the canvas sheet or
 * pushing the image picker, while the retouch tool in the strip gets no press handler from here.
 * Changes to the document leave through the callbacks in the props; this component stores none of
 * them. Two fields track what is in use: activeItem in the state drives the highlight, and
 * openTool answers isOpened. A press first hides the canvas sheet and then marks the new tool, in
 * that order.
 */
import { Component, createRef } from 'react';
import { type ImageSourcePropType, ScrollView, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { TintedImage } from '@/platform/TintedImage';
import type { Navigator } from '@/services/navigation/Navigator';
import type { TemplateBody } from '@/templates/records';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import addWords from '~assets/images/pe_toolbar_add_words_off.png';
import composition from '~assets/images/pe_toolbar_composition_off.png';
import image from '~assets/images/pe_toolbar_image_off.png';
import imageEdit from '~assets/images/pe_toolbar_image_edit_off.png';

import type { CanvasEditor } from '../canvas/CanvasEditor';
import type { PictureRecord } from '../component';
import { TemplateConverter } from '../document/TemplateConverter';
import type { DocumentComponent, TemplateDocument } from '../document/types';
import { ArtTextFactory } from '../kinds/artText/record';
import { EditorLayout } from '../layout/EditorLayout';
import { CanvasPanel, type CanvasPanelHandle } from './CanvasPanel';
import { RetouchTool } from './RetouchTool';

interface Props {
  navigator: Navigator;
  /** The document of the page on show. */
  template: TemplateDocument;
  onSelectElement: (component: DocumentComponent) => void;
  onAddImage: (picture: PictureRecord) => void;
  onChangeImage: (picture: PictureRecord) => void;
  onSetTemplate: CanvasEditor['onSetTemplate'];
  onCanvasChange: CanvasEditor['onCanvasChange'];
  setMaskLayer: CanvasEditor['setMaskLayer'];
}

type Title = '加字' | '构图' | '加图';

/**
 * Separate from openTool because it covers sheets alone: the text tool sets openTool but leaves
 * activeItem empty.
 */
interface State {
  /** The tool whose sheet is open. */
  activeItem?: Title;
}

/** The tools at the foot of the photo editor, and the sheets that some of them open. */
export class EditorToolbar extends Component<Props, State> {
  override state: State = {};

  private canvasPanel = createRef<CanvasPanelHandle>();
  /** In use: its sheet is open, or the text that it added is still selected. The back key ends that first. */
  private openTool?: Title;

  /**
   * Both handlers are arrow function fields, so componentWillUnmount can remove the very same
   * functions that are added here.
   */
  override componentDidMount() {
    EventEmitter.addListener('pe-show-editor', this.hideTool);
    EventEmitter.addListener('pe-reset-canvas', this.forgetText);
  }

  override componentWillUnmount() {
    EventEmitter.removeListener('pe-show-editor', this.hideTool);
    EventEmitter.removeListener('pe-reset-canvas', this.forgetText);
  }

  /**
   * Reads the field rather than the state, so a change counts at once, without waiting for a
   * render.
   */
  isOpened = () => this.openTool !== undefined;

  hideTool = () => this.canvasPanel.current?.hideCanvas();

  /**
   * Goes to CanvasPanel as its onHide, so the field and the highlight are reset together when the
   * panel calls it.
   */
  private onHide = () => {
    this.openTool = undefined;
    this.setState({ activeItem: undefined });
  };

  /**
   * Leaves 构图 alone: a canvas reset ends the use of added text, but not that of an open sheet.
   */
  private forgetText = () => {
    if (this.openTool === '加字') this.openTool = undefined;
  };

  private onItemPress(title: Title) {
    // Must come before openTool is set: hiding the sheet can lead to onHide, which would clear the
    // tool that was just pressed.
    this.hideTool();
    // The picker is a screen of its own, so 加图 is not recorded as a tool in use.
    if (title === '加图') return this.pickImage();
    this.openTool = title;
    // Adding text opens no sheet, so it returns before activeItem is set; forgetText or onHide
    // ends its use later.
    if (title === '加字') return this.addText();
    this.setState({ activeItem: title });
    this.canvasPanel.current?.showCanvas();
  }

  private addText() {
    this.props.onSelectElement(ArtTextFactory.create());
  }

  private pickImage() {
    const { navigator, onAddImage } = this.props;
    // Wraps onAddImage under the name selectImage, so the chosen picture is added as a new element
    // rather than replacing one.
    const _parent = { selectImage: (picture: PictureRecord) => onAddImage(picture) };
    navigator.push('imagePicker', { from: 'template', _parent });
  }

  /** Takes a template of the catalogue, with the user's photo or, when asked to, with its own. */
  onSelectTemplate = (content: TemplateDocument | TemplateBody, withItsPicture?: boolean) =>
    this.props.onSetTemplate(TemplateConverter.convertTemplate(content), withItsPicture);

  private renderItem(title: Title, icon: ImageSourcePropType) {
    // Can be true for 构图 alone, since onItemPress returns before setting activeItem for the other
    // two titles.
    const isActive = title === this.state.activeItem;
    const tint = isActive ? Colors.goldenYellow : Theme.common.fontColor;
    return (
      <Touchable style={styles.item} onPress={() => this.onItemPress(title)}>
        <TintedImage source={icon} tintColor={title === '加字' ? undefined : tint} style={styles.icon} />
        <Text maxScale={1} style={[styles.title, isActive && styles.activeTitle]}>
          {title}
        </Text>
      </Touchable>
    );
  }

  override render() {
    const { template, onChangeImage, onCanvasChange, setMaskLayer } = this.props;
    return (
      <View>
        <CanvasPanel
          ref={this.canvasPanel}
          template={template}
          onCanvasChange={onCanvasChange}
          setMaskLayer={setMaskLayer}
          onHide={this.onHide}
        />
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          style={styles.strip}
          contentContainerStyle={styles.items}
        >
          {this.renderItem('加字', addWords)}
          {this.renderItem('构图', composition)}
          <RetouchTool
            template={template}
            onChangeImage={onChangeImage}
            icon={imageEdit}
            containerStyle={styles.item}
            itemStyle={styles.icon}
            textStyle={styles.title}
          />
          {this.renderItem('加图', image)}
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
