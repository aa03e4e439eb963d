/** The phone's browser, and where somebody is in it. `leave` leads back to the app, by a link of the page or without one. */
import { Platform } from 'react-native';

export const browser = { address: '', leave: (_link?: string): void => undefined };

/** What was left open there. */
let left = '';

export const openAuthSessionAsync = (address: string, _wayBack: string, { createTask = true } = {}) =>
  new Promise((resolve) => {
    // Android brings an app's other task to the front as it was, in place of opening it anew.
    browser.address = (createTask && Platform.OS === 'android' && left) || address;
    browser.leave = (url) => {
      left = url ? '' : browser.address;
      browser.address = '';
      resolve(url ? { type: 'success', url } : { type: 'dismiss' });
    };
  });
