import type { MoveParams } from './Navigator';

/**
 * The params of every screen, by route name. Each screen declares its own params, in its own file:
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

/** The type of the params of a screen that takes no params. */
export type NoParams = Record<never, never>;

export type ParamsOf<Name extends RouteName> = Routes[Name] & MoveParams;

/** The params as an argument of navigation functions, which is optional if the screen needs no params. */
export type ParamsFor<Name extends RouteName> = NoParams extends Routes[Name]
  ? [params?: ParamsOf<Name>]
  : [params: ParamsOf<Name>];

/** A function that opens the screen of a route with its params. */
export type Move = <Name extends RouteName>(route: Name, ...params: ParamsFor<Name>) => void;
