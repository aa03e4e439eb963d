/**
 * Simulates the phone's web browser. `address` is the open page. `leave` returns to the app, either through a link of
 * the page or by closing the browser.
 */
import { Platform } from 'react-native';

export const browser = { address: '', leave: (_link?: string): void => undefined };

/** The page that was open when the user left the browser without a link. */
let left = '';

export const openAuthSessionAsync = (address: string, _wayBack: string, { createTask = true } = {}) =>
  new Promise((resolve) => {
    // Android brings an existing task of the app to the front with its old page, instead of opening the new address.
    browser.address = (createTask && Platform.OS === 'android' && left) || address;
    browser.leave = (url) => {
      left = url ? '' : browser.address;
      browser.address = '';
      resolve(url ? { type: 'success', url } : { type: 'dismiss' });
    };
  });
