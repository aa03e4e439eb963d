import { useEffect, useState } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { Navigator } from '@/services/navigation/Navigator';
import { openFromOutside } from '@/services/navigation/outside';
import { isAllowedPageRoute } from '@/services/ownPages';
import { Tools } from '@/services/Tools';
import type { MarkupStyle } from '@/templates/markup/cssStyle';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { PostDate } from '@/widgets/PostDate';

import { type Attributes, type Block, blocksOf } from './richText';
import type { NoticeRow } from './rows';

interface Props {
  item: Pick<NoticeRow, 'subject' | 'create_at' | 'content'>;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    messageDetail: Props;
  }
}

/** What the app has to tell at some length. */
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
        {blocks.map((block, place) => (
          <BlockView key={place} block={block} onLink={(link) => openLink(link, navigator)} />
        ))}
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
  const opened =
    href === 'app-page'
      ? isAllowedPageRoute(page) && openFromOutside(page, params)
      : openFromOutside('webview', { url: href, title, hideNavBar: link['hide-nav-bar'] !== 'false' });
  if (!opened) Tools.toast('页面地址错误');
}

function BlockView({ block, onLink }: { block: Block; onLink: (link: Attributes) => void }) {
  if ('picture' in block) {
    const { picture, style, link } = block;
    const image = <HtmlImage source={picture.src} label={picture.alt} style={style} />;
    return link ? <Touchable onPress={() => onLink(link)}>{image}</Touchable> : image;
  }
  return (
    <View style={block.style}>
      <Text style={[styles.text, block.pieces[0].style]}>
        {block.pieces.map(({ text, style, link }, place) => (
          <Text
            key={place}
            style={[style, link && styles.link]}
            role={link && 'link'}
            onPress={link && (() => onLink(link))}
          >
            {text}
          </Text>
        ))}
      </Text>
    </View>
  );
}

const width = Screen.width - 40;

/** As wide as the page, in its own shape. */
function HtmlImage({ source, label, style }: { source: string; label?: string; style: MarkupStyle }) {
  const [height, setHeight] = useState(200);
  useEffect(() => {
    let isThere = true;
    // Without a size the picture fits into the place that it has.
    Image.getSize(
      source,
      (own, high) => isThere && own > 0 && setHeight((high / own) * width),
      () => undefined,
    );
    return () => void (isThere = false);
  }, [source]);
  return (
    <Image
      source={{ uri: source }}
      aria-label={label}
      resizeMode="contain"
      style={[style as object, { width, height }]}
    />
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  content: { paddingHorizontal: 20, paddingBottom: 72 },
  head: { marginBottom: 18, paddingVertical: 18, borderBottomWidth: 1, borderBottomColor: Theme.common.borderColor },
  subject: { fontSize: 20, lineHeight: 30, fontWeight: 'bold', color: Theme.common.fontColor },
  date: { marginTop: 4, fontSize: 12, color: '#ffffff77' },
  text: { fontSize: 16, lineHeight: 26, color: Theme.common.fontColor },
  link: { color: Colors.goldenYellow },
});
