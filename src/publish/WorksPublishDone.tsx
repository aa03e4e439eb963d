import { Image, type ImageSourcePropType, Platform, StyleSheet, View } from 'react-native';

import { Base } from '@/kit/Base';
import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { PublishItem, SaveOption } from '@/templates/draftRecords';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { Share } from '@/widgets/Share';
import homePicture from '~assets/images/index_home_off.png';
import userPicture from '~assets/images/index_my_off.png';
import rotate from '~assets/images/rotate.png';

import { DonationEntry } from './DonationEntry';
import { goHome } from './goHome';
import { resultOf } from './optionSheets';

interface Props {
  saveOption?: SaveOption;
  /** The picture from the editor. Undefined if there are several pages. */
  item?: PublishItem;
}

/** Apple only allows iPhone apps to take payments through Apple itself. */
const canDonate = () => Platform.OS !== 'ios' && User.enableDonate;

declare module '@/services/navigation/routes' {
  interface Routes {
    worksPublishDone: Props;
  }
}

/** Tells the author that the picture was published or saved, and offers what to do next. */
export default class WorksPublishDone extends Base<Props> {
  override navItems = { title: { text: '完成' } };

  private get result() {
    return <Text style={styles.result}>{resultOf(this.props.saveOption ?? 0)}</Text>;
  }

  private edit = () => this.navigator.pop();
  private goHome = () => goHome(this.navigator);
  private showOwnPage = () => this.navigator.push('IndexUserHome');

  private renderPro() {
    const { item } = this.props;
    return (
      <View style={[styles.page, styles.pro]}>
        <View style={styles.section}>
          <Icons.Ionicons name="ios-checkmark-circle-outline" size={85} color={Colors.goldenYellow} />
          {this.result}
        </View>
        <Touchable style={[styles.button, styles.filled]} onPress={this.goHome}>
          <Text style={[styles.buttonText, styles.filledText]}>返回首页</Text>
        </Touchable>
        <Touchable style={styles.button} onPress={this.edit}>
          <Text style={styles.buttonText}>继续编辑</Text>
        </Touchable>
        {item && (
          <View style={styles.share}>
            <Share
              inline
              shareData={{
                type: 'picture',
                title: '我在Quillet上发布了作品',
                description: '',
                thumb: item.uri,
                image: item.uri,
              }}
            />
          </View>
        )}
      </View>
    );
  }

  override getView() {
    if (globalThis.isAppPro) return this.renderPro();
    return (
      <View style={styles.page}>
        <View style={styles.section}>
          <Icons.Ionicons name="ios-checkmark-circle-outline" size={80} color={Colors.goldenYellow} />
          {this.result}
        </View>
        <View style={styles.section}>
          <Way picture={rotate} label="继续编辑" onPress={this.edit} />
          <View style={styles.row}>
            <Way picture={userPicture} label="我的主页" onPress={this.showOwnPage} />
            <Way picture={homePicture} label="返回首页" onPress={this.goHome} />
          </View>
        </View>
        <View style={styles.section}>{canDonate() && <DonationEntry navigator={this.navigator} />}</View>
      </View>
    );
  }
}

interface WayProps {
  picture: ImageSourcePropType;
  label: string;
  onPress: () => void;
}

const Way = ({ picture, label, onPress }: WayProps) => (
  <Touchable style={styles.way} onPress={onPress}>
    <Image source={picture} style={styles.wayPicture} tintColor={Theme.common.fontColor} />
    <Text style={styles.wayText}>{label}</Text>
  </Touchable>
);

const { fontColor } = Theme.common;

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.backgroundLight },
  section: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  result: { marginTop: 20, fontSize: 16, textAlign: 'center', color: fontColor },
  row: { flexDirection: 'row' },
  way: { alignItems: 'center', padding: 30 },
  wayPicture: { width: 22, height: 22 },
  wayText: { marginTop: 8, fontSize: 14, color: fontColor },

  pro: { alignItems: 'center', paddingBottom: 60 },
  button: {
    width: Screen.width - 110,
    height: 48,
    marginTop: 13,
    borderRadius: 4,
    borderWidth: 1,
    borderColor: Colors.goldenYellow,
    alignItems: 'center',
    justifyContent: 'center',
  },
  filled: { backgroundColor: Colors.goldenYellow },
  buttonText: { fontSize: 18, color: fontColor },
  filledText: { color: Theme.editor.button.fontColor },
  share: { marginTop: 60 },
});
