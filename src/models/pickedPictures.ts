/** The parameters and callbacks with which screens open a picture picker and receive the selected pictures. */
import type { SentenceRecord } from '@/api/sentences';
import type { AlbumAsset, PictureSize } from '@/platform/contracts';
import type { DominantColors } from '@/services/Images';
import type { Navigator } from '@/services/navigation/Navigator';

export type PictureReference = PictureSize & { uri: string };

/** The maximum side length of pictures in the editors, in pixels. Panoramas are scaled down to it. */
const longestSide = 6000;

/** Returns the picture with the size that it gets in an editor. */
export function withinEditor<Picture extends PictureSize>(picture: Picture): Picture {
  const scale = Math.min(1, longestSide / Math.max(picture.width, picture.height));
  return scale < 1 ? { ...picture, width: picture.width * scale, height: picture.height * scale } : picture;
}

/** A bundled landscape, used when there is no photo. */
export const quietLandscape: PictureReference = { uri: 'login_background', width: 750, height: 1334 };

/** A picture or video from the album. */
export type PickedImage = AlbumAsset;

/** Callbacks of the screen that opened the picker. They are called before the picker closes. */
export interface PickerCallbacks {
  /** Receives one picture for a slot in a template or a component. */
  selectImage?(image: PictureReference, colors?: DominantColors): void;
  /** Receives one picture, and navigates from the picker to the next screen. */
  onPicture?(image: PictureReference, picker: Navigator): void;
  /** Receives several pictures in the order in which the user selected them. */
  onImagesSelected?(images: PickedImage[], assetType?: AssetType): void;
}

export type AssetType = 'Photos' | 'Videos';

/** The parameters of the routes "imagePicker", "imagePickerLocal" and "imagePickerNft". */
export interface PickerParams {
  /**
   * With "template" and "component-image" the picker returns one picture through `selectImage`. "chat" sends the
   * pictures. Without any of these the selected pictures start a new work.
   */
  from?: 'template' | 'component-image' | 'chat';
  _parent?: PickerCallbacks;
  /** Whether the user can select several pictures. */
  multiple?: boolean;
  /**
   * The maximum number of pictures that the user can select. 0 and undefined mean 9, so don't open the picker if no
   * more pictures are allowed.
   */
  allowMax?: number;
  assetType?: AssetType;
  skipGifs?: boolean;
  /** Whether the selected pictures start a new work. */
  startFromPhotos?: boolean;
  /** Whether a tap on a picture opens the picture editor. The picture that is saved there then starts a new work. */
  startFromPhotoEditor?: boolean;
  /** Receives the selected pictures instead of `onImagesSelected`, and navigates from the picker to the next screen. */
  onNext?: (images: PickedImage[], picker: Navigator) => void;
}

/** The parameters of the route "photoIdentify", which starts a work with a picture or a sentence. */
export interface PhotoIdentifyParams {
  orgImage?: PictureReference & { dominantColors?: DominantColors; [field: string]: unknown };
  preImage?: PhotoIdentifyParams['orgImage'];
  /** The picture with which the editor opens, with the `template` that the editor applies. Defaults to `orgImage`. */
  finalImage?: PhotoIdentifyParams['orgImage'];
  imageStyle?: 0;
  /** Whether the editor opens even if the screen that requested it has been closed. */
  force?: true;
  sentence?: SentenceRecord;
  /** Whether the editor for markup templates opens, instead of the photo editor. */
  poemMode?: true;
  /** Whether a provenance record is created for the work. */
  makeNFT?: true;
}
