import { Component, type ReactElement } from 'react';
import { View } from 'react-native';

import { EditorSheet, SHEET_REST } from '../document/controls/EditorSheet';
import { flushEdits } from '../document/pendingEdits';

interface State {
  editorContent?: ReactElement;
  /** Grows with every panel shown, so that each is made afresh. */
  idx: number;
  textInputOffset: number;
}

/** How long the sheet takes to slide away. */
const SLIDE = 200;

/** Shows the panel of the tapped component, whatever it is. */
export class EditorPanelHost extends Component<object, State> {
  override state: State = { idx: 0, textInputOffset: 0 };

  private sheet: EditorSheet | null = null;
  private hideTimer?: ReturnType<typeof setTimeout>;

  override componentDidMount() {
    EventEmitter.addListener('pe-show-editor', this.showEditor);
    EventEmitter.addListener('pe-hide-editor', this.hideEditor);
  }

  override componentWillUnmount() {
    EventEmitter.removeListener('pe-show-editor', this.showEditor);
    EventEmitter.removeListener('pe-hide-editor', this.hideEditor);
    clearTimeout(this.hideTimer);
  }

  /** `offset`: how far the sheet stays below its fully open place. */
  showEditor = (editorContent: ReactElement, offset = 0, textInputOffset = 0) => {
    clearTimeout(this.hideTimer);
    this.sheet?.showEditor(-SHEET_REST + offset);
    this.setState(({ idx }) => ({ editorContent, textInputOffset, idx: idx + 1 }));
  };

  hideEditor = () => {
    flushEdits();
    this.sheet?.hideEditor();
    clearTimeout(this.hideTimer);
    this.hideTimer = setTimeout(() => this.setState({ editorContent: undefined }), SLIDE);
  };

  isOpened = () => this.state.editorContent !== undefined;

  override render() {
    const { editorContent, idx, textInputOffset } = this.state;
    return (
      <EditorSheet
        ref={(sheet) => void (this.sheet = sheet)}
        contentHeight={SHEET_REST}
        textInputOffset={textInputOffset}
      >
        {editorContent && <View key={`editor-${idx}`}>{editorContent}</View>}
      </EditorSheet>
    );
  }
}
