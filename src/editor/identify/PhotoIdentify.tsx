/*
 * Decides from its params what to show: the search screen without a picture, the markup editor in
 * poem mode, the photo editor otherwise. With a picture the editor is drawn at once and the
 * permission request changes nothing. Without one, `askForPhotos` leads to `getPhotos`, which
 * replaces this screen with the photo editor, or closes the screen if access is refused.
 * `featureSentence` arrives later through state and fills in where no sentence was given.
 */
import { createRef, type RefObject } from 'react';

import type { SentenceRecord } from '@/api/sentences';
import { Base } from '@/kit/Base';
import { LazyScreen } from '@/kit/LazyScreen';
import { Element } from '@/models/Element';
import { pickFeatureSentence, requestFeatureSentences } from '@/models/featureSentences';
import { type PhotoIdentifyParams, quietLandscape, withinEditor } from '@/models/pickedPictures';
import { API } from '@/services/endpoints';
import { isAllowed, Permissions } from '@/services/Permissions';

import type { MarkupHandle } from '../markup/PhotoWorking';
import type { PhotoDocument } from '../photo/document/types';
import PhotoEditorIndex from '../photo/PhotoEditorIndex';
import { PhotoSearch } from './PhotoSearch';

declare module '@/services/navigation/routes' {
  interface Routes {
    photoIdentify: PhotoIdentifyParams;
  }
}

/**
 * The import runs when poem mode first needs it, so the markup editor is not loaded for other
 * pictures; the import of `MarkupHandle` is a type and loads nothing.
 */
const loadMarkupEditor = () => import('../markup/PhotoWorking');

/** Opens a picture in the right editor. If only a sentence is given, requests a photo that suits it first. */
export default class PhotoIdentify extends Base<PhotoIdentifyParams, { featureSentence?: SentenceRecord }> {
  override statusBarStyle = 'default' as const;
  override navItems = { title: { text: '' }, style: { borderBottomWidth: 0 } };
  /**
   * Read once when the screen is created: the bar shows only during a search.
   */
  override navBarHidden = this.props.orgImage !== undefined;

  /**
   * Shared by both editors, of which at most one is mounted. It is null during a search, and
   * `onBack` then returns undefined.
   */
  private editorRef = createRef<PhotoEditorIndex | MarkupHandle>();

  override componentDidMount() {
    super.componentDidMount();
    this.setTimeout(this.askForPhotos, 500);
    this.setTimeout(() => Element.update().catch(() => undefined), 2000);
    pickFeatureSentence().then((featureSentence) => this.setState({ featureSentence }));
    requestFeatureSentences();
  }

  override onBack = () => this.editorRef.current?.onBack?.();

  /**
   * An arrow property, because `setTimeout` gets it as a bare function and `this` would otherwise
   * be lost.
   */
  private askForPhotos = async () => {
    const mayGoOn = await isAllowed(Permissions.requestPhotos());
    // If the user has just taken a photo, the editor stays open, even without access to the album.
    if (this.props.orgImage) return;
    if (mayGoOn) this.getPhotos();
    else this.navigator.pop();
  };

  /**
   * Takes the first photo and copies its `image` to `uri`; an empty or absent list gives
   * `quietLandscape`. `replace` takes this screen off the stack, so going back from the editor
   * does not lead to the search again.
   */
  private async getPhotos() {
    const { sentence } = this.props;
    try {
      const { photos } = await post({ url: API.getPhotoLibrary, data: { sentence } });
      const [photo] = photos ?? [];
      const image = photo ? { ...photo, uri: photo.image } : quietLandscape;
      this.navigator.replace('photoEditorIndex', { image, sentences: sentence ? [sentence] : [] });
    } catch {
      // `post` has already shown the error to the user, who can go back.
    }
  }

  /**
   * An edited `finalImage` wins over `orgImage`, and either is brought within the editor's maximum
   * size. Poem mode draws nothing until there is a sentence, given or picked, because its editor
   * is always handed one.
   */
  override getView() {
    const { orgImage, sentence, makeNFT, poemMode, navigation, routeName } = this.props;
    if (!orgImage) return <PhotoSearch sentence={this.state.featureSentence} />;
    const finalImage = withinEditor(this.props.finalImage ?? orgImage);
    if (poemMode) {
      const poem = sentence ?? this.state.featureSentence;
      const params = { ref: this.editorRef, isNested: true, poemMode, makeNFT, image: finalImage, sentences: [poem] };
      return poem ? <LazyScreen load={loadMarkupEditor} screenProps={params} navigator={this.navigator} /> : null;
    }
    return (
      <PhotoEditorIndex
        ref={this.editorRef as RefObject<PhotoEditorIndex | null>}
        isScene
        navigation={navigation}
        routeName={routeName}
        image={finalImage}
        template={finalImage.template as PhotoDocument | undefined}
        sentences={sentence && [sentence]}
        makeNFT={makeNFT}
      />
    );
  }
}
