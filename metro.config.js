const {getDefaultConfig} = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// Metro's cache keeps the settings that were built in; another value must not find the old files.
config.cacheVersion = JSON.stringify(
  Object.entries(process.env)
    .filter(([name]) => name.startsWith('EXPO_PUBLIC_'))
    .sort(),
);
config.resolver.blockList = [/\/(dist|backend|e2e|scripts|\.local|android|ios)\/(?!.*node_modules).*/].map(
  pattern => new RegExp(`^${__dirname.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')}${pattern.source}`),
);

module.exports = config;
