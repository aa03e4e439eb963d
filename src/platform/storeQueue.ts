import { queue } from './promises';

/** The queue for all access to the phone's key-value storage. A restart of the app also waits in this queue. */
export const inStoreOrder = queue();
