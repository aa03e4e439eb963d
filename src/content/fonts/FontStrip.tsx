import { useEffect } from 'react';

import { system } from '@/platform/system';
import { Config } from '@/services/Config';
import { Siblings } from '@/services/Siblings';
import { Dialogue } from '@/widgets/Dialogue';

import { FontTiles, type FontTilesProps } from './FontTiles';

const key = 'fonts-list-first';

/** Warns the user, only once after the app was installed, that Android themes can replace the fonts of the app. */
async function tellOfThemes(): Promise<void> {
  // If local storage can't be read, the warning stays hidden. Otherwise it might appear every time.
  if (await Config.getItem(key).catch(() => 'unknown')) return;
  await Config.setItem(key, 'true').catch(() => undefined);
  const message =
    '部分手机如果在系统主题里更改了默认字体，可能无法变换Quillet里的字体。\n如有此种情况，请尝试将您手机的默认字体改回系统默认字体。';
  Siblings.show(
    <Dialogue subject="温馨提示" message={message} buttonText="我知道了" onConfirm={() => Siblings.destroy()} />,
  );
}

/** The list of fonts as a horizontal row. A dialogue asks the user before a font is downloaded. */
export function FontStrip(props: Pick<FontTilesProps, 'fonts' | 'value' | 'onChoose' | 'isBehind'>) {
  useEffect(() => {
    if (system.os === 'android') void tellOfThemes();
  }, []);
  return <FontTiles {...props} isScroll asksToDownload />;
}
