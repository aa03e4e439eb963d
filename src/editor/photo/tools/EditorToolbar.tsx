/*
 * Draws the row of tools and, before it, a sheet for each tool that has one. Which sheet is open
 * isn't local state but the title in the bench's `state.tool`, so other code can open a tool by
 * its title, too. The title is label, React key and identifier at once and therefore has to be
 * unique. A press closes the open sheet first, then opens the tool's own sheet, runs its action,
 * or does both.
 */
import { type ComponentType, memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { Strip } from '@/kit/Strip';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { TintedImage } from '@/platform/TintedImage';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { EditorLayout } from '../../layout/displayMetrics';
import { useBench, useBenchState } from '../../workbench/bench';
import type { SheetProps, Tool, ToolProps } from './tool';
import { tools } from './tools';

interface ToolSheetProps extends SheetProps {
  /**
   * Passed as a prop so that one memoised wrapper serves all sheets. While closed, a sheet keeps
   * the props of its last render; the renders in which it opens or closes get through, because one
   * of the two `isOpen` values is true.
   */
  Sheet: ComponentType<SheetProps>;
}

/** Memoised, so that a closed sheet doesn't render again when the page changes. */
const ToolSheet = memo(
  ({ Sheet, ...props }: ToolSheetProps) => <Sheet {...props} />,
  (before, { isOpen }) => !before.isOpen && !isOpen,
);

/** The toolbar at the bottom of the photo editor, and the sheets that its tools open. */
export function EditorToolbar(props: ToolProps) {
  const bench = useBench();
  const open = useBenchState((state) => state.tool);

  // Closing comes first so that a tool without a sheet also puts away the one that is open.
  // Pressing the tool that is already open ends with the same title, so it doesn't act as a
  // switch.
  function use(tool: Tool) {
    bench.closeTool();
    if (tool.Sheet) bench.openTool(tool.title);
    tool.use?.(props);
  }

  // The sheets are made from the whole list, the icons only from the listed tools. An unlisted
  // tool can thus still be opened by its title.
  return (
    <View>
      {tools.map(
        ({ title, Sheet }) =>
          Sheet && <ToolSheet key={title} {...props} Sheet={Sheet} isOpen={title === open} onHide={bench.closeTool} />,
      )}
      <Strip style={styles.strip} contentContainerStyle={styles.items}>
        {tools
          .filter(({ isUnlisted }) => !isUnlisted)
          .map((tool) => {
            const { title, icon, hasOwnColors, Button } = tool;
            // Such a tool draws itself and handles its own press, without `use` above. It gets the
            // same three styles, so that it looks like its neighbours.
            if (Button) {
              const look = { containerStyle: styles.item, itemStyle: styles.icon, textStyle: styles.title };
              return <Button key={title} {...props} icon={icon} {...look} />;
            }
            const isActive = title === open;
            // An icon with its own colours isn't tinted, so only its title shows that the tool is
            // active.
            const tint = isActive ? Colors.goldenYellow : Theme.common.fontColor;
            return (
              <Touchable key={title} style={styles.item} onPress={() => use(tool)}>
                <TintedImage source={icon} tintColor={hasOwnColors ? undefined : tint} style={styles.icon} />
                <Text maxScale={1} style={[styles.title, isActive && styles.activeTitle]}>
                  {title}
                </Text>
              </Touchable>
            );
          })}
      </Strip>
    </View>
  );
}

/**
 * The icons grow with the screen width, but only up to a limit: the titles below them grow, too, and need the space.
 */
const side = 19 * Math.min(Screen.sizeScale, 1.2);

/**
 * With a `sizeScale` of 1.5, `side` is 19 × 1.2 = 22.8.
 */
const styles = StyleSheet.create({
  strip: { width: Screen.width, height: EditorLayout.toolbarHeight, flexGrow: 0, backgroundColor: Theme.background },
  items: { flexGrow: 1, justifyContent: 'space-evenly', gap: 40, paddingHorizontal: 20, paddingTop: 14 },
  item: { alignItems: 'center', height: 44 },
  icon: { width: side, height: side },
  title: { marginTop: 6, fontSize: 10, color: Theme.common.fontColor },
  activeTitle: { color: '#FECF34' },
});
