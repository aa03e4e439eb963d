import type { Asked } from '@/api/endpoint';

/** Sends a request without an alert on errors. The caller has to handle them. */
export const ask = <Url extends string>(url: Url, data?: Asked<Url>) => post({ url, data, alertOnError: false });

/** Returns the reason for which the service refused a request, or `otherwise` if it didn't respond or gave none. */
export const reasonOf = (failure: any, otherwise: string): string =>
  (failure?.result !== undefined && failure.message) || otherwise;
