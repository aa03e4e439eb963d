import { cloneElement, Component, type ReactElement, startTransition } from 'react';

import type { ComponentRecord } from '../component';
import { EditorSheet, SHEET_REST } from './EditorSheet';
import { ChosenTabs } from './panelTabs';
import { flushEdits } from './pendingEdits';

/** Panels of components know which one they change. */
type Panel = ReactElement<{ component?: ComponentRecord }>;

interface State {
  editorContent?: Panel;
  tabs: Map<string, number>;
  /** Grows with every panel shown, so that each is made afresh. */
  idx: number;
  textInputOffset: number;
}

/** How long the sheet takes to slide away. */
const SLIDE = 200;

/** Shows the panel of the tapped component, whatever it is. */
export class EditorPanelHost extends Component<object, State> {
  override state: State = { idx: 0, tabs: new Map(), textInputOffset: 0 };

  private sheet: EditorSheet | null = null;
  private hideTimer?: ReturnType<typeof setTimeout>;

  override componentDidMount() {
    EventEmitter.addListener('pe-show-editor', this.showEditor);
    EventEmitter.addListener('pe-hide-editor', this.hideEditor);
    EventEmitter.addListener('pe-refresh-editor', this.refreshEditor);
  }

  override componentWillUnmount() {
    EventEmitter.removeListener('pe-show-editor', this.showEditor);
    EventEmitter.removeListener('pe-hide-editor', this.hideEditor);
    EventEmitter.removeListener('pe-refresh-editor', this.refreshEditor);
    clearTimeout(this.hideTimer);
  }

  /** `offset`: how far the sheet stays below its fully open place. */
  showEditor = (editorContent: Panel, offset = 0, textInputOffset = 0) => {
    clearTimeout(this.hideTimer);
    this.sheet?.showEditor(-SHEET_REST + offset);
    // A panel has hundreds of views: made bit by bit, they don't hold up the sheet on its way.
    startTransition(() =>
      this.setState(({ idx }) => ({ editorContent, textInputOffset, tabs: new Map(), idx: idx + 1 })),
    );
  };

  /** Panels read their values once, so after an undo the open one is made afresh. */
  refreshEditor = (component: ComponentRecord) => {
    const { editorContent, idx } = this.state;
    if (editorContent?.props.component?.id !== component.id) return;
    this.setState({ editorContent: cloneElement(editorContent, { component }), idx: idx + 1 });
  };

  hideEditor = () => {
    flushEdits();
    this.sheet?.hideEditor();
    clearTimeout(this.hideTimer);
    this.hideTimer = setTimeout(() => this.setState({ editorContent: undefined }), SLIDE);
  };

  isOpened = () => this.state.editorContent !== undefined;

  override render() {
    const { editorContent, idx, tabs, textInputOffset } = this.state;
    return (
      <EditorSheet
        ref={(sheet) => void (this.sheet = sheet)}
        textInputOffset={textInputOffset}
        onRaise={(top) => EventEmitter.emit('pe-panel-raised', top)}
      >
        {editorContent && (
          <ChosenTabs key={`editor-${idx}`} value={tabs}>
            {editorContent}
          </ChosenTabs>
        )}
      </EditorSheet>
    );
  }
}
