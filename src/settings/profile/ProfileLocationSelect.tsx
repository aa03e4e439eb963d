import type { PersonalDetails } from '@/api/people';
import { BasePage } from '@/kit/BasePage';
import { Reload } from '@/kit/Reload';
import { useNavigator } from '@/kit/screenHooks';
import { useLoad } from '@/kit/useLoad';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { useSend } from '@/widgets/form/useSend';

import { SettingCaption, SettingList, SettingRow } from '../SettingRow';
import { useProfileChange } from './useProfileChange';

interface Props {
  _parent: { reload(): void };
  locationInfo: PersonalDetails['location_info'];
  /** The region whose parts are listed, such as a province. 0 lists the top level. */
  parentId: number;
  level: 1 | 2 | 3 | 4;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    profileLocationSelect: Props;
    profileLocationSelect2: Props;
    profileLocationSelect3: Props;
    profileLocationSelect4: Props;
  }
}

interface Region {
  id: number;
  name: string;
}

/** The screens that close once a region has been saved. */
// prettier-ignore
const steps = [
  'profileLocation', 'profileLocationSelect', 'profileLocationSelect2', 'profileLocationSelect3', 'profileLocationSelect4',
] as const;

const askParts = async (pid: number) => (await post({ url: API.commonData.locationById, data: { pid } })).list ?? [];

/**
 * Lists the regions of one level. A region with parts opens the next level, any other region is saved as the user's
 * location.
 */
export default function ProfileLocationSelect({ _parent, locationInfo, parentId, level }: Props) {
  const navigator = useNavigator();
  const { value: regions, isLoading, hasFailed, reload } = useLoad(() => askParts(parentId), parentId);
  const { change, isLoading: isSaving } = useProfileChange({ _parent });
  const { send, isSending: isAsking } = useSend();

  async function select({ id, name }: Region) {
    const parts = await askParts(id);
    if (parts.length > 0) {
      if (level === 4) return void Tools.toast('请选择上一级地区');
      const next = (level + 1) as 2 | 3 | 4;
      return navigator.push(`profileLocationSelect${next}`, { _parent, locationInfo, parentId: id, level: next });
    }
    change(
      () => post({ url: API.commonData.editLocation, data: { locations_name: name, locations_id: id } }),
      () => navigator.close(steps),
    );
  }
  // The request has already shown the error to the user.
  const onSelect = (region: Region) =>
    void send(
      () => select(region),
      () => undefined,
    );

  const chosen = locationInfo?.locations?.[level - 1]?.id;
  return (
    <BasePage
      navItems={{ title: { text: '地区选择' } }}
      statusBarStyle="default"
      isLoading={isLoading || isAsking || isSaving}
    >
      {hasFailed && <Reload onReload={reload} />}
      <SettingList>
        <SettingCaption>{parentId === 0 ? '全部' : '全部地区'}</SettingCaption>
        {regions?.map((region) => (
          <SettingRow
            key={region.id}
            label={region.name}
            value={region.id === chosen ? '已选地区' : undefined}
            isHint
            onPress={() => onSelect(region)}
          />
        ))}
      </SettingList>
    </BasePage>
  );
}
