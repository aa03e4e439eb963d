import type { Asked } from '@/api/endpoint';

/** A request whose failure is the caller's to tell. */
export const ask = <Url extends string>(url: Url, data?: Asked<Url>) => post({ url, data, alertOnError: false });

/** What the service said when it refused. These words when it didn't answer, or gave no reason. */
export const reasonOf = (failure: any, otherwise: string): string =>
  (failure?.result !== undefined && failure.message) || otherwise;
