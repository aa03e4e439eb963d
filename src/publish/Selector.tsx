import { useState } from 'react';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import type { SelectorOption, SelectorParams, SelectorResult } from '@/models/selector';

import { cancelItem } from './cancelItem';
import { firstResult, SelectorList, withTap } from './SelectorList';

declare module '@/services/navigation/routes' {
  interface Routes {
    selector: SelectorParams;
  }
}

/** A screen with lists of options, which passes the selected options to the screen that has opened it. */
export default function Selector({ options, title, onSelectOption }: SelectorParams) {
  const navigator = useNavigator();
  const [result, setResult] = useState(() => firstResult(options));
  const isSingle = options.length === 1;

  function handOver(chosen: SelectorResult) {
    onSelectOption(chosen);
    navigator.pop();
  }
  function choose(section: number, option: SelectorOption) {
    const chosen = isSingle ? [option] : withTap(result, section, option);
    setResult(chosen);
    if (isSingle) handOver(chosen);
  }

  const buttons = { leftItem: cancelItem, rightItem: { text: '完成' }, onRight: () => handOver(result) };
  return (
    <BasePage navItems={{ title: { text: title ?? '请选择' }, ...(!isSingle && buttons) }}>
      <SelectorList sections={options} result={result} onPress={choose} />
    </BasePage>
  );
}
