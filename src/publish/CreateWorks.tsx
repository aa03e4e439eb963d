import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Navigator } from '@/services/navigation/Navigator';
import { isAllowed, Permissions } from '@/services/Permissions';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import freeDesign from '~assets/images/create_free_design.png';
import photoEditor from '~assets/images/create_photo_editor.png';
import gif from '~assets/images/create_publish_gif.png';
import photo from '~assets/images/create_publish_photo.png';
import video from '~assets/images/create_publish_video.png';
import videoEditor from '~assets/images/create_video_editor.png';
import camera from '~assets/images/create_watermark_camera.png';

import { takeBeginning } from './beginning';

interface Props {
  /** Closes the sheet. Undefined if the sheet was opened as a screen, which closes itself. */
  onDismiss?: (reason: string) => void;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    createWorks: Props;
  }
}

/** Milliseconds until the sheet has closed with its animation. The next screen can only open after that. */
const LEAVING = 500;

/** Offers all ways to create or publish something. */
export default function CreateWorks({ onDismiss }: Props) {
  const dismiss = () => (onDismiss ? onDismiss('dismiss-only') : new Navigator().pop());

  const then = (go: (navigator: Navigator) => void) => () => {
    dismiss();
    // The sheet has closed by then, so its own navigator can't be used any more.
    setTimeout(() => go(new Navigator()), LEAVING);
  };

  const withPhotos = (event: string, go: (navigator: Navigator) => void) =>
    then(async (navigator) => {
      if (!(await isAllowed(Permissions.requestPhotos()))) return;
      Tools.UMeng.Event(event);
      go(navigator);
    });

  const publish = (route: 'worksPublishImages' | 'worksPublish') => {
    const go = then((navigator) => navigator.push(route, takeBeginning()));
    return () => {
      Tools.UMeng.Event('StartPublish');
      go();
    };
  };

  return (
    <View style={styles.page}>
      <View style={styles.tiles}>
        <Tile
          picture={freeDesign}
          label="自由设计"
          style={styles.large}
          onPress={withPhotos('StartImage', (navigator) => navigator.push('imagePicker', { startFromPhotos: true }))}
        />
        <View style={styles.column}>
          <Tile
            picture={videoEditor}
            label="视频编辑"
            style={styles.small}
            onPress={withPhotos('StartVideo', () => EventEmitter.emit('present-video'))}
          />
          <Tile
            picture={photoEditor}
            label="图片编辑"
            style={styles.small}
            onPress={withPhotos('StartPhotoEditor', (navigator) =>
              navigator.push('imagePickerLocal', { startFromPhotoEditor: true }),
            )}
          />
        </View>
      </View>
      <View style={styles.entries}>
        <Entry picture={photo} label="发布图片" onPress={publish('worksPublishImages')} />
        <Entry picture={gif} label="发布动图" onPress={publish('worksPublishImages')} />
        <Entry picture={video} label="发布视频" onPress={publish('worksPublish')} />
        <Entry picture={camera} label="记录相机" onPress={then(() => EventEmitter.emit('explore-show-camera'))} />
      </View>
      <Touchable aria-label="关闭" style={styles.close} onPress={dismiss}>
        <Icons.Ionicons name="md-close" size={28} color="#191a1d" />
      </Touchable>
    </View>
  );
}

interface WayProps {
  picture: ImageSourcePropType;
  label: string;
  onPress: () => void;
}

/** A large button whose picture contains its label. */
const Tile = ({ picture, label, style, onPress }: WayProps & { style: object }) => (
  <Touchable aria-label={label} style={style} onPress={onPress}>
    <Image source={picture} style={styles.picture} />
  </Touchable>
);

const Entry = ({ picture, label, onPress }: WayProps) => (
  <Touchable style={styles.entry} onPress={onPress}>
    <Image source={picture} style={styles.icon} />
    <Text style={styles.label}>{label}</Text>
  </Touchable>
);

const side = 0.533 * Screen.width;

const styles = StyleSheet.create({
  page: { flex: 1, justifyContent: 'flex-end', paddingBottom: 120, backgroundColor: Theme.background },
  tiles: { flexDirection: 'row', justifyContent: 'space-between', marginHorizontal: 14 },
  large: { width: side, height: side },
  column: { justifyContent: 'space-between', height: side },
  small: { width: Screen.width - side - 40, height: (side - 12) / 2 },
  picture: { width: '100%', height: '100%', borderRadius: 8 },
  entries: { flexDirection: 'row', marginTop: 36, padding: 16 },
  entry: { flex: 1, alignItems: 'center' },
  icon: { width: 40, height: 40 },
  label: { marginTop: 10, fontSize: 12, color: Theme.common.fontColor },
  close: {
    position: 'absolute',
    bottom: 40,
    alignSelf: 'center',
    width: 50,
    height: 50,
    borderRadius: 25,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.goldenYellow,
  },
});
