import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { API } from '@/services/endpoints';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';
import { CheckMark } from '@/widgets/form/CheckBox';

interface Props {
  /** Whether the badge shows now. */
  isDonor?: boolean | 0 | 1;
  /** The screen that shows it. */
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

/** Whether others see that the user has given to the app. */
export default function DonateSettings({ isDonor, _parent }: Props) {
  const navigator = useNavigator();
  function choose(value: boolean) {
    // A failure is told by the request, wherever the user is by then.
    post({ url: API.users.donateSettings, data: { isDonor: value } }).then(() => _parent?.getUserInfo(), () => undefined);
    navigator.pop();
  }
  return (
    <BasePage navItems={{ title: { text: '捐赠人标识' } }} statusBarStyle="default">
      {choices.map(({ label, value }) => {
        const isChosen = isDonor !== undefined && Boolean(isDonor) === value;
        return (
          <Touchable key={label} role="radio" aria-checked={isChosen} style={styles.row} onPress={() => choose(value)}>
            <Text style={styles.label}>{label}</Text>
            <CheckMark checked={isChosen} size={18} />
          </Touchable>
        );
      })}
    </BasePage>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 54,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: Theme.common.borderColor,
    backgroundColor: Theme.backgroundLight,
  },
  label: { flex: 1, fontSize: 16, color: Theme.common.fontColor },
});
