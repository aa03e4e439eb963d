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
  /** True if the session has expired or the user isn't signed in. */
  isSignedOut?: boolean;
  forceLogout?: boolean;
  /** True if the account is blocked. The app shows no error message in this case. */
  banned?: boolean;
  /** True if the service has already carried out a request with the same `sendId`. */
  isThere?: boolean;
  /**
   * Errors of payments. `isClosed`: the order can no longer be paid. `isReturned`: a payment for a closed order arrived
   * and was refunded.
   */
  isClosed?: boolean;
  isReturned?: boolean;
}

/**
 * `at<Asked, Answered>(url)`: both the app's requests and the service's handler are type-checked against these types.
 */
export const at = <Fields, Reply>(address: string) => address as Endpoint<Fields, Reply>;

/** The base URLs of the servers: scheme, host name and prefix, each with a trailing slash. */
export interface Bases {
  /** The main API: accounts, profiles, works, templates, elements, fonts, sentences, messages, payments. */
  host: string;
  /** The server for picture talks, the mood wall and topic talks. */
  eventsHost: string;
  memberHost: string;
  /**
   * The server for the media library, push devices, maps, art pictures, the information flow and the daily check-in.
   */
  msHost: string;
  /** The server that returns the address of the push socket. */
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
  /** The number of the requested page, starting at 1. */
  page?: number;
}

export interface Toggle {
  type?: 'add' | 'remove';
}
