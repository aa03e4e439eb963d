/*
 * Draws a toolbar button that handles its own press: it starts the search from
 * `useSentenceSearch`, and the sentence that comes back goes to the canvas through
 * `onAddSentence`.
 */
import { Image } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';

import { useSentenceSearch } from '../../controls/useSentenceSearch';
import type { ToolButtonProps } from './tool';

/** The tool AI加字: finds sentences that suit the photo, and adds the sentence that the user chooses. */
export function AiTextTool({ page, canvas, navigator, icon, containerStyle, itemStyle, textStyle }: ToolButtonProps) {
  // If several images are marked as default, the last one in the list wins. Without any, `photo`
  // is undefined and so is the address given to the search.
  const photo = page.components.findLast((component) => component?.type === 'image' && component.isDefault);
  const search = useSentenceSearch({
    navigator,
    setSentence: (sentence) => canvas().onAddSentence(sentence),
    matches: page.isDefaultTemplate === true,
    photo: photo?.data.uri,
  });

  // On a page without components a press does nothing.
  return (
    <Touchable style={containerStyle} onPress={() => page.components.length > 0 && void search()}>
      <Image source={icon} style={itemStyle} />
      <Text maxScale={1} style={textStyle}>
        AI加字
      </Text>
    </Touchable>
  );
}
