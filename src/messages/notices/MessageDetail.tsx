import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { links } from '@/platform/links';
import type { Navigator } from '@/services/navigation/Navigator';
import { openFromOutside } from '@/services/navigation/outside';
import { isAllowedPageRoute } from '@/services/ownPages';
import { Tools } from '@/services/Tools';
import { Theme } from '@/theme/Theme';
import { PostDate } from '@/widgets/PostDate';

import { blocksOf } from './html/blocks';
import { HtmlView } from './html/HtmlView';
import type { Attributes } from './html/looks';
import type { NoticeRow } from './rows';

interface Props {
  item: Pick<NoticeRow, 'subject' | 'create_at' | 'content'>;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    messageDetail: Props;
  }
}

/** The full text of a system notice. */
export default function MessageDetail({ item }: Props) {
  const navigator = useNavigator();
  const [blocks] = useState(() => blocksOf(item?.content ?? ''));
  return (
    <BasePage navItems={{ title: { text: '系统通知' } }} statusBarStyle="default">
      <ScrollView style={styles.page} contentContainerStyle={styles.content}>
        <View style={styles.head}>
          <Text style={styles.subject}>{item?.subject}</Text>
          <PostDate date={item?.create_at} textStyle={styles.date} />
        </View>
        <HtmlView blocks={blocks} onLink={(link) => openLink(link, navigator)} />
      </ScrollView>
    </BasePage>
  );
}

function openLink(link: Attributes, navigator: Navigator): void {
  const { href = '', rel, page, params, title } = link;
  if (href === 'works-detail') {
    if (rel) navigator.push('worksDetail', { worksId: Number(rel) });
    else Tools.toast('作品id错误');
    return;
  }
  // Telephone numbers and e-mail addresses are opened by the system, as on web pages.
  if (/^(tel|sms|mailto):/i.test(href)) return void links.open(href).catch(() => Tools.toast('页面地址错误'));
  const opened =
    href === 'app-page'
      ? isAllowedPageRoute(page) && openFromOutside(page, params)
      : openFromOutside('webview', { url: href, title, hideNavBar: link['hide-nav-bar'] !== 'false' });
  if (!opened) Tools.toast('页面地址错误');
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  content: { paddingHorizontal: 20, paddingBottom: 72 },
  head: { marginBottom: 18, paddingVertical: 18, borderBottomWidth: 1, borderBottomColor: Theme.common.borderColor },
  subject: { fontSize: 20, lineHeight: 30, fontWeight: 'bold', color: Theme.common.fontColor },
  date: { marginTop: 4, fontSize: 12, color: '#ffffff77' },
});
