import { type Ref, useMemo } from 'react';
import { View } from 'react-native';

import { EditedPicture } from '@/platform/EditedPicture';
import type { EditedPictureHandle, OpenPicture } from '@/platform/EditedPicture.types';
import { Screen } from '@/theme/Screen';

import { CROP_MARGIN, CropArea } from './CropArea';
import { wholeFrame } from './cropFrame';
import { aspectOf, type Shape, turnedSize } from './shape';
import { colorsOf, type Tones } from './tones';

interface Props {
  ref: Ref<EditedPictureHandle>;
  picture: OpenPicture;
  shape: Shape;
  tones: Tones;
  isCropping: boolean;
  /** The height that is available for the picture, in points. */
  height: number;
  onChange: (shape: Shape) => void;
}

/** Shows the edited picture. In crop mode, shows the whole picture under a crop frame. */
export function PictureStage({ ref, picture, shape, tones, isCropping, height, onChange }: Props) {
  const { isMirrored, turns, frame } = shape;
  const turned = turnedSize(picture, shape);
  const area = isCropping ? undefined : frame;
  // Memoised without the crop frame, so that the picture isn't drawn again while the user moves the frame.
  const edit = useMemo(
    () => ({ isMirrored, turns, area: area ?? wholeFrame(turnedSize(picture, { turns })), colors: colorsOf(tones) }),
    [picture, isMirrored, turns, area, tones],
  );
  const scale = Math.min(
    (Screen.width - 2 * CROP_MARGIN) / edit.area.width,
    (height - 2 * CROP_MARGIN) / edit.area.height,
  );
  return (
    <View>
      <EditedPicture
        ref={ref}
        picture={picture}
        edit={edit}
        width={edit.area.width * scale}
        height={edit.area.height * scale}
      />
      {isCropping && (
        <CropArea
          picture={turned}
          scale={scale}
          frame={frame}
          aspect={aspectOf(picture, shape)}
          onChange={(changed) => onChange({ ...shape, frame: changed })}
        />
      )}
    </View>
  );
}
