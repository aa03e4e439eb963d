import { startTransition, useEffect, useRef, useState } from 'react';

import { BenchContext, useBench, useBenchState, useStateOf } from './bench';
import { EditorSheet, SHEET_REST } from './EditorSheet';
import type { Panel, Workbench } from './Workbench';

/** The duration of the animation that hides the sheet, in milliseconds. */
const SLIDE = 200;

/** The sheet at the bottom of an editor that shows the open panel of the workbench. */
export function PanelHost() {
  const bench = useBench();
  const panel = useBenchState((state) => state.panel);
  const sheet = useRef<EditorSheet>(null);
  const [shown, setShown] = useState<Content>();

  useEffect(() => {
    if (!panel) {
      sheet.current?.hideEditor();
      const timer = setTimeout(() => setShown(undefined), SLIDE);
      return () => clearTimeout(timer);
    }
    sheet.current?.showEditor(-SHEET_REST + (panel.offset ?? 0));
    // A panel has hundreds of views. A transition renders them in small parts, so that they don't delay the sheet's
    // animation.
    startTransition(() => setShown((before) => ({ bench, panel, count: (before?.count ?? 0) + 1 })));
  }, [bench, panel]);

  return (
    <EditorSheet ref={sheet} textInputOffset={panel?.keyboardOffset} onRaise={bench.onPanelRaised}>
      {shown && (
        <BenchContext value={shown.bench}>
          <PanelContent key={shown.count} {...shown} />
        </BenchContext>
      )}
    </EditorSheet>
  );
}

interface Content {
  /**
   * The workbench of the panel. The user may have switched to another page with its own workbench while the sheet still
   * slides away.
   */
  bench: Workbench;
  panel: Panel;
  /** The React key of the panel. It changes with each panel, so that no state is carried over. */
  count: number;
}

const PanelContent = ({ bench, panel }: Content) => panel.draw(useStateOf(bench, (state) => state.document));
