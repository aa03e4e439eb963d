import { createRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { Base, type SceneProps } from '@/kit/Base';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { alerts } from '@/platform/alerts';
import { openPicture } from '@/platform/EditedPicture';
import type { EditedPictureHandle, OpenPicture } from '@/platform/EditedPicture.types';
import { files } from '@/platform/files';
import { Constants } from '@/services/Constants';
import type { Navigator } from '@/services/navigation/Navigator';
import type { SavedPicture } from '@/services/retouchPicture';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { CropPanel } from './CropPanel';
import { PictureStage } from './PictureStage';
import { newShape, type Shape } from './shape';
import { TonePanel } from './TonePanel';
import { colorsOf, noTones, type Tones } from './tones';

interface Props {
  uri: string;
  onSave?: (picture: SavedPicture) => void;
  /** Called with the finished picture instead of `onSave`. It must also navigate from the editor to the next screen. */
  onNext?: (picture: SavedPicture, editor: Navigator) => void;
}

interface State {
  picture?: OpenPicture;
  shape: Shape;
  tones: Tones;
  mode: 'crop' | 'tones';
}

const modes = { crop: '裁剪', tones: '调色' };

const PANEL = 180;
const MODE_BAR = Screen.isIPhoneX ? 66 : 50;

declare module '@/services/navigation/routes' {
  interface Routes {
    retouchPicture: Props;
  }
}

/** The picture editor 修图, in which the user crops, rotates and mirrors a picture and adjusts its colours. */
export default class RetouchPicture extends Base<Props, State> {
  override navItems = {
    title: { text: '修图' },
    leftItem: { icon: 'md-close' as const },
    rightItem: { text: '完成' },
    onPop: () => this.leave(),
  };

  private drawing = createRef<EditedPictureHandle>();
  private isSaving = false;

  constructor(props: Props & SceneProps) {
    super(props, { shape: newShape({ width: 1, height: 1 }), tones: noTones, mode: 'crop', isLoading: true });
  }

  override async componentDidMount() {
    super.componentDidMount();
    try {
      const picture = await openPicture(this.props.uri);
      this.setState({ picture, shape: newShape(picture), isLoading: false });
    } catch {
      if (this.unmounted) return;
      alerts.show('', '打开图片文件失败了', [
        { text: '确定', onPress: () => this.navigator.close(['retouchPicture']) },
      ]);
    }
  }

  private get hasChanged() {
    const { picture, shape, tones } = this.state;
    return picture && JSON.stringify([shape, tones]) !== JSON.stringify([newShape(picture), noTones]);
  }

  private leave() {
    if (!this.hasChanged) return this.navigator.pop();
    alerts.show('确认放弃保存图片吗？', '您对图片所做的更改将不被保存', [
      { text: '取消' },
      { text: '确认离开', onPress: () => this.navigator.pop() },
    ]);
  }

  override onBack = () => {
    this.leave();
    return true;
  };

  /** Saves the edited picture when the user taps 完成. */
  override async onRight() {
    if (!this.state.picture || this.isSaving) return;
    this.isSaving = true;
    this.setState({ isLoading: true });
    try {
      const { shape, tones } = this.state;
      const made = await this.drawing.current!.save({ ...shape, area: shape.frame, colors: colorsOf(tones) });
      const uri = `${Constants.cachePath}/images/${Date.now()}${made.uri.slice(made.uri.lastIndexOf('.'))}`;
      await files.move(made.uri, uri);
      if (this.unmounted) return;
      const { onNext, onSave } = this.props;
      if (onNext) return onNext({ ...made, uri }, this.navigator);
      onSave?.({ ...made, uri });
      // The user may have opened another screen on top of this one meanwhile.
      this.navigator.close(['retouchPicture']);
    } catch {
      if (this.unmounted) return;
      this.isSaving = false;
      this.setState({ isLoading: false });
      alerts.show('', '处理图片文件失败了');
    }
  }

  override getView() {
    const { picture, shape, tones, mode } = this.state;
    return (
      <View style={styles.page}>
        <View style={styles.stage}>
          {picture && (
            <PictureStage
              ref={this.drawing}
              picture={picture}
              shape={shape}
              tones={tones}
              isCropping={mode === 'crop'}
              height={Screen.bodyHeight - PANEL - MODE_BAR}
              onChange={(changed) => this.setState({ shape: changed })}
            />
          )}
        </View>
        <View style={styles.panel}>
          {picture && mode === 'crop' && (
            <CropPanel picture={picture} shape={shape} onChange={(changed) => this.setState({ shape: changed })} />
          )}
          {picture && mode === 'tones' && (
            <TonePanel tones={tones} onChange={(changed) => this.setState({ tones: changed })} />
          )}
        </View>
        <View role="tablist" style={styles.modes}>
          {(['crop', 'tones'] as const).map((each) => (
            <Touchable
              key={each}
              role="tab"
              aria-selected={each === mode}
              style={styles.mode}
              onPress={() => this.setState({ mode: each })}
            >
              <Text style={[styles.modeText, each === mode && styles.chosen]}>{modes[each]}</Text>
            </Touchable>
          ))}
        </View>
      </View>
    );
  }
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  stage: { flex: 1, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  panel: { height: PANEL, backgroundColor: Theme.backgroundLight },
  modes: { flexDirection: 'row', height: MODE_BAR, backgroundColor: Theme.backgroundLight },
  mode: { flex: 1, height: 50, alignItems: 'center', justifyContent: 'center' },
  modeText: { fontSize: 15, color: Theme.common.fontColorLight },
  chosen: { fontWeight: 'bold', color: Colors.goldenYellow },
});
