import { system } from './system';

/**
 * What the place of a filter is counted in. Android is wrong about where a part lies that is turned, mirrored or
 * enlarged, and cuts the result to that: there it is counted in the whole drawing.
 */
export const filterUnits = system.os === 'android' ? 'userSpaceOnUse' : 'objectBoundingBox';
