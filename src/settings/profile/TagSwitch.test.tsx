import { screen } from '@testing-library/react-native';

import { renderScreen } from '../../../test/renderScreen';
import ProfileCollege from './ProfileCollege';
import ProfileLocation from './ProfileLocation';
import type { ProfileProps } from './useProfileChange';

const given: ProfileProps = {
  _parent: { reload: () => undefined },
  user: { user_id: 1, username: '', avatar: '', token: '' },
};

test.each([
  ['the record itself', { is_show: true }, {}],
  ["a service that tells it of what isn't chosen yet", {}, { location_is_show: true, universities_is_show: true }],
])('the tags of region and school show as %s says', (_name, record, userInformationInfo) => {
  const props = { ...given, locationInfo: record, universityInfo: record, userInformationInfo };
  renderScreen(<ProfileLocation {...props} />, {});
  expect(screen.getByRole('switch', { name: '展示地区标签' })).toBeChecked();
  expect(screen.getByText('请选择您所在的地区')).toBeTruthy();
  renderScreen(<ProfileCollege {...props} />, {});
  expect(screen.getByRole('switch', { name: '展示学校标签' })).toBeChecked();
});
