import { createRef } from 'react';

import type { SentenceRecord } from '@/api/sentences';
import { Base } from '@/kit/Base';
import { pickFeatureSentence, requestFeatureSentences } from '@/models/featureSentences';

import { BegunByGuest } from './kinds/watermark/settings';
import { type PhotoEditorHandle, PhotoEditorScreen } from './PhotoEditorScreen';
import type { PhotoEditorParams } from './screen/pages';

/**
 * Whether the editor adds a sentence to a new photo. It doesn't if the screen that opened it has passed sentences, even
 * an empty list.
 */
const needsSentence = ({ image, template, sentences, isBatch, makeNFT }: PhotoEditorParams) =>
  image !== undefined && !template && !sentences && !isBatch && !makeNFT;

declare module '@/services/navigation/routes' {
  interface Routes {
    photoEditorIndex: PhotoEditorParams;
  }
}

/** The photo editor, as a screen of its own or inside another screen. */
export default class PhotoEditorIndex extends Base<PhotoEditorParams, { sentence?: SentenceRecord; isReady: boolean }> {
  private editor = createRef<PhotoEditorHandle>();
  private isBegunByGuest = !User.isLogin;

  constructor(props: PhotoEditorParams) {
    super(props, { isReady: !needsSentence(props) });
  }

  override componentDidMount() {
    super.componentDidMount();
    if (!this.state.isReady) pickFeatureSentence().then((sentence) => this.setState({ sentence, isReady: true }));
    requestFeatureSentences();
  }

  override onBack = () => this.editor.current?.onBack();

  override render() {
    const { sentence, isReady } = this.state;
    if (!isReady) return null;
    return (
      <BegunByGuest value={this.isBegunByGuest}>
        <PhotoEditorScreen {...this.props} ref={this.editor} navigator={this.navigator} startingSentence={sentence} />
      </BegunByGuest>
    );
  }
}
