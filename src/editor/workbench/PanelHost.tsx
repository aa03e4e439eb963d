import { startTransition, useEffect, useRef, useState } from 'react';

import { BenchContext, useBench, useBenchState, useStateOf } from './bench';
import { EditorSheet, SHEET_REST } from './EditorSheet';
import type { Panel, Workbench } from './Workbench';

/** How long the sheet takes to slide away. */
const SLIDE = 200;

/** The sheet at the foot of the screen with the panel that is open on the workbench. */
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
    // A panel has hundreds of views: made bit by bit, they don't hold up the sheet on its way.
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
  /** Another page may be on show while the sheet slides away. */
  bench: Workbench;
  panel: Panel;
  /** Each panel is made afresh. */
  count: number;
}

const PanelContent = ({ bench, panel }: Content) => panel.draw(useStateOf(bench, (state) => state.document));
