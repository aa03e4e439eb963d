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

/** The text above the apps in the share panel. */
export interface ShareHeading {
  title?: string;
  description?: string;
}

interface Props {
  /** The record that the row of apps shares. Only used with `inline`. */
  shareData?: ShareRecord;
  /** Renders only the row of apps, which is always visible. */
  inline?: boolean;
  /** Must be true if the panel was opened with `Siblings.show`. The overlay then closes together with the panel. */
  isSiblings?: boolean;
}

interface State {
  record?: ShareRecord;
  heading: ShareHeading;
}

/** The distance in points that the panel slides up when it opens. */
const RISE = 500;

/**
 * The panel for sharing a picture or a link to other apps. A screen renders one panel and opens it for a record:
 *
 *     <Share ref={this.share} />
 *     this.share.current.toggleShare({ type: 'news', title, url }, { title: '分享给好友' });
 */
export class Share extends Component<Props, State> {
  static override contextType = NavigationContext;

  override state: State = { heading: {} };

  private position = new Animated.Value(0);
  /**
   * Removes the listener for the back key. While the panel is open and its screen is visible, the back key closes the
   * panel instead of the screen.
   */
  private releaseBackKey?: Unsubscribe;

  override componentWillUnmount() {
    this.position.stopAnimation();
    this.releaseBackKey?.();
  }

  /** Opens the panel for a record, or closes it for "hide". Without a heading, the previous one is shown. */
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
    // If the panel is opened again during its closing animation, the animation is interrupted, and the panel stays.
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
        // Without `accessibilityViewIsModal`, VoiceOver would continue with the screen behind the panel.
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
  /** The `zIndex` places the panel above the navigation bar of its screen. */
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
