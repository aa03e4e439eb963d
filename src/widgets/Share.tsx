import { NavigationContext } from '@react-navigation/native';
import { Component, type ContextType } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { FrontView } from '@/kit/FrontView';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { backKey } from '@/platform/backKey';
import type { Unsubscribe } from '@/platform/contracts';
import { Siblings } from '@/services/Siblings';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import type { ShareRecord } from './share/shareMessage';
import { ShareRow } from './share/ShareRow';

export type { ShareRecord } from './share/shareMessage';

/** What stands above the apps in the sheet. */
export interface ShareHeading {
  title?: string;
  description?: string;
}

interface Props {
  /** With `inline`: what the row shares. */
  shareData?: ShareRecord;
  /** The row of apps alone, always visible. */
  inline?: boolean;
  /** The panel stands in an overlay, which goes when the panel closes. */
  isSiblings?: boolean;
}

interface State {
  record?: ShareRecord;
  heading: ShareHeading;
}

/** How far below its place the sheet starts. */
const RISE = 500;

/**
 * Hands a picture or a link to other apps. A screen holds one and opens it for a record:
 *
 *     <Share ref={this.share} />
 *     this.share.current.toggleShare({ type: 'news', title, url }, { title: '分享给好友' });
 */
export class Share extends Component<Props, State> {
  static override contextType = NavigationContext;

  override state: State = { heading: {} };

  private position = new Animated.Value(0);
  /** While the panel is open, the back key closes it and not the screen below, unless another one covers it. */
  private releaseBackKey?: Unsubscribe;

  override componentWillUnmount() {
    this.position.stopAnimation();
    this.releaseBackKey?.();
  }

  /** Without a heading the one from before stays. */
  toggleShare(record: ShareRecord | 'hide', heading: ShareHeading = this.state.heading): void {
    this.releaseBackKey?.();
    this.releaseBackKey = undefined;
    if (record === 'hide') {
      this.slide(0, this.leave);
      return;
    }
    this.releaseBackKey = backKey.addListener(this.onBackKey);
    this.setState({ record, heading }, () => this.slide(1));
  }

  private onBackKey = () => {
    const screen = this.context as ContextType<typeof NavigationContext>;
    const isSeen = screen?.isFocused() ?? true;
    if (isSeen) this.hideShare();
    return isSeen;
  };

  hideShare = () => this.toggleShare('hide');

  private slide(toValue: number, onEnd?: () => void) {
    const sliding = Animated.timing(this.position, { toValue, duration: 200, delay: 50, useNativeDriver: true });
    // A panel that is opened again while it closes stays.
    sliding.start(({ finished }) => finished && onEnd?.());
  }

  private leave = () => {
    this.setState({ record: undefined });
    if (this.props.isSiblings) Siblings.destroy();
  };

  override render() {
    const { inline, shareData } = this.props;
    const { record, heading } = this.state;
    if (inline) return shareData && <ShareRow record={shareData} />;
    if (!record) return null;
    const translateY = this.position.interpolate({ inputRange: [0, 1], outputRange: [RISE, 0] });
    return (
      <Touchable
        accessible={false}
        // VoiceOver would go on to the screen below.
        accessibilityViewIsModal
        style={[styles.layer, { width: Screen.width, height: Screen.height }]}
        onPress={this.hideShare}
      >
        <FrontView isOpen style={[styles.sheet, { transform: [{ translateY }] }]}>
          <Text style={styles.title}>{heading.title}</Text>
          <Text style={styles.description}>{heading.description}</Text>
          <ShareRow record={record} platforms={record.platforms} />
          <View style={styles.line} />
          <Touchable style={styles.cancel} onPress={this.hideShare}>
            <Text style={styles.cancelText}>取消</Text>
          </Touchable>
        </FrontView>
      </Touchable>
    );
  }
}

const { fontColor, borderColor } = Theme.common;
const notch = Screen.isIOSNotch ? 20 : 0;

const styles = StyleSheet.create({
  /** Bars lie over their screens. */
  layer: { position: 'absolute', zIndex: 1, left: 0, bottom: 0, backgroundColor: '#00000040', overflow: 'hidden' },
  sheet: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 230 + notch,
    paddingTop: 16,
    paddingBottom: notch,
    alignItems: 'center',
    backgroundColor: Theme.backgroundLight,
  },
  title: { fontSize: 14, fontWeight: '500', color: fontColor },
  description: { marginTop: 11, marginBottom: 23, fontSize: 12, color: Colors.grey },
  line: { alignSelf: 'stretch', height: StyleSheet.hairlineWidth, marginTop: 16, backgroundColor: borderColor },
  cancel: { flex: 1, alignSelf: 'stretch', alignItems: 'center', justifyContent: 'center' },
  cancelText: { fontSize: 18, color: fontColor },
});
