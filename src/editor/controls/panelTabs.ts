import { createContext, useContext, useState } from 'react';

/** The tabs on show in the open panel, by name: a panel that is made afresh after an undo stays on them. */
export const ChosenTabs = createContext<Map<string, number>>(new Map());

/** Like `useState`, for the tab of a panel. */
export function usePanelTab(name: string, first: number) {
  const chosen = useContext(ChosenTabs);
  const [tab, setTab] = useState(() => {
    if (!chosen.has(name)) chosen.set(name, first);
    return chosen.get(name)!;
  });
  const choose = (value: number) => {
    chosen.set(name, value);
    setTab(value);
  };
  return [tab, choose] as const;
}
