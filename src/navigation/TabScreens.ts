import type { Registry } from './registry';

/** The screens in the tabs of the home screen. Three of them can also be opened as separate screens: see `Screens`. */
export const TabScreens: Registry = {
  DiscoverIndex: () => import('@/home/HomeTab'),
  Explore: () => import('@/content/templates/TemplateList'),
  /** A placeholder for the create button, which opens a menu and never a tab. */
  IndexCreateWorks: async () => ({ default: () => null }),
  Messages: () => import('@/messages/MessagesIndex'),
  ProHome: () => import('@/home/ProHomeTab'),
  UserHome: () => import('@/users/home/UserHome'),
};
