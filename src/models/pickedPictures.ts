/** How pictures travel from where they are chosen to whoever asked for them. */
import type { SentenceRecord } from '@/api/sentences';
import type { AlbumAsset, PictureSize } from '@/platform/contracts';
import type { DominantColors } from '@/services/Images';
import type { Navigator } from '@/services/navigation/Navigator';

export type PictureReference = PictureSize & { uri: string };

/** Editors make no larger pictures, whatever a panorama measures. */
const longestSide = 6000;

/** The picture with the size that it has in an editor. */
export function withinEditor<Picture extends PictureSize>(picture: Picture): Picture {
  const scale = Math.min(1, longestSide / Math.max(picture.width, picture.height));
  return scale < 1 ? { ...picture, width: picture.width * scale, height: picture.height * scale } : picture;
}

/** A landscape that ships with the app, for whenever there is no photo. */
export const quietLandscape: PictureReference = { uri: 'login_background', width: 750, height: 1334 };

/** A picture or video of the album. */
export type PickedImage = AlbumAsset;

/** What a picker calls on whoever opened it, before it closes. */
export interface PickerCallbacks {
  /** One picture for a place in a template or a component. */
  selectImage?(image: PictureReference, colors?: DominantColors): void;
  /** One picture; leads from the picker to the next screen. */
  onPicture?(image: PictureReference, picker: Navigator): void;
  /** Several, in the order in which they were chosen. */
  onImagesSelected?(images: PickedImage[], assetType?: AssetType): void;
}

export type AssetType = 'Photos' | 'Videos';

/** The params of the routes "imagePicker", "imagePickerLocal" and "imagePickerNft". */
export interface PickerParams {
  /**
   * "template" and "component-image" take one picture back through `selectImage`; any other picture
   * starts a new work. "chat" sends.
   */
  from?: 'template' | 'component-image' | 'chat';
  _parent?: PickerCallbacks;
  /** Several pictures can be chosen. */
  multiple?: boolean;
  /** How many; 9 when absent or 0, so a caller that wants no more doesn't open the picker. */
  allowMax?: number;
  assetType?: AssetType;
  skipGifs?: boolean;
  /** The chosen pictures start a new work. */
  startFromPhotos?: boolean;
  /** A tap opens the picture editor, and what is saved there starts a new work. */
  startFromPhotoEditor?: boolean;
  /** Takes the chosen pictures in place of `onImagesSelected`, and leads from the picker to the next screen. */
  onNext?: (images: PickedImage[], picker: Navigator) => void;
}

/** The params of the route "photoIdentify", which starts a work with a picture or with a sentence. */
export interface PhotoIdentifyParams {
  orgImage?: PictureReference & { dominantColors?: DominantColors; [field: string]: unknown };
  preImage?: PhotoIdentifyParams['orgImage'];
  /** The one that the editor opens on; its `template` is filled with it. */
  finalImage?: PhotoIdentifyParams['orgImage'];
  imageStyle?: 0;
  /** Opens the screen although the one that asked has left. */
  force?: true;
  sentence?: SentenceRecord;
  /** The editor of markup templates. */
  poemMode?: true;
  /** The work's origin is to be recorded. */
  makeNFT?: true;
}
