import { useRef, useState } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';

import type { SocialAccount, UserRecord } from '@/api/people';
import { BarButton } from '@/kit/BarButton';
import { BasePage } from '@/kit/BasePage';
import { Icons } from '@/kit/Icons';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { User as Person } from '@/models/User';
import { useUser } from '@/models/useRecords';
import { album } from '@/platform/album';
import { capture } from '@/platform/capture';
import { capturedView } from '@/platform/capturedView';
import { RetriedImage } from '@/platform/RetriedImage';
import { API } from '@/services/endpoints';
import { Images } from '@/services/Images';
import { isAllowed, Permissions } from '@/services/Permissions';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { Share } from '@/widgets/Share';
import { namedAccounts } from '@/widgets/socialPlatforms';
import { QrCode } from '@/works/share/QrCode';
import cardFoot from '~assets/images/card_bg_bottom.png';
import cardTop from '~assets/images/card_bg_top.png';
import blank from '~assets/images/empty.png';

import { openCardOwner } from './cardOwner';

interface Props {
  /** The user on the card. Defaults to the signed-in user. */
  user?: Partial<UserRecord>;
  socialContactList?: SocialAccount[];
  /** `reload` is called after the user's social media accounts have changed. */
  _parent?: { reload(): void };
}

declare module '@/services/navigation/routes' {
  interface Routes {
    nameCard: Props;
  }
}

const tell = (text: string) => Tools.toast(text, { position: 'center' });

/** A name card with a QR code, which other users scan with the app to find this user. */
export default function NameCard({ user, socialContactList, _parent }: Props) {
  const navigator = useNavigator();
  const signedIn = useUser();
  const person = user ?? signedIn;
  const isOwn = person?.user_id === signedIn?.user_id;
  const whose = isOwn ? '我的' : 'TA的';
  const userId = person?.user_id ?? 0;
  const details = useLoad(() => ask(API.commonData.socialContactInfo, { userId }), userId);
  /**
   * The user's social media accounts. Undefined until they are known, because the form to edit them would overwrite the
   * stored accounts with an empty list.
   */
  const accounts = details.value?.data?.social_contact_list ?? socialContactList;
  const card = useRef<View>(null);
  const share = useRef<Share>(null);

  function reload() {
    details.reload();
    EventEmitter.emit(`user-update-${User.user_id}`, User);
    _parent?.reload();
  }

  async function draw(): Promise<string | undefined> {
    try {
      return (await capture.view(card.current, { format: 'JPEG', quality: 1 })).uri;
    } catch {
      tell('生成名片图片出了点问题，请重试');
      return undefined;
    }
  }
  async function send() {
    const image = await draw();
    if (!image) return;
    shareTempFiles.push(image);
    const title = `${whose}Quillet名片`;
    share.current?.toggleShare(
      { type: 'picture', title, thumb: image, image, description: '', platforms: ['wechat', 'circle', 'qq'] },
      { title },
    );
  }
  async function save() {
    const image = (await isAllowed(Permissions.requestPhotos())) && (await draw());
    if (!image) return;
    await Images.saveToCameraRoll(image).then(
      () => tell(`已保存到${album.savedTo}`),
      () => tell('保存出了点问题，请重试'),
    );
  }
  const setScanResult = (text: string) => void openCardOwner(navigator, text);
  async function scan() {
    if (await isAllowed(Permissions.requestCamera())) navigator.push('scanNameCard', { setScanResult });
  }

  const scanButton = <BarButton icon="ios-qr-scanner" label="扫一扫" size={24} onPress={() => void scan()} />;
  return (
    <BasePage
      navItems={{ title: { text: `${whose}名片` }, rightItem: { component: scanButton } }}
      statusBarStyle="default"
    >
      <ScrollView contentContainerStyle={styles.page}>
        <View style={styles.frame}>
          <View ref={card} {...capturedView} style={styles.card}>
            <Image source={cardTop} style={styles.top} />
            <View style={styles.person}>
              <RetriedImage source={person?.avatar ? { uri: person.avatar } : blank} style={styles.avatar} />
              <Text withoutScale style={styles.name} numberOfLines={1}>
                {person?.username}
              </Text>
            </View>
            <Accounts accounts={accounts ?? []} />
            {person?.user_id ? <Code key={person.user_id} userId={person.user_id} /> : null}
          </View>
        </View>
        {isOwn && accounts?.length === 0 && (
          <Text style={styles.tip}>
            快来添加社交账号，让更多人发现您~{' '}
            <Text
              style={styles.link}
              onPress={() => navigator.push('profileSocial', { _parent: { reload }, socialContactList: accounts })}
            >
              去设置
            </Text>
          </Text>
        )}
      </ScrollView>
      <View style={styles.foot}>
        <FootButton icon="ios-share-outline" title="分享" onPress={() => void send()} />
        <FootButton icon="ios-download-outline" title="下载" onPress={() => void save()} />
      </View>
      <Share ref={share} />
    </BasePage>
  );
}

function Accounts({ accounts }: { accounts: SocialAccount[] }) {
  return (
    <>
      {accounts[0]?.is_show && <View style={styles.rule} />}
      {namedAccounts(accounts).map(
        ({ type, icon, account, line, is_show }) =>
          is_show && (
            <View key={type} style={styles.account}>
              <Image source={icon} style={styles.accountIcon} />
              <View style={styles.accountWords}>
                <Text withoutScale style={styles.accountName} numberOfLines={1}>
                  {account}
                </Text>
                {!!line && (
                  <Text withoutScale style={styles.accountLine} numberOfLines={1}>
                    {line}
                  </Text>
                )}
              </View>
            </View>
          ),
      )}
    </>
  );
}

function Code({ userId }: { userId: number }) {
  // `getEncryptUserId` returns a different string on each call. The state keeps the first, so that the QR code doesn't
  // change.
  const [address] = useState(() => API.nameCard + new Person({ user_id: userId }).getEncryptUserId());
  return (
    <View style={styles.bottom}>
      <Image source={cardFoot} style={styles.bottomPicture} />
      <View>
        <QrCode text={address} size={CODE} color={ink} />
      </View>
      <Text withoutScale style={styles.caption}>
        用QuilletApp扫一扫，加我为Quillet好友
      </Text>
    </View>
  );
}

function FootButton({
  icon,
  title,
  onPress,
}: {
  icon: 'ios-share-outline' | 'ios-download-outline';
  title: string;
  onPress: () => void;
}) {
  return (
    <Touchable style={styles.footButton} onPress={onPress}>
      <Icons.Ionicons name={icon} size={26} color={Theme.common.fontColor} />
      <Text style={styles.footText}>{title}</Text>
    </Touchable>
  );
}

const CODE = 96;
const paper = '#f3ecdd';
const ink = '#23262b';

const styles = StyleSheet.create({
  page: { alignItems: 'center', paddingVertical: 30 },
  frame: { borderRadius: 10, overflow: 'hidden' },
  card: { width: 300, backgroundColor: paper },
  top: { width: 300, height: 160 },
  person: { position: 'absolute', top: 72, left: 0, right: 0, alignItems: 'center' },
  avatar: { width: 54, height: 54, borderWidth: 2, borderColor: paper, borderRadius: 27 },
  name: { maxWidth: 260, marginTop: 4, fontSize: 17, lineHeight: 24, fontWeight: 'bold', color: ink },

  rule: { height: 1, marginHorizontal: 30, marginBottom: 6, backgroundColor: '#23262b22' },
  account: { flexDirection: 'row', alignItems: 'center', height: 38, paddingHorizontal: 40 },
  accountIcon: { width: 26, height: 26 },
  accountWords: { flex: 1, marginLeft: 12 },
  accountName: { fontSize: 13, lineHeight: 17, color: ink },
  accountLine: { fontSize: 10, lineHeight: 13, color: '#23262b99' },

  bottom: { height: 150, alignItems: 'center', paddingTop: 8 },
  bottomPicture: { position: 'absolute', bottom: 0, width: 300, height: 93 },
  caption: { marginTop: 9, fontSize: 10, lineHeight: 14, color: '#23262bb0' },

  tip: { marginTop: 24, fontSize: 13, color: Colors.grey },
  link: { color: Colors.goldenYellow },
  foot: {
    flexDirection: 'row',
    justifyContent: 'space-evenly',
    height: Screen.isIPhoneX ? 112 : 96,
    paddingTop: 18,
    backgroundColor: Theme.backgroundLight,
  },
  footButton: { alignItems: 'center', width: 90, height: 60 },
  footText: { marginTop: 6, fontSize: 12, color: Theme.common.fontColor },
});
