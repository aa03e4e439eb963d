import { deepFreeze } from '../plainRecords';
import type { ComponentDefinition } from '../records';

/** The component kinds that the app carries. They are shared: who changes one takes a copy first. */
export const ElementRegistry: Record<string, ComponentDefinition | undefined> = deepFreeze({});
