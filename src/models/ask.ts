import type { Asked } from '@/api/endpoint';

/** A request whose failure is the caller's to tell. */
export const ask = <Url extends string>(url: Url, data?: Asked<Url>) => post({ url, data, alertOnError: false });
