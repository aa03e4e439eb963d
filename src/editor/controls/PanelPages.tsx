import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Kept } from '@/kit/Kept';
import { keyboard } from '@/platform/keyboard';

import { PanelFooter } from '../workbench/PanelFooter';
import { SheetHeader } from '../workbench/SheetHeader';
import { SegmentTabs } from './SegmentTabs';

export interface PanelPage {
  label: string;
  content: ReactNode;
  /** Renders the content only once the page is opened, for content that loads data or focuses a text field. */
  isLate?: boolean;
}

interface Props {
  pages: PanelPage[];
  /** The index of the page on which the panel opens. */
  first?: number;
  /**
   * The title of a low panel, shown in a footer with the close buttons. Other panels have a close button in their
   * header.
   */
  foot?: string;
}

/** The pages of a component's panel, with tabs in the header. Pages stay mounted, so that they keep their state. */
export function PanelPages({ pages, first = 0, foot }: Props) {
  const [active, setActive] = useState(first);
  const [seen, setSeen] = useState([active]);

  function open(index: number) {
    keyboard.dismiss();
    setActive(index);
    setSeen((known) => [...known, index]);
  }

  return (
    <View style={foot !== undefined && styles.low}>
      <SheetHeader rightIcon="md-checkmark" hideRightIcon={foot !== undefined}>
        <SegmentTabs segments={pages.map(({ label }, value) => ({ value, label }))} active={active} onSelect={open} />
      </SheetHeader>
      {pages.map(({ label, content, isLate }, index) => (
        <Kept key={label} isShown={index === active}>
          {(!isLate || seen.includes(index)) && content}
        </Kept>
      ))}
      {foot !== undefined && <PanelFooter subject={foot} />}
    </View>
  );
}

const styles = StyleSheet.create({
  low: { height: 200 },
});
