/** Small previews of the stamps for lists of styles. They don't react to touches. */
import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { PlacedTexts } from '@/editor/photo/kinds/PlacedTexts';
import { IconFonts } from '@/kit/IconFonts';

import { readAlmanac } from './almanac';
import { brush, type DrawnBadge } from './badges/dayBadges';
import { lunarDate, weekday } from './dateStamps';

interface SampleProps {
  color: string;
}

function Words({ color, size, children }: SampleProps & { size: number; children: ReactNode }) {
  return (
    <Text allowFontScaling={false} numberOfLines={1} style={{ fontSize: size, color }}>
      {children}
    </Text>
  );
}

/**
 * Builds a preview component from a function that draws a date, so the two date samples differ
 * only in that function. The day is read on each render, so a preview that is rendered again after
 * midnight shows the new day.
 */
const dateSample = (write: (day: Date) => DrawnBadge) =>
  function DateSample({ color }: SampleProps) {
    return <PlacedTexts {...write(new Date())} width={35} color={color} />;
  };

/**
 * Each row holds the text, its x and its size, and all share y 24, half of the height 48. The rows
 * mix strings and numbers, so TypeScript can't tell the fields apart, and the cast to `never`
 * makes them fit `texts`.
 */
const taboo: DrawnBadge = {
  box: { width: 40, height: 48 },
  texts: [
    ['宜', 9, 12],
    ['/', 20, 20],
    ['忌', 31, 12],
  ].map(([text, x, size]) => ({ text, x, y: 24, size, lettering: brush }) as never),
};

/** The preview stays empty until the almanac has been downloaded, because the stamp would be empty, too. */
function TabooSample({ color }: SampleProps) {
  const [hasLines, setHasLines] = useState(false);
  // Reads only the stored almanac and, unlike `nextAlmanacLine`, requests no download. It runs
  // once per mount, so a preview that found nothing stays empty until it is mounted again. `void`
  // keeps React from taking the promise for a cleanup function.
  useEffect(() => void readAlmanac().then((lines) => setHasLines(lines.length > 0)), []);
  return hasLines && <PlacedTexts {...taboo} width={40} color={color} />;
}

/** Shows the last known location. A preview must not ask for the permission to access the location. */
function LocationSample({ color }: SampleProps) {
  const place = User.location;
  if (!place.city)
    return (
      <Words color={color} size={12}>
        位置
      </Words>
    );
  // `||` also skips an empty address, so the district then fills the second line.
  return (
    <View style={styles.place}>
      <Words color={color} size={9}>
        {place.city}
      </Words>
      <Words color={color} size={7}>
        {place.address || place.district}
      </Words>
    </View>
  );
}

const samples = {
  Date1: dateSample(lunarDate),
  Date2: dateSample(weekday),
  Taboo: TabooSample,
  Location: LocationSample,
  QR: ({ color }: SampleProps) => <IconFonts name="qr" size={25} color={color} />,
  Logo: ({ color }: SampleProps) => (
    <Words color={color} size={12}>
      LOGO
    </Words>
  ),
};

/**
 * The default colour is white at 80 % opacity (cc is 204 of 255).
 */
export function StampSample({ name, color = '#ffffffcc' }: { name: keyof typeof samples; color?: string }) {
  const Sample = samples[name];
  return (
    <View style={styles.sample}>
      <Sample color={color} />
    </View>
  );
}

const styles = StyleSheet.create({
  sample: { minWidth: 35, height: 48, alignItems: 'center', justifyContent: 'center' },
  place: { width: 60, gap: 2 },
});
