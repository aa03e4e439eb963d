import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { useMobile } from '@/account/useMobile';
import { BasePage } from '@/kit/BasePage';
import { Icons } from '@/kit/Icons';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { NoParams } from '@/services/navigation/routes';
import { isAllowed, Permissions } from '@/services/Permissions';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { Pager, type PagerHandle } from '@/widgets/Pager';
import { SegmentTitle, type SegmentTitleHandle } from '@/widgets/SegmentTitle';

import { UserList } from '../UserList';
import { openCardOwner } from './cardOwner';
import { MutualFriends } from './MutualFriends';

declare module '@/services/navigation/routes' {
  interface Routes {
    contactsIndex: NoParams;
  }
}

/** Milliseconds until the QR code scanner has closed with its animation. */
const LEAVING = 500;

/** A tab with ways to find people that the user knows, and one with the user's friends. */
export default function ContactsIndex() {
  const navigator = useNavigator();
  const { requireMobile } = useMobile();
  const pager = useRef<PagerHandle>(null);
  const title = useRef<SegmentTitleHandle>(null);

  const scanner = {
    setScanResult: (text: string) => void openCardOwner(navigator, text),
    showNameCard: () =>
      void setTimeout(() => (User.isLogin ? navigator.push('nameCard', {}) : navigator.push('preLogin')), LEAVING),
  };
  const openContacts = () =>
    requireMobile('绑定后可以查看通讯录里谁在用Quillet', async () => {
      if (await isAllowed(Permissions.requestContacts())) navigator.push('contactsList');
    });
  async function scan() {
    if (await isAllowed(Permissions.requestCamera())) navigator.push('scanNameCard', scanner);
  }

  const ways = (
    <>
      <Touchable style={styles.search} onPress={() => navigator.push('userSearch', { focusTextInput: true })}>
        <Icons.Ionicons name="ios-search" size={18} color={Theme.searchBox.borderColor} />
        <Text style={styles.placeholder}>搜索昵称</Text>
      </Touchable>
      <Way icon="ios-contacts" title="查看通讯录好友" line="看看谁在用Quillet" onPress={openContacts} />
      <Way icon="ios-qr-scanner" title="扫一扫添加好友" line="扫描Quillet名片添加为好友" onPress={() => void scan()} />
    </>
  );
  const segments = (
    <SegmentTitle
      ref={title}
      itemWidth={120}
      items={[{ title: '发现好友' }, { title: '好友列表' }]}
      switchSegment={(page) => pager.current?.turnTo(page)}
    />
  );
  return (
    <BasePage navItems={{ title: { component: segments } }} statusBarStyle="default">
      <Pager ref={pager} style={styles.pages} onPageChange={(page) => title.current?.onSegmentFocus(page)}>
        <UserList keywords="" header={ways} />
        <MutualFriends />
      </Pager>
    </BasePage>
  );
}

interface WayProps {
  icon: 'ios-contacts' | 'ios-qr-scanner';
  title: string;
  line: string;
  onPress: () => void;
}

function Way({ icon, title, line, onPress }: WayProps) {
  return (
    <Touchable style={styles.way} onPress={onPress}>
      <View style={styles.disc}>
        <Icons.Ionicons name={icon} size={26} color="#fff" />
      </View>
      <View>
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.line}>{line}</Text>
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  pages: { flex: 1 },
  search: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 36,
    marginHorizontal: 16,
    marginTop: 12,
    marginBottom: 8,
    paddingLeft: 10,
    borderRadius: 18,
    backgroundColor: Theme.searchBox.background,
  },
  placeholder: { marginLeft: 8, fontSize: 15, color: Theme.searchBox.borderColor },
  way: { flexDirection: 'row', alignItems: 'center', height: 72, paddingHorizontal: 16 },
  disc: {
    width: 46,
    height: 46,
    marginRight: 12,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 23,
    backgroundColor: '#3a3c41',
  },
  title: { fontSize: 15, lineHeight: 21, color: Theme.common.fontColor },
  line: { fontSize: 12, lineHeight: 17, color: Colors.grey },
});
