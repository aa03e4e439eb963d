import type { MoveParams } from './Navigator';

/**
 * What every screen takes, by route name. Each screen adds its own line, in its own file:
 *
 *     declare module '@/services/navigation/routes' {
 *       interface Routes {
 *         worksDetail: Props;
 *       }
 *     }
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface Routes {}

export type RouteName = keyof Routes;

/** Of a screen that takes nothing. */
export type NoParams = Record<never, never>;

export type ParamsOf<Name extends RouteName> = Routes[Name] & MoveParams;

/** The params as a call takes them: they may be left out when the screen needs none. */
export type ParamsFor<Name extends RouteName> = NoParams extends Routes[Name]
  ? [params?: ParamsOf<Name>]
  : [params: ParamsOf<Name>];

/** Opens the screen of a name with what it takes. */
export type Move = <Name extends RouteName>(route: Name, ...params: ParamsFor<Name>) => void;
