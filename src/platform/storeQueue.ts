import { queue } from './promises';

/** All that is asked of the phone's store, one after another. A restart waits its turn among it. */
export const inStoreOrder = queue();
