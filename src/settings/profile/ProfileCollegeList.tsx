import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Icons } from '@/kit/Icons';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { TextInput } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import { useLoad } from '@/kit/useLoad';
import { API } from '@/services/endpoints';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { SettingList, SettingRow } from '../SettingRow';

interface University {
  id: number;
  school_name: string;
}

interface Props {
  _parent: { setUniversity(university: University): void };
}

declare module '@/services/navigation/routes' {
  interface Routes {
    profileCollegeList: Props;
  }
}

/** Searches universities while the user types. */
export default function ProfileCollegeList({ _parent }: Props) {
  const navigator = useNavigator();
  const [typed, setTyped] = useState('');
  const search = typed.trim();
  const { value: latest } = useLoad(
    async () => (search ? (await post({ url: API.commonData.universities, data: { search } })).list : undefined),
    search,
  );
  /** The previous results stay visible until new ones have arrived. */
  const [found, setFound] = useState<University[]>();
  if (latest && latest !== found) setFound(latest);

  function select(university: University) {
    _parent.setUniversity(university);
    navigator.pop();
  }

  return (
    <BasePage navBarHidden statusBarStyle="default">
      <View style={styles.bar}>
        <View style={styles.box}>
          <Icons.Ionicons name="ios-search" size={18} color={Colors.grey} />
          <TextInput
            autoFocus
            placeholder="搜索大学名称"
            placeholderTextColor={Colors.grey}
            value={typed}
            onChangeText={setTyped}
            style={styles.field}
          />
        </View>
        <Touchable onPress={() => navigator.pop()}>
          <Text style={styles.cancel}>取消</Text>
        </Touchable>
      </View>
      <SettingList>
        {found?.length === 0 && <Text style={styles.none}>没有找到学校，请换个关键词试试</Text>}
        {found?.map((university) => (
          <SettingRow key={university.id} label={university.school_name} onPress={() => select(university)} />
        ))}
      </SettingList>
    </BasePage>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingTop: Screen.navBarHeight - 44,
    paddingBottom: 6,
    paddingHorizontal: 16,
    backgroundColor: Theme.navBar.background,
  },
  box: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    height: 36,
    paddingHorizontal: 10,
    borderRadius: 18,
    backgroundColor: Theme.searchBox.background,
  },
  field: { flex: 1, height: 36, marginLeft: 6, fontSize: 15, color: Theme.searchBox.fontColor },
  none: { marginTop: 80, textAlign: 'center', fontSize: 14, color: Colors.grey },
  cancel: { marginLeft: 12, fontSize: 15, color: Theme.common.fontColor },
});
