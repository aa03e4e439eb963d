export { closeBrowser as default } from './browserEnvironment';
