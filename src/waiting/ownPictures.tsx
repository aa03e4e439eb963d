/** Stamps with the user's own QR code and logo. A double tap opens the screen on which the picture is uploaded. */
import { StyleSheet, Text } from 'react-native';

import { StampFrame, type StampProps, useLook } from '@/editor/stamps/StampFrame';
import { IconFonts } from '@/kit/IconFonts';
import { useNavigator } from '@/kit/screenHooks';
import { useUser } from '@/models/useRecords';
import { PlainImage } from '@/platform/PlainImage';

/**
 * Makes the component for one kind of picture. Call it at module level: a call during rendering
 * would create a new component type each time and remount the stamp. `height` only sets the usual
 * distance from the photo's lower edge; the drawn size comes from the look.
 */
function pictureStamp(kind: 'qr' | 'logo', uploader: 'qrUploader' | 'logoUploader', height: number) {
  return function PictureStamp(props: StampProps) {
    const [look, onChange] = useLook(props);
    const navigator = useNavigator();
    const uri = useUser()?.[kind];
    const { photo, scale = 1 } = props;
    const side = look.boxWidth * scale;
    return (
      <StampFrame
        {...props}
        look={look}
        onChange={onChange}
        usualPlace={photo ? { x: photo.width - 80, y: photo.height - height } : { x: 0, y: 0 }}
        onDoubleTap={() => navigator.push(uploader, {})}
        keepsColor
      >
        {({ color }) => {
          // The box is square, and `contain` fits other shapes into it without cropping.
          if (uri) return <PlainImage source={{ uri }} fit="contain" style={{ width: side, height: side }} />;
          // Without a picture, the placeholders follow `scale` but not `boxWidth`.
          if (kind === 'qr') return <IconFonts name="qr" size={40 * scale} color={color} />;
          return (
            <Text allowFontScaling={false} style={[styles.logo, { fontSize: 12 * scale, color }]}>
              LOGO
            </Text>
          );
        }}
      </StampFrame>
    );
  };
}

/**
 * On a photo 600 high, the code starts at y = 520 and the logo at 450.
 */
export const QR = pictureStamp('qr', 'qrUploader', 80);
export const Logo = pictureStamp('logo', 'logoUploader', 150);

const styles = StyleSheet.create({ logo: { fontWeight: 'bold' } });
