import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { Media } from '@/api/music';
import { BasePage } from '@/kit/BasePage';
import { BusyOverlay } from '@/kit/BusyOverlay';
import { useFocus } from '@/kit/screenHooks';
import { Touchable } from '@/kit/Touchable';
import { isTemplateDeveloper } from '@/models/isTemplateDeveloper';
import { elapsed } from '@/platform/clock';
import type { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';
import { useChoices } from '@/templates/comingWorks';
import { decide } from '@/templates/drafts';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { Pager, type PagerHandle } from '@/widgets/Pager';

import { BenchContext, useStateOf } from '../workbench/bench';
import { PanelHost } from '../workbench/PanelHost';
import { useLeaving } from '../workbench/useLeaving';
import { CanvasEditor } from './canvas/CanvasEditor';
import { PageCanvas } from './canvas/PageCanvas';
import { isSigned } from './document/boxes';
import { useAwaitsName } from './kinds/watermark/settings';
import { DeveloperBar } from './screen/DeveloperBar';
import { EditorTips } from './screen/EditorTips';
import { MusicSelector } from './screen/MusicSelector';
import type { PhotoEditorParams } from './screen/pages';
import { PageStrip } from './screen/PageStrip';
import { usePages } from './screen/usePages';
import { usePublishing } from './screen/usePublishing';
import { EditorToolbar } from './tools/EditorToolbar';

export interface PhotoEditorHandle {
  /** Called by the close button and the back key. */
  onBack(): true;
}

interface Props extends PhotoEditorParams {
  ref?: Ref<PhotoEditorHandle>;
  navigator: Navigator;
}

/** The duration of the transition in which the image picker closes, in milliseconds. */
const ARRIVAL = 500;

/**
 * Shows the first new page after the user has added pages. The returned function tells whether the user returned from
 * the image picker only a moment ago.
 */
function useAddedPages(count: number, show: (page: number) => void) {
  const known = useRef(count);
  const cameAt = useRef(0);
  useFocus(() => {
    const firstNew = known.current;
    known.current = count;
    if (count === firstNew) return;
    cameAt.current = elapsed();
    // The pager can't change the page while the picker still covers the screen.
    setTimeout(() => show(firstNew), ARRIVAL);
  });
  return () => elapsed() - cameAt.current < ARRIVAL;
}

/** The photo editor for up to twelve pages. "下一步" creates the finished pictures and opens the publish screen. */
export function PhotoEditorScreen({ ref, navigator, ...params }: Props) {
  const pager = useRef<PagerHandle>(null);
  const work = usePages(params, navigator);
  const { pages, currentIndex, canvas, keepDraft, showPage, addPages, comingWork } = work;
  const haveJustCome = useAddedPages(pages.length, (page) => pager.current?.turnTo(page, false));
  // The screens that tools open change the page that was in front, so it must be there when the user returns.
  useFocus(() => () => pager.current?.stop());
  const { selectedMusic: music = null } = useChoices(comingWork);

  function chooseMusic(selectedMusic: Media | null) {
    decide(comingWork, { selectedMusic });
    keepDraft();
  }

  /** A canvas outside the screen that renders one page after another, so that they can be captured. */
  const [hiddenCanvas] = useState(() => new CanvasEditor(pages[0].canvas.state.document));
  const { isSaving, progress, next } = usePublishing({ ...work, hiddenCanvas });
  const askToLeave = useLeaving(work);
  const awaitsName = useAwaitsName();

  const shown = canvas();
  const document = useStateOf(shown, (state) => state.document);

  function onBack(): true {
    if (isSaving) return true;
    if (Siblings.hasSiblings()) {
      Siblings.destroy(true);
    } else if (shown.state.tool) {
      shown.closeTool();
      shown.clearSelected();
    } else if (shown.state.panel) {
      shown.closePanel();
    } else {
      askToLeave();
    }
    return true;
  }
  useImperativeHandle(ref, () => ({ onBack }));

  function onRight() {
    // The picker's confirm button was at the same position, so this can be the second tap of a double tap on it.
    if (haveJustCome()) return;
    shown.closeTool();
    // On phones, the field for the name in the signature may still have the focus.
    shown.edits.flush();
    // The publish screen would ask for the sign-in only after the picture has been captured with the placeholder.
    if (awaitsName() && work.documents().some(isSigned)) return navigator.push('preLogin');
    next();
  }

  const musicSelector = (
    <Touchable accessible={false} style={styles.title} onPress={shown.clearSelected}>
      <MusicSelector navigator={navigator} music={music} onMusicSelected={chooseMusic} />
    </Touchable>
  );
  const developerBar = isTemplateDeveloper() && (
    <DeveloperBar
      document={document}
      onReload={(content) => canvas().onSetTemplate(content, true)}
      onBlank={shown.clearSelected}
      onDone={onRight}
    />
  );

  return (
    <BasePage
      statusBarStyle="dark"
      navItems={{
        fontColor: Theme.common.fontColor,
        leftItem: { icon: 'ios-close', iconSize: 38 },
        title: { component: developerBar ? undefined : musicSelector },
        rightItem: developerBar ? { component: developerBar } : { text: '下一步' },
        onPop: onBack,
        onRight,
      }}
    >
      <View style={styles.main}>
        <Pager
          ref={pager}
          style={styles.main}
          canSwipe={pages.length > 1}
          // Neighbouring pages aren't rendered while the pages are captured, because phones need the memory for the
          // finished pictures.
          neighbours={isSaving ? 0 : 1}
          // The tools must change the photo in front of the user, also when they are used directly after a swipe.
          onFrontChange={showPage}
        >
          {pages.map((page, index) => (
            <PageCanvas key={index} canvas={page.canvas} />
          ))}
        </Pager>
        <PageStrip
          pages={pages}
          active={currentIndex}
          onSelect={(index) => pager.current?.turnTo(index, false)}
          onAdd={addPages}
        />
      </View>
      <BenchContext value={shown}>
        <EditorToolbar navigator={navigator} page={document} canvas={canvas} />
        <PanelHost />
      </BenchContext>
      {pages.length > 1 && (
        <View style={styles.hidden} aria-hidden>
          <PageCanvas canvas={hiddenCanvas} />
        </View>
      )}
      {isSaving && <BusyOverlay text={progress} label="正在生成图片" style={styles.saving} />}
      <EditorTips />
    </BasePage>
  );
}

const styles = StyleSheet.create({
  title: { width: Screen.width - 160, height: 36, alignItems: 'center', justifyContent: 'flex-end' },
  main: { flex: 1 },
  saving: { top: Screen.navBarHeight },
  /** The hidden canvas is outside the screen. Pages are captured there. */
  hidden: {
    position: 'absolute',
    left: -10000,
    top: Screen.navBarHeight,
    width: Screen.width,
    height: Screen.bodyHeight,
  },
});
