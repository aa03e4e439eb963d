import { useState } from 'react';

import { useNavigator } from '@/kit/screenHooks';

import type { KnownPlace } from '@/models/User';

import type { Size } from '../../component';
import type { Point } from '../../layout/rotation';
import { useAlmanacLine } from '../almanac';
import { Location } from '../Location';
import { growthOf, type StampedPhoto } from '../look';
import { StampFrame, type StampProps, useLook } from '../StampFrame';
import { BadgeDrawing } from './BadgeDrawing';
import { badgeOf, boxOf } from './catalogue';

interface Props extends StampProps {
  name?: string;
  /** The size of the badge in points, if a template specifies it. */
  width?: number;
  height?: number;
  /**
   * The position of the badge at the edge of the photo, as an index into the list in `placeOf`. 0 is the upper left
   * corner.
   */
  slot?: number;
  /** The date and the place that the badge shows. By default today and the user's current location. */
  day?: Date;
  place?: KnownPlace;
}

/** The height of the line with the user's location, in points. */
const lineHeight = 28;

/** A badge from the catalogue, for example with the date or the user's location. */
export function SvgItem({ name = 'B1', width, height, slot = 0, day, place, ...props }: Props) {
  const [look, onChange] = useLook(props);
  const [today] = useState(() => new Date());
  const [lineLength, setLineLength] = useState(60);
  const navigator = useNavigator();
  const badge = badgeOf(name);
  useAlmanacLine(badge?.specialType === 'taboo' && !look.taboo, onChange);
  if (!badge) return null;

  const { photo, scale = 1 } = props;
  const { specialType } = badge;
  const isPlace = specialType === 'geolocation';
  const given = width ? { width, height: height || width } : undefined;
  const box = boxOf(badge, { given, growth: growthOf(look) });
  const taken = isPlace ? { width: lineLength, height: lineHeight } : box;
  const placeScale = given ? given.height / lineHeight : scale;
  const doubleTaps = {
    logo: () => navigator.push('logoUploader', {}),
    qr: () => navigator.push('qrUploader', {}),
  };
  return (
    <StampFrame
      {...props}
      look={look}
      onChange={onChange}
      usualPlace={photo ? placeOf(slot, taken, photo) : { x: 0, y: 0 }}
      tip="elementDate"
      onDoubleTap={specialType === 'logo' || specialType === 'qr' ? doubleTaps[specialType] : undefined}
      keepsColor={specialType === 'logo' || specialType === 'qr'}
      keepsSize={isPlace || given !== undefined}
    >
      {({ color }) =>
        isPlace ? (
          <Location
            color={color}
            known={place}
            scale={placeScale}
            onLayout={({ nativeEvent }) => setLineLength(nativeEvent.layout.width / placeScale)}
          />
        ) : (
          <BadgeDrawing badge={badge} box={enlarged(box, scale)} color={color} day={day ?? today} taboo={look.taboo} />
        )
      }
    </StampFrame>
  );
}

const enlarged = ({ width, height }: Size, scale: number): Size => ({ width: width * scale, height: height * scale });

const margin = 10;

/**
 * Returns the initial position of a badge. The slots are the upper left corner, the middle of the upper edge, the upper
 * right corner, the lower left corner, and the middle of the right edge.
 */
function placeOf(slot: number, { width, height }: Size, photo: StampedPhoto): Point {
  const right = photo.width - width - margin;
  const places: Point[] = [
    { x: margin, y: margin },
    { x: (photo.width - width) / 2, y: margin },
    { x: right, y: margin },
    { x: margin, y: photo.height - height - margin },
    { x: right, y: photo.height / 2 },
  ];
  return places[slot] ?? { x: 0, y: 0 };
}
