/*
 * Draws a toolbar button that sends the page's default photo to `retouchPicture` and puts the
 * result back on the canvas.
 */
import { Image } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { retouchPicture } from '@/services/retouchPicture';
import { toast } from '@/services/tools/feedback';

import type { ToolButtonProps } from './tool';

/** The tool 修图: opens the user's photo in the picture editor. */
export function RetouchTool({ page, canvas, icon, containerStyle, itemStyle, textStyle }: ToolButtonProps) {
  function onItemPress() {
    // The first image with the flag is taken. Other images don't count, even if the page has no
    // default one.
    const photo = page.components.find(({ type, isDefault }) => type === 'image' && isDefault);
    // `canvas()` is called only when the retouched picture arrives.
    if (photo) retouchPicture(photo.data, (picture) => canvas().onChangeImage(picture));
    else toast('没有默认的图片可以编辑，请单击图片选择编辑');
  }

  return (
    <Touchable style={containerStyle} onPress={onItemPress}>
      <Image source={icon} style={itemStyle} />
      <Text maxScale={1} style={textStyle}>
        修图
      </Text>
    </Touchable>
  );
}
