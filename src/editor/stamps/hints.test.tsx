/*
 * Renders stamps that lack their content with `HintsShown` on and off, and expects their hint only
 * when it is on.
 */
import { screen } from '@testing-library/react-native';

import { renderScreen } from '../../../test/renderScreen';
import { SvgItem } from './badges/SvgItem';
import { HintsShown } from './StampFrame';

Object.assign(globalThis, { User: {} });
const photo = { imageStyle: 1, width: 300, height: 400 };

it.each(['B6', 'C1', 'C2'])(
  'shows a hint about the missing content of the stamp %s, but not in the finished picture',
  (name) => {
    for (const isShown of [true, false]) {
      renderScreen(
        <HintsShown value={isShown}>
          <SvgItem name={name} photo={photo} />
        </HintsShown>,
        {},
      );
      // The pattern covers both wordings, for a missing location and a missing upload, anywhere in
      // the rendered tree.
      expect(/未获取到位置|请上传/.test(JSON.stringify(screen.toJSON()))).toBe(isShown);
    }
  },
);
