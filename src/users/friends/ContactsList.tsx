import { useEffect } from 'react';
import { StyleSheet } from 'react-native';

import type { UserRecord } from '@/api/people';
import { BasePage } from '@/kit/BasePage';
import { NoData } from '@/kit/NoData';
import { Reload } from '@/kit/Reload';
import { Text } from '@/kit/Text';
import { useLoad } from '@/kit/useLoad';
import { contacts } from '@/platform/contacts';
import type { NoParams } from '@/services/navigation/routes';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { RefreshableView } from '@/widgets/RefreshableView';

import { ContactRow } from './FriendRows';

declare module '@/services/navigation/routes' {
  interface Routes {
    contactsList: NoParams;
  }
}

/** Finds users of the app among the contacts of the address book. One contact can have several accounts. */
async function findContacts() {
  // An address book that can't be read is treated as empty.
  const people = (await contacts.list().catch(() => [])).map(({ name, mobiles }) => ({
    name,
    mobiles: mobilesOf(mobiles),
  }));
  const users: (UserRecord & { mobile?: string })[] = await User.searchByMobiles({
    mobiles: people.flatMap(({ mobiles }) => mobiles),
  });
  return people.flatMap(({ name, mobiles }, index) =>
    users
      .filter(({ mobile }) => mobile && mobiles.includes(mobile))
      .map((user) => ({ id: `${index}-${user.user_id}`, name, user })),
  );
}

export default function ContactsList() {
  const { value: rows = [], isLoading, hasFailed, reload } = useLoad(findContacts);
  useEffect(() => Tools.UMeng.Event('Contacts'), []);
  return (
    <BasePage navItems={{ title: { text: '通讯录好友' } }} statusBarStyle="default" isLoading={isLoading}>
      {!isLoading && !hasFailed && <Text style={styles.header}>已有{rows.length}位好友在用Quillet</Text>}
      {isLoading || rows.length > 0 ? (
        <RefreshableView
          style={styles.list}
          data={rows}
          renderItem={({ item }) => <ContactRow user={item.user} name={item.name} />}
        />
      ) : hasFailed ? (
        <Reload onReload={reload} />
      ) : (
        <NoData text="目前没有好友" onReload={reload} />
      )}
    </BasePage>
  );
}

/**
 * Returns the valid mobile numbers of a contact in the format that accounts use. Anything before the last closing
 * bracket is an area code and is removed.
 */
export function mobilesOf(numbers: string[]): string[] {
  return numbers
    .map((number) =>
      number
        .replace(/^.*[)）]/s, '')
        .replaceAll(/-|\+86| /g, '')
        .trim(),
    )
    .filter((number) => Tools.isMobileValid(number));
}

const styles = StyleSheet.create({
  header: { paddingHorizontal: 16, paddingVertical: 14, fontSize: 13, color: Colors.grey },
  list: { flex: 1 },
});
