import { createContext } from 'react';

/** Whether stamps say what they still lack: a finished picture doesn't have such words. */
export const HintsShown = createContext(true);
