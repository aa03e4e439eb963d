/*
 * Puts together the screen on which a picture is edited: canvas, tools, panel and undo bar share
 * one bench through `BenchContext`. `useWork` supplies that bench, the saving state and the action
 * of the finish button. The close button, the back key and an enclosing screen all go through
 * `onBack`.
 */
import { type Ref, useImperativeHandle } from 'react';
import { StyleSheet } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useBack, useNavigator } from '@/kit/screenHooks';
import { Touchable } from '@/kit/Touchable';
import { Siblings } from '@/services/Siblings';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

import { BenchContext } from '../workbench/bench';
import { PanelHost } from '../workbench/PanelHost';
import { UndoRedoBar } from '../workbench/UndoRedoBar';
import { useLeaving } from '../workbench/useLeaving';
import { WorkingCanvas } from './canvas/WorkingCanvas';
import { SavingSheet } from './screen/SavingSheet';
import { useMoment } from './screen/useMoment';
import { useWork, type WorkingParams } from './screen/useWork';
import { ToolStrip } from './tools/ToolStrip';

export interface WorkingHandle {
  /** The close button and the back key. */
  onBack(): true;
}

interface Props extends WorkingParams {
  ref?: Ref<WorkingHandle>;
  /** It fills another screen, which hears the back key. */
  isNested?: boolean;
}

/**
 * Adds the route to the navigator's typed list, so that its name and parameters are checked
 * wherever it is opened.
 */
declare module '@/services/navigation/routes' {
  interface Routes {
    photoWorking: WorkingParams;
  }
}

/** Makes a picture from a template that is written in markup. */
export default function PhotoWorking({ ref, isNested, ...params }: Props) {
  const navigator = useNavigator();
  const work = useWork(params, navigator);
  const { bench, isSaving, finish } = work;
  useMoment(bench);
  const askToLeave = useLeaving(work, navigator);

  // Each press undoes one layer: first the open siblings, then the panel, and only when neither is
  // there does it ask about leaving. While the picture is being saved, a press does nothing. The
  // result is true in every case, so the back key counts as handled.
  function onBack(): true {
    if (isSaving) return true;
    if (Siblings.hasSiblings()) Siblings.destroy();
    else if (bench.state.panel) bench.closePanel();
    else askToLeave();
    return true;
  }
  // When nested, this returns false and leaves the press to the enclosing screen, which can call
  // `onBack` through the ref.
  useBack(() => !isNested && onBack());
  // Without a dependency list the handle is renewed after each render, so its `onBack` knows the
  // current `isSaving`.
  useImperativeHandle(ref, () => ({ onBack }));

  return (
    <BenchContext value={bench}>
      <BasePage
        statusBarStyle="default"
        navItems={{
          fontColor: Theme.common.fontColor,
          leftItem: { icon: 'md-close' },
          title: { component: <UndoRedoBar /> },
          rightItem: { text: '完成', style: styles.finish },
          onPop: onBack,
          onRight: finish,
        }}
      >
        <Touchable accessible={false} style={styles.area} onPress={bench.clearSelected}>
          <WorkingCanvas />
        </Touchable>
        <ToolStrip navigator={navigator} />
        <PanelHost />
        {isSaving && <SavingSheet />}
      </BasePage>
    </BenchContext>
  );
}

const styles = StyleSheet.create({
  finish: { fontWeight: 'bold', color: Colors.orangeyYellow },
  area: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
