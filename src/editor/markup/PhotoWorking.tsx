/*
 * Puts the markup editor on the screen and decides what going back means. `useWork` turns the
 * route's parameters into a bench, which is shared through `BenchContext`, so the canvas, tools,
 * menu and panels below it act on one state. Closing from the title bar, the back key and an
 * embedding screen all end in the same `onBack`. While the work is being saved, a sheet is shown
 * and going back has no effect.
 */
import { type Ref, useImperativeHandle } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { signOut } from '@/account/signOut';
import { BasePage } from '@/kit/BasePage';
import { useBack, useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { deployment } from '@/platform/deployment';
import { Siblings } from '@/services/Siblings';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import help from '~assets/images/btn_help.png';

import { BenchContext } from '../workbench/bench';
import { PanelHost } from '../workbench/PanelHost';
import { PinchArea } from '../workbench/PinchArea';
import { UndoRedoBar } from '../workbench/UndoRedoBar';
import { useLeaving } from '../workbench/useLeaving';
import { MarkupCanvas } from './canvas/MarkupCanvas';
import { useMarkupBench, useMarkupState } from './MarkupBench';
import { CanvasButton } from './panels/CanvasButton';
import { EditorMenu } from './panels/EditorMenu';
import { SavingSheet } from './screen/SavingSheet';
import { useMoment } from './screen/useMoment';
import { useWork, type MarkupParams } from './screen/useWork';
import { toolsHeight, toolsHeightWithPage } from './size';
import { ToolStrip } from './tools/ToolStrip';

export interface MarkupHandle {
  /** Goes back one step, or asks before the editor closes. Called by the close button and the back key. */
  onBack(): true;
}

interface Props extends MarkupParams {
  ref?: Ref<MarkupHandle>;
  /** The editor is embedded in another screen, which handles the back key. */
  isNested?: boolean;
}

/**
 * Merges this screen's name and parameters into the shared `Routes` interface, so that they are
 * type-checked together with the other routes.
 */
declare module '@/services/navigation/routes' {
  interface Routes {
    photoWorking: MarkupParams;
  }
}

/** The editor for markup templates. */
export default function PhotoWorking({ ref, isNested, ...params }: Props) {
  const navigator = useNavigator();
  const work = useWork(params, navigator);
  const { bench, isSaving, finish } = work;
  useMoment(bench);
  const askToLeave = useLeaving(work);

  // Handles one layer per call, from the top down: with a panel and a menu page both open, the
  // first call closes the panel, the second the page, and only a third leaves. The order matters,
  // because leaving first would skip what is still open. `bench.state` is read at the time of the
  // call, so this component needs no subscription to it. The result is `true` even when nothing
  // happens during saving, so the key counts as handled.
  function onBack(): true {
    if (isSaving) return true;
    if (Siblings.hasSiblings()) Siblings.destroy(true);
    else if (bench.state.panel) bench.closePanel();
    else if (bench.state.page) bench.openPage();
    else if (params.devMode) signOut(navigator);
    else askToLeave();
    return true;
  }
  const showHelp = () =>
    navigator.push('webview', {
      url: `${deployment.get('eventsHost')}/ql_app/help/`,
      title: '使用帮助',
      hideNavBar: false,
    });
  // When nested, this yields `false` without running `onBack`; the outer screen calls it through
  // the handle instead.
  useBack(() => !isNested && onBack());
  // Has no dependency list, so the handle is renewed after each render and its `onBack` sees the
  // current `isSaving`.
  useImperativeHandle(ref, () => ({ onBack }));

  // A tap beside the undo and redo buttons clears the selection, like a tap beside the canvas.
  const title = (
    <Touchable accessible={false} style={styles.title} onPress={bench.clearSelected}>
      <UndoRedoBar />
    </Touchable>
  );
  return (
    <BenchContext value={bench}>
      <BasePage
        statusBarStyle="default"
        navItems={{
          fontColor: Theme.common.fontColor,
          leftItem: { icon: 'md-close' },
          title: { component: title },
          rightItem: { component: <RightItems onHelp={showHelp} onFinish={finish} /> },
          onPop: onBack,
        }}
      >
        <CanvasArea />
        <ToolStrip navigator={navigator} beganWithPhoto={!params.template || params.publicationId !== undefined} />
        <CanvasButton />
        <EditorMenu />
        <PanelHost />
        {isSaving && <SavingSheet />}
      </BasePage>
    </BenchContext>
  );
}

function CanvasArea() {
  const bench = useMarkupBench();
  // Compares with `undefined` inside the selector, so switching from one menu page to another
  // doesn't render the canvas area again; only opening or closing does. It is read here because
  // the hook needs the `BenchContext` that `PhotoWorking` itself provides.
  const isLow = useMarkupState((state) => state.page !== undefined);
  return (
    <PinchArea style={styles.whole}>
      <Touchable
        accessible={false}
        hitSlop={0}
        style={[styles.area, isLow && styles.low]}
        onPress={bench.clearSelected}
      >
        <MarkupCanvas />
      </Touchable>
    </PinchArea>
  );
}

const RightItems = ({ onHelp, onFinish }: { onHelp: () => void; onFinish: () => void }) => (
  <View style={styles.right}>
    {/* On a zoomed page, the help button would cover the redo button. */}
    {!Screen.isZoomed && (
      <Touchable aria-label="使用帮助" onPress={onHelp}>
        <Image source={help} style={styles.help} />
      </Touchable>
    )}
    <Touchable onPress={onFinish}>
      <Text style={styles.finish}>完成</Text>
    </Touchable>
  </View>
);

/**
 * The title leaves 160 units for the items at both sides. `low` adds just the height that the
 * tools gain with an open page; `MarkupBench` calculates the canvas size from
 * `toolsHeightWithPage` too, so the two must stay in step.
 */
const styles = StyleSheet.create({
  title: { width: Screen.width - 160, alignItems: 'center' },
  right: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  help: { width: 20, height: 20 },
  finish: { fontSize: 16, fontWeight: 'bold', color: Colors.orangeyYellow },
  whole: { flex: 1 },
  area: { flex: 1, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  /** Keeps the canvas above the open page of the menu. */
  low: { paddingBottom: toolsHeightWithPage - toolsHeight },
});
