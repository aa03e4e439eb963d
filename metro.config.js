const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
// The font subsetter of the browser's captures.
config.resolver.assetExts.push('wasm');

module.exports = config;
