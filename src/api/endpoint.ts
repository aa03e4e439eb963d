/** The URL of an endpoint, with the types of its request and its response. */
export type Endpoint<Asked = any, Answered = any> = string & { readonly shapes: (asked: Asked) => Answered };

export type Asked<Url> = Url extends Endpoint<infer Fields extends object, any> ? Fields : object;
export type Answered<Url> =
  Url extends Endpoint<any, infer Fields>
    ? Fields extends { result: unknown }
      ? Fields
      : Fields & { result?: string }
    : Record<string, any>;

/** Fields that any error response can have, besides those of its endpoint. */
export interface Refused {
  message?: string;
  /** The session has expired, or the user isn't signed in. */
  isSignedOut?: boolean;
  forceLogout?: boolean;
  /** The account is blocked. The app shows no message in this case. */
  banned?: boolean;
  /** The request was sent before and has been carried out. */
  isThere?: boolean;
  /** `isClosed`: the order can no longer be paid. `isReturned`: a payment that arrived nevertheless was refunded. */
  isClosed?: boolean;
  isReturned?: boolean;
}

/**
 * `at<Asked, Answered>(url)`: both the app's requests and the service's handler are type-checked against these types.
 */
export const at = <Fields, Reply>(address: string) => address as Endpoint<Fields, Reply>;

/** The base URLs of the servers: scheme, host name and prefix, each with a trailing slash. */
export interface Bases {
  /** Accounts, profiles, works, templates, elements, fonts, sentences, messages, payments. */
  host: string;
  /** Picture talks, the mood wall, topic talks. */
  eventsHost: string;
  memberHost: string;
  /** Media library, push devices, maps, art pictures, the information flow, the daily check-in. */
  msHost: string;
  /** Returns the address of the push socket. */
  wsHost: string;
}

/** Creates the base URLs for these hosts, which are given as scheme and name without a trailing slash. */
export function makeBases(hosts: Record<'api' | 'events' | 'member' | 'media', string>): Bases {
  return {
    host: `${hosts.api}/api/`,
    eventsHost: `${hosts.events}/api/`,
    memberHost: `${hosts.member}/api/`,
    msHost: `${hosts.media}/api/`,
    wsHost: `${hosts.media}/rtm/`,
  };
}

export interface Page {
  /** The page number, starting at 1. */
  page?: number;
}

export interface Toggle {
  type?: 'add' | 'remove';
}
