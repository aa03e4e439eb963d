import { system } from './system';

/**
 * The coordinate system for the region of an SVG filter. Android computes wrong bounds for elements that are rotated,
 * mirrored or scaled up, and clips the result to them (`FilterView.java`). Therefore the region is relative to the
 * whole drawing there.
 */
export const filterUnits = system.os === 'android' ? 'userSpaceOnUse' : 'objectBoundingBox';
