const {readFileSync} = require('node:fs');
const {getDefaultConfig} = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// Metro's cache keeps the settings that were built in; another value must not find the old files.
config.cacheVersion = JSON.stringify([
  ...Object.entries(process.env)
    .filter(([name]) => name.startsWith('EXPO_PUBLIC_'))
    .sort(),
  // read by the plugin that takes pictures from their files
  readFileSync(require.resolve('./scripts/babel/pictures.js'), 'utf8'),
  readFileSync(require.resolve('./app/img/index.ts'), 'utf8').length,
]);
config.resolver.blockList = [/\/(dist|backend|e2e|scripts|\.local|android|ios)\/(?!.*node_modules).*/].map(
  pattern => new RegExp(`^${__dirname.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')}${pattern.source}`),
);

module.exports = config;
