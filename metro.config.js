const {createHash} = require('node:crypto');
const {readdirSync, readFileSync} = require('node:fs');
const {join} = require('node:path');
const {getDefaultConfig} = require('expo/metro-config');
require('./scripts/lib/version');

const config = getDefaultConfig(__dirname);

/** A picture's address holds a mark of all its sizes, but Metro only sees when the smallest changes. */
function markOfPictures() {
  const folder = join(__dirname, 'app/img');
  const mark = createHash('sha256');
  for (const entry of readdirSync(folder, {withFileTypes: true})) {
    if (entry.isFile()) mark.update(readFileSync(join(folder, entry.name)));
  }
  return mark.digest('hex');
}

// Metro's cache keeps the settings that were built in; another value must not find the old files.
config.cacheVersion = JSON.stringify([
  ...Object.entries(process.env)
    .filter(([name]) => name.startsWith('EXPO_PUBLIC_'))
    .sort(),
  // what our own plugins do, and read
  readFileSync(require.resolve('./scripts/babel/textSize.js'), 'utf8'),
  readFileSync(require.resolve('./scripts/babel/pictures.js'), 'utf8'),
  readFileSync(require.resolve('./scripts/babel/pictureSizes.js'), 'utf8'),
  markOfPictures(),
]);
config.transformer.asyncRequireModulePath = require.resolve('./app/platform/lateCode.js');
config.resolver.blockList = [/\/(dist|backend|e2e|scripts|\.local|android|ios)\/(?!.*node_modules).*/].map(
  pattern => new RegExp(`^${__dirname.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')}${pattern.source}`),
);

module.exports = config;
