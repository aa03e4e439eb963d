import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { IoniconName } from '@/kit/Icons';

import { SegmentTabs } from './SegmentTabs';
import { SheetHeader } from '../workbench/SheetHeader';

interface PanelPage {
  label: string;
  content: ReactNode;
  /** It is made when somebody looks at it: what it needs has to be asked for. */
  isLate?: boolean;
}

interface Props {
  pages: PanelPage[];
  /** The place of the page on which the panel opens. */
  first?: number;
  /** Closes the panel; a panel without one has a foot. */
  rightIcon?: IoniconName;
}

/** The pages of a component's panel, below their titles. All stay, so that each shows what the user has made of it. */
export function PanelPages({ pages, first = 0, rightIcon }: Props) {
  const [active, setActive] = useState(first);
  const [seen, setSeen] = useState([active]);

  function open(place: number) {
    setActive(place);
    setSeen((known) => [...known, place]);
  }

  return (
    <>
      <SheetHeader rightIcon={rightIcon} hideRightIcon={!rightIcon}>
        <SegmentTabs segments={pages.map(({ label }, value) => ({ value, label }))} active={active} onSelect={open} />
      </SheetHeader>
      {pages.map(({ label, content, isLate }, place) => (
        <View key={label} style={place !== active && styles.closed}>
          {(!isLate || seen.includes(place)) && content}
        </View>
      ))}
    </>
  );
}

const styles = StyleSheet.create({ closed: { display: 'none' } });
