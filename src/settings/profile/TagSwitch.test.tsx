/*
 * Checks where the region and school switches get their first state: from the record itself, or
 * from the personal details if the record says nothing.
 */
import { screen } from '@testing-library/react-native';

import { renderScreen } from '../../../test/renderScreen';
import ProfileCollege from './ProfileCollege';
import ProfileLocation from './ProfileLocation';
import type { ProfileProps } from './useProfileChange';

const given: ProfileProps = {
  _parent: { reload: () => undefined },
  user: { user_id: 1, username: '', avatar: '', token: '' },
};

// In the second row `{}` leaves `is_show` undefined, so only the details can turn the switches on.
test.each([
  ['the record of the region or school', { is_show: true }, {}],
  [
    'the personal details, if no region or school is chosen yet',
    {},
    { location_is_show: true, universities_is_show: true },
  ],
])('the switches for region and school take their state from %s', (_name, record, userInformationInfo) => {
  // One record serves as region and school, so each row tests both screens.
  const props = { ...given, locationInfo: record, universityInfo: record, userInformationInfo };
  renderScreen(<ProfileLocation {...props} />, {});
  expect(screen.getByRole('switch', { name: '展示地区标签' })).toBeChecked();
  // Neither record names a region, so the prompt must show although the switch is on.
  expect(screen.getByText('请选择您所在的地区')).toBeTruthy();
  renderScreen(<ProfileCollege {...props} />, {});
  expect(screen.getByRole('switch', { name: '展示学校标签' })).toBeChecked();
});
