import type { Registry } from './registry';

/** The screens of the home screen's tabs. Three of them are also screens of their own: see `Screens`. */
export const TabScreens: Registry = {
  DiscoverIndex: () => import('@/home/HomeTab'),
  Explore: () => import('@/content/templates/TemplateList'),
  /** Holds the place of the create button, whose press never brings it to the front. */
  IndexCreateWorks: async () => ({ default: () => null }),
  Messages: () => import('@/messages/MessagesIndex'),
  ProHome: () => import('@/home/ProHomeTab'),
  UserHome: () => import('@/users/home/UserHome'),
};
