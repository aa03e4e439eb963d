import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { API } from '@/services/endpoints';

import { ChoiceRow } from './Rows';

interface Props {
  /** Whether the user's donor badge is currently visible. */
  isDonor?: boolean | 0 | 1;
  /** The screen that shows the user's settings, which reloads after a change. */
  _parent?: { getUserInfo(): void };
}

declare module '@/services/navigation/routes' {
  interface Routes {
    donateSettings: Props;
    tipSettings: Props;
  }
}

const choices = [
  { label: '显示', value: true },
  { label: '不显示', value: false },
];

/** A screen on which donors choose whether others see their badge. */
export default function DonateSettings({ isDonor, _parent }: Props) {
  const navigator = useNavigator();
  function choose(value: boolean) {
    // If the request fails, it shows the error itself, even if the user has left the screen.
    post({ url: API.users.donateSettings, data: { isDonor: value } }).then(
      () => _parent?.getUserInfo(),
      () => undefined,
    );
    navigator.pop();
  }
  return (
    <BasePage navItems={{ title: { text: '捐赠人标识' } }} statusBarStyle="default">
      {choices.map(({ label, value }) => (
        <ChoiceRow
          key={label}
          label={label}
          isChosen={isDonor !== undefined && Boolean(isDonor) === value}
          onPress={() => choose(value)}
        />
      ))}
    </BasePage>
  );
}
