/** The tools at the foot of the markup editor. */
import { ScrollView, View } from 'react-native';

import type { OwnPicture } from '@/api/ownPictures';
import { fillElement, ownPictureValues } from '@/content/elements/fillElement';
import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { comingRoutes } from '@/services/navigation/comingRoutes';
import type { Navigator } from '@/services/navigation/Navigator';
import type { RouteName } from '@/services/navigation/routes';
import { ElementRegistry } from '@/templates/elements/ElementRegistry';
import type { TemplateBody } from '@/templates/records';
import { Screen } from '@/theme/Screen';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';

import type { WorkingPicture } from '../document';
import { useWorkingBench, type WorkingBench } from '../WorkingBench';

export interface ToolProps {
  navigator: Navigator;
  bench: WorkingBench;
}

interface Tool {
  title: string;
  icon: 'picture' | 'grid' | 'minimize' | 'qr' | 'logo';
  /** The screen that it opens. */
  route: RouteName;
  use: (props: ToolProps) => void;
}

const parentOf = ({ bench }: ToolProps) => ({ setTemplate: (template: TemplateBody) => bench.setTemplate(template) });

const adder = (bench: WorkingBench, kind: 'QR' | 'Logo') => (picture: OwnPicture, list: Navigator) => {
  bench.addElement(fillElement(ElementRegistry[kind]!, ownPictureValues(picture)));
  list.pop();
};

const tools: Tool[] = [
  {
    title: '图片',
    icon: 'picture',
    route: 'imagePicker',
    use: ({ navigator, bench }) => {
      const selectImage = (picture: WorkingPicture, dominantColors?: WorkingPicture['dominantColors']) =>
        bench.setPicture({ ...picture, ...(dominantColors && { dominantColors }) });
      navigator.push('imagePicker', { from: 'template', _parent: { selectImage } });
    },
  },
  { title: '模板', icon: 'grid', route: 'templateList', use: (props) => props.navigator.push('templateList', { _parent: parentOf(props), poemMode: true }) },
  { title: '组件', icon: 'minimize', route: 'elementList', use: ({ navigator, bench }) => navigator.push('elementList', { onChoose: bench.addElement }) },
  { title: '二维码', icon: 'qr', route: 'qrList', use: ({ navigator, bench }) => navigator.push('qrList', { onChoose: adder(bench, 'QR') }) },
  { title: 'LOGO', icon: 'logo', route: 'logoList', use: ({ navigator, bench }) => navigator.push('logoList', { onChoose: adder(bench, 'Logo') }) },
];

export function ToolStrip({ navigator }: { navigator: Navigator }) {
  const bench = useWorkingBench();
  const open = tools.filter(({ route }) => !comingRoutes.has(route));
  return (
    <View style={styles.strip}>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.tools}>
        {open.map((tool) => (
          <Touchable key={tool.title} style={styles.tool} onPress={() => tool.use({ navigator, bench })}>
            <Icons.IconFonts name={tool.icon} size={24} color={Theme.common.fontColor} />
            <Text maxScale={1.1} style={styles.title}>
              {tool.title}
            </Text>
          </Touchable>
        ))}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  strip: { height: Screen.isIPhoneX ? 90 : 80, backgroundColor: Theme.background },
  tools: { flexGrow: 1, justifyContent: 'space-evenly' },
  tool: { width: Math.min(Screen.width / 4 - 11, 100), height: 75, alignItems: 'center', justifyContent: 'center', gap: 8 },
  title: { fontSize: 13, color: Theme.common.fontColor },
});
