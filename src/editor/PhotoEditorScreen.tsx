/*
 * Holds the documents of all pages in `pages`, while each mounted canvas edits its own and reports
 * changes back through `onTemplateUpdate`. The toolbar never touches a document itself: its
 * callbacks go to the canvas of the page on show, found in the `canvases` map. Undo steps and the
 * selected page index are global, so they are reset on opening and handed over whenever another
 * page or another editor comes to the front. Pending edits must be flushed before the page changes
 * or a draft is written, and dropped when the user leaves.
 */
import { useFocusEffect } from '@react-navigation/native';
import { type Ref, useCallback, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Touchable } from '@/kit/Touchable';
import type { PickedImage } from '@/models/pickedPictures';
import { alerts } from '@/platform/alerts';
import type { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';
import { alert, toast } from '@/services/tools/feedback';
import { TemplateData } from '@/templates/TemplateData';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { Pager, type PagerHandle } from '@/widgets/Pager';

import type { CanvasEditor } from './document/canvas/CanvasEditor';
import { dropEdits, flushEdits } from './document/pendingEdits';
import { TemplateCanvas } from './document/TemplateCanvas';
import { EditorPanelHost } from './panels/EditorPanelHost';
import { EditorTips } from './panels/EditorTips';
import { EditorToolbar } from './panels/EditorToolbar';
import { DeveloperBar, isTemplateDeveloper } from './run/DeveloperBar';
import { firstPages, keepDocument, maxPages, newPage, type PhotoEditorParams } from './run/pages';
import { PageStrip } from './run/PageStrip';
import { prepareSaving, preSavePhoto, savePhoto, savePhotoBatch } from './run/savePages';
import { SavingOverlay } from './run/SavingOverlay';

export interface PhotoEditorHandle {
  /** The close button and the back key. */
  onBack(): true;
}

interface Props extends PhotoEditorParams {
  ref?: Ref<PhotoEditorHandle>;
  navigator: Navigator;
}

/** The newly opened editor has settled, and its user still looks at the picture. */
const QUIET = 1200;

/** The canvases of the editor in front, whose steps `TemplateData` keeps. */
let canvasesInFront: object | undefined;

/**
 * Runs as the lazy initial value of `pages`, so once when the editor mounts and not on later
 * renders. The global index and history are reset before the first pages exist, so that steps of
 * an earlier editor can't be applied to them.
 */
function openPages(params: PhotoEditorParams) {
  globalThis.templateSelectIndex = 0;
  TemplateData.clearTemplateHistory();
  return firstPages(params);
}

/** Edits up to twelve pages, and takes the finished pictures to publishing. */
export function PhotoEditorScreen({ ref, navigator, ...params }: Props) {
  const { isBatch, makeNFT, sentences } = params;
  const [pages, setPages] = useState(() => openPages(params));
  const [currentIndex, setCurrentIndex] = useState(0);
  const [isSaving, setSaving] = useState(false);
  /** While pictures are taken or a draft is written, no second press counts. */
  const isBusy = useRef(false);
  // Set only by `leave`. The cleanup on unmounting reads it, so an editor that goes away in some
  // other way keeps its draft.
  const isDone = useRef(false);

  const pager = useRef<PagerHandle>(null);
  const toolbar = useRef<EditorToolbar>(null);
  const panelHost = useRef<EditorPanelHost>(null);
  // Mounted only when there are several pages. `publish` hands it to `savePhotoBatch` with all
  // documents, as pages far from the one on show have no canvas of their own.
  const hiddenCanvas = useRef<CanvasEditor>(null);
  /** By page; those far from the page on show have none. */
  const [canvases] = useState(() => new Map<number, CanvasEditor>());
  // Looks the canvas up at the time of the call, because canvases come and go as pages are turned.
  // The result is undefined while the page has none.
  const canvas = () => canvases.get(currentIndex);
  const { template } = pages[currentIndex];
  const hasPictures = pages[0].picture !== undefined;

  useFocusEffect(
    useCallback(() => {
      // Runs on focus and after each page change, since another editor may have changed the global
      // index in the meantime.
      globalThis.templateSelectIndex = currentIndex;
      // Coming back from a screen without canvases of its own, such as the image picker, leaves
      // the undo steps alone. Only if another editor has been in front is the history cleared and
      // filled again from the mounted canvases.
      if (canvasesInFront === canvases) return;
      canvasesInFront = canvases;
      TemplateData.clearTemplateHistory();
      canvases.forEach((each) => each.updateTemplateHistory());
    }, [canvases, currentIndex]),
  );

  // ------------------------------------------------------------ pages

  function showPage(index: number) {
    // Comes first, so that edits still waiting are written while the global index points to the
    // page they belong to.
    flushEdits();
    globalThis.templateSelectIndex = index;
    setCurrentIndex(index);
    EventEmitter.emit('pe-reset-canvas');
    EventEmitter.emit('pe-hide-editor');
    canvases.get(index)?.updateTemplateHistory();
  }

  // The picker may return only as many pictures as there is room for: with 9 of 12 pages in use,
  // `allowMax` is 3. The new pages are appended to the list as it is when the pictures arrive, so
  // changes made until then aren't lost.
  function addPages() {
    navigator.push('imagePickerLocal', {
      multiple: true,
      allowMax: maxPages - pages.length,
      skipBase64: true,
      skipGifs: true,
      _parent: {
        onImagesSelected: (pictures: PickedImage[]) =>
          setPages((known) => [...known, ...pictures.map((picture) => newPage(picture, sentences?.[0]))]),
      },
    });
  }

  // ------------------------------------------------------------ the finished pictures

  useEffect(() => {
    // The canvas is looked up when the timer fires, as the first page may have lost its canvas by
    // then. Unmounting earlier cancels the timer.
    const timer = setTimeout(() => canvases.get(0) && prepareSaving(canvases.get(0)!), QUIET);
    return () => clearTimeout(timer);
  }, [canvases]);

  // The ref blocks a second press at once, whereas `isSaving` would only take effect with the next
  // render. As errors are caught here, the last two lines run after success and failure alike; a
  // failure skips the one-second wait, so the user can try again directly.
  async function onRight() {
    if (isBusy.current) return;
    isBusy.current = true;
    toolbar.current?.hideTool();
    setSaving(true);
    try {
      await publish();
      // The next screen slides over this one.
      await new Promise((resolve) => setTimeout(resolve, 1000));
    } catch {
      alert('图片生成失败了');
    }
    isBusy.current = false;
    setSaving(false);
  }

  async function publish() {
    const shown = canvas()!;
    const common = { hasWorksPhoto: true, makeNFT, defaultTags: globalThis.defaultWorksPublishTags };
    if (pages.length === 1) {
      const image = await savePhoto(shown);
      navigator.push('worksPublishImages', { ...common, image, template: shown.state.template });
      return;
    }
    preSavePhoto(shown);
    // A mounted canvas has the current state of its page. The others fall back to the document
    // that `keepDocument` stored last.
    const documents = pages.map((page, index) => canvases.get(index)?.state.template ?? page.template);
    const images = await savePhotoBatch(hiddenCanvas.current!, documents);
    navigator.push('worksPublishImages', { ...common, images, isBatch: true, template: shown.state.template });
  }

  // ------------------------------------------------------------ leaving

  function onBack(): true {
    // Each press closes just one layer, in this order: an overlay from `Siblings`, an open tool,
    // an open panel. Only when none is open does it ask about leaving. Every path returns true, so
    // the back key doesn't also close the screen by itself, not even while pictures are being
    // saved.
    if (isBusy.current) return true;
    if (Siblings.hasSiblings()) {
      Siblings.destroy();
    } else if (toolbar.current?.isOpened()) {
      toolbar.current.hideTool();
      canvas()?.clearSelected();
    } else if (panelHost.current?.isOpened()) {
      EventEmitter.emit('pe-hide-editor');
    } else if (isBatch) {
      alerts.show('确定离开此页吗？', undefined, [{ text: '取消' }, { text: '确定', onPress: leave }]);
    } else {
      alerts.show('确定离开此页吗？', '您可以选择保存草稿箱', [
        { text: '取消' },
        { text: '不保存', onPress: leave },
        { text: '保存草稿箱', onPress: saveDraft },
      ]);
    }
    return true;
  }
  // Has no dependency list, so the handle is renewed with each render and `onBack` sees the
  // current page.
  useImperativeHandle(ref, () => ({ onBack }));

  // Edits are dropped before the draft is removed, as a late write would bring it back. This also
  // runs after a successful `saveDraft`, which relies on `removeDraft` sparing what `saveDraftNew`
  // has stored.
  function leave() {
    isDone.current = true;
    dropEdits();
    TemplateData.removeDraft();
    navigator.pop();
  }

  // Until the screen has gone, a last touch could have written the draft again.
  useEffect(
    () => () => {
      dropEdits();
      if (isDone.current) TemplateData.removeDraft();
    },
    [],
  );

  // Flushing first puts the latest edits into the saved document. After a failure, `finally` still
  // runs before the return takes effect, so the editor stays open and usable; only success reaches
  // `leave`.
  async function saveDraft() {
    isBusy.current = true;
    flushEdits();
    try {
      await TemplateData.saveDraftNew(canvas()!.getTemplate());
    } catch {
      toast('草稿没有保存成功，请重试');
      return;
    } finally {
      isBusy.current = false;
    }
    leave();
    toast('已保存至“我的”->“草稿箱”');
  }

  // ------------------------------------------------------------ drawing

  const onBlank = () => canvas()?.clearSelected();
  // False for ordinary users. The same value then selects the tappable blank title and the text
  // button on the right.
  const developerBar = isTemplateDeveloper() && (
    <DeveloperBar
      template={template}
      onReload={(content) => toolbar.current?.onSelectTemplate(content, true)}
      onBlank={onBlank}
      onDone={onRight}
    />
  );
  return (
    <BasePage
      statusBarStyle="dark"
      navItems={{
        fontColor: Theme.common.fontColor,
        leftItem: { icon: 'ios-close', iconSize: 38 },
        title: { component: !developerBar && <Touchable accessible={false} style={styles.blank} onPress={onBlank} /> },
        rightItem: developerBar ? { component: developerBar } : { text: '下一步' },
        onPop: onBack,
        onRight,
      }}
    >
      <View style={styles.main}>
        <Pager ref={pager} style={styles.pager} onPageChange={showPage}>
          {pages.map((page, index) => (
            <TemplateCanvas
              key={index}
              ref={(each) => void (each ? canvases.set(index, each) : canvases.delete(index))}
              index={index}
              currentShow={index === currentIndex}
              template={page.template}
              onTemplateUpdate={(changed) => setPages((known) => keepDocument(known, index, changed))}
            />
          ))}
        </Pager>
        {hasPictures && (
          <PageStrip
            pages={pages}
            active={currentIndex}
            onSelect={(index) => pager.current?.turnTo(index, false)}
            onAdd={addPages}
          />
        )}
      </View>
      <EditorToolbar
        ref={toolbar}
        navigator={navigator}
        template={template}
        onSelectElement={(component) => canvas()?.onAddComponent(component)}
        onAddImage={(picture) => canvas()?.onAddImage(picture)}
        onChangeImage={(picture) => canvas()?.onChangeImage(picture)}
        onSetTemplate={(chosen, withItsPicture) => canvas()?.onSetTemplate(chosen, withItsPicture)}
        onCanvasChange={(change, final) => canvas()?.onCanvasChange(change, final)}
        setMaskLayer={(change) => canvas()?.setMaskLayer(change)}
      />
      <EditorPanelHost ref={panelHost} />
      {pages.length > 1 && (
        <View style={styles.hidden} aria-hidden>
          <TemplateCanvas ref={hiddenCanvas} template={pages[0].template} />
        </View>
      )}
      {isSaving && <SavingOverlay />}
      <EditorTips />
    </BasePage>
  );
}

/**
 * The hidden canvas lies far outside the screen but keeps the full body size, so its pages are
 * laid out at real dimensions. With `display: 'none'` it would have no layout to take pictures of.
 */
const styles = StyleSheet.create({
  blank: { width: Screen.width - 180, height: 36 },
  main: { flex: 1 },
  pager: { flex: 1 },
  hidden: { position: 'absolute', left: -10000, top: Screen.navBarHeight, width: Screen.width, height: Screen.bodyHeight },
});
