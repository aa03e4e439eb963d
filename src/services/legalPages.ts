import { deployment } from '@/platform/deployment';

import { Constants } from './Constants';

const edition = Constants.isPro ? '-pro' : '';

/** The two texts that a user accepts before using the app. */
export const legalPages = {
  agreement: `${deployment.get('siteHost')}/agreement${edition}.html`,
  privacy: `${deployment.get('siteHost')}/privacy${edition}.html`,
};
