import { createRef } from 'react';

import type { SentenceRecord } from '@/api/sentences';
import { Base } from '@/kit/Base';
import { pickFeatureSentence, requestFeatureSentences } from '@/models/featureSentences';

import { type PhotoEditorHandle, PhotoEditorScreen } from './PhotoEditorScreen';
import type { PhotoEditorParams } from './screen/pages';

/** A single photo gets a sentence to begin with, unless its opener has decided on one, or on none. */
const needsSentence = ({ image, template, sentences, isBatch, makeNFT }: PhotoEditorParams) =>
  image !== undefined && !template && !sentences && !isBatch && !makeNFT;

declare module '@/services/navigation/routes' {
  interface Routes {
    photoEditorIndex: PhotoEditorParams;
  }
}

/** The photo editor as a screen of its own, or inside another one. */
export default class PhotoEditorIndex extends Base<PhotoEditorParams, { sentence?: SentenceRecord; isReady: boolean }> {
  private editor = createRef<PhotoEditorHandle>();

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
      <PhotoEditorScreen {...this.props} ref={this.editor} navigator={this.navigator} startingSentence={sentence} />
    );
  }
}
