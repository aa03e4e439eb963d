/** Stamps with the current date, in the lunar and in the Gregorian calendar. */
import dayjs from 'dayjs';
import { useState } from 'react';

import { PlacedTexts } from '@/editor/photo/kinds/PlacedTexts';
import { LunarCalendar } from '@/templates/calendar/LunarCalendar';

import type { Point } from '../layout/rotation';
import { brush, type DrawnBadge } from './badges/dayBadges';
import { growthOf, type StampedPhoto } from './look';
import { StampFrame, type StampProps, useLook } from './StampFrame';

/**
 * Makes a stamp component from a function that writes a day and one that chooses the initial
 * corner from the photo's size and arrangement. Without a photo the stamp starts at 0, 0.
 */
function dateStamp(write: (day: Date) => DrawnBadge, placeOn: (photo: StampedPhoto) => Point, hasPaleRules = false) {
  return function DateStamp(props: StampProps) {
    const [look, onChange] = useLook(props);
    // The day is taken once, when the stamp is mounted, so its text doesn't change if it is
    // rendered again after midnight.
    const [day] = useState(() => new Date());
    const writing = write(day);
    // With a `boxWidth` of 90 the growth is 90 / 60 = 1.5, so a box of 40 becomes 60 wide, times
    // the scale if one is given.
    const width = writing.box.width * growthOf(look) * (props.scale ?? 1);
    return (
      <StampFrame
        {...props}
        look={look}
        onChange={onChange}
        usualPlace={props.photo ? placeOn(props.photo) : { x: 0, y: 0 }}
        tip="elementDate"
      >
        {({ color, lineColor }) => (
          <PlacedTexts {...writing} color={color} lineColor={hasPaleRules ? lineColor : color} width={width} hasGlow />
        )}
      </StampFrame>
    );
  };
}

/**
 * Coordinates and sizes are in units of the 40 by 48 box. The month shrinks only from four
 * characters on, as in a leap month with a two-character number: 36 / 4 = 9 instead of 11. The
 * first rule separates day and month, and the other four form the frame, half a unit inside the
 * edges.
 */
export function lunarDate(day: Date): DrawnBadge {
  const { month, day: lunarDay, isLeap } = LunarCalendar.lunar(day);
  const monthName = `${LunarCalendar.chnMonth(month, isLeap)}月`;
  return {
    box: { width: 40, height: 48 },
    texts: [
      { text: LunarCalendar.chnDay(lunarDay) ?? '', x: 20, y: 14.5, size: 14, lettering: brush },
      { text: monthName, x: 20, y: 35, size: Math.min(11, 36 / monthName.length), lettering: brush },
    ],
    rules: [
      [10, 25, 30, 25],
      [0.5, 0, 0.5, 48],
      [39.5, 0, 39.5, 48],
      [1, 0.5, 39, 0.5],
      [1, 47.5, 39, 47.5],
    ],
  };
}

export function weekday(day: Date): DrawnBadge {
  // The locale is set for this date alone, so the weekday is English whatever language the app
  // uses.
  const date = dayjs(day).locale('en');
  return {
    box: { width: 40, height: 48 },
    texts: [
      { text: date.format('ddd').toUpperCase(), x: 20, y: 7, size: 9 },
      { text: date.format('D'), x: 20, y: 24, size: 17 },
      { text: date.format('YYYY.M'), x: 20, y: 41, size: 8 },
    ],
    rules: [
      [11, 13, 29, 13],
      [11, 34.5, 29, 34.5],
    ],
  };
}

/**
 * This stamp stays on the photo in every arrangement. With paper below or beside it, its corner is
 * 80 points from that edge, outside the 30 points in which `colorsOf` makes stamps black.
 */
export const Date1 = dateStamp(lunarDate, ({ imageStyle, width, height }) => {
  if (imageStyle === 4) return { x: width - 70, y: height - 80 };
  return imageStyle === 5 ? { x: width - 80, y: 20 } : { x: 20, y: 20 };
});

/** If the sentence is on paper beside or below the photo, this stamp is placed on the paper. */
export const Date2 = dateStamp(
  weekday,
  ({ imageStyle, width, height }) => {
    // 20 points beyond the photo's edge the stamp is on the paper, where `colorsOf` gives black
    // for text and rules alike.
    if (imageStyle === 4) return { x: width - 70, y: height + 20 };
    return imageStyle === 5 ? { x: width + 20, y: height - 80 } : { x: width - 60, y: 20 };
  },
  true,
);
