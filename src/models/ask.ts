/** A request whose failure is the caller's to tell. */
export const ask = (url: string, data?: object) => post({ url, data, alertOnError: false });
