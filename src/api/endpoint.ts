/** An address that knows what is asked there and what is answered. */
export type Endpoint<Asked = any, Answered = any> = string & { readonly shapes: (asked: Asked) => Answered };

export type Asked<Url> = Url extends Endpoint<infer Fields extends object, any> ? Fields : object;
export type Answered<Url> =
  Url extends Endpoint<any, infer Fields>
    ? Fields extends { result: unknown }
      ? Fields
      : Fields & { result?: string }
    : Record<string, any>;

/** What a refusal may say, beside what its endpoint names. */
export interface Refused {
  message?: string;
  /** The sign-in has ended, or there is none. */
  isSignedOut?: boolean;
  forceLogout?: boolean;
  /** The account is closed to its owner, who is told nothing. */
  banned?: boolean;
  /** It was sent before, and has arrived. */
  isThere?: boolean;
  /** The order will never be paid, and where money came it went back. */
  isClosed?: boolean;
  isReturned?: boolean;
}

/** `at<Asked, Answered>(address)`: both the app's calls and the service's handler are checked against it. */
export const at = <Fields, Reply>(address: string) => address as Endpoint<Fields, Reply>;

/** Where the servers are: scheme, host name and prefix, each with a slash at its end. */
export interface Bases {
  /** Accounts, profiles, works, templates, elements, fonts, sentences, messages, payments. */
  host: string;
  /** Picture talks, the mood wall, topic talks. */
  eventsHost: string;
  memberHost: string;
  /** Media library, push devices, maps, art pictures, the information flow, the daily check-in. */
  msHost: string;
  /** Says where the push socket is. */
  wsHost: string;
}

/** The bases on these hosts, given as scheme and name without a slash at the end. */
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
  /** From 1. */
  page?: number;
}

export interface Toggle {
  type?: 'add' | 'remove';
}
