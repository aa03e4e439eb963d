/**
 * The ground of a view that only holds fingers back: nobody sees it. Phones don't even make a view without a ground or
 * an edge, and Android's recognisers find what lies below one that has neither.
 */
export const unseenGround = 'rgba(0, 0, 0, 0.004)';
