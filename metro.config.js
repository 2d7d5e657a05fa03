const {createHash} = require('node:crypto');
const {readdirSync, readFileSync} = require('node:fs');
const {join} = require('node:path');
const {getDefaultConfig} = require('expo/metro-config');
require('./scripts/lib/version');

const config = getDefaultConfig(__dirname);

/**
 * Returns a hash of all pictures. If only the larger sizes of a picture change, Metro doesn't notice it, and would use
 * an outdated URL from its cache.
 */
function hashOfPictures() {
  const folder = join(__dirname, 'app/img');
  const hash = createHash('sha256');
  for (const entry of readdirSync(folder, {withFileTypes: true})) {
    if (entry.isFile()) hash.update(readFileSync(join(folder, entry.name)));
  }
  return hash.digest('hex');
}

// Metro caches compiled files, which contain the values of the settings. After a change, the old files must not be
// used.
config.cacheVersion = JSON.stringify([
  ...Object.entries(process.env)
    .filter(([name]) => name.startsWith('EXPO_PUBLIC_'))
    .sort(),
  // our Babel plugins, and the files that they read
  readFileSync(require.resolve('./scripts/babel/textSize.js'), 'utf8'),
  readFileSync(require.resolve('./scripts/babel/pictures.js'), 'utf8'),
  readFileSync(require.resolve('./scripts/babel/pictureSizes.js'), 'utf8'),
  hashOfPictures(),
]);
config.transformer.asyncRequireModulePath = require.resolve('./app/platform/lateCode.js');
config.resolver.blockList = [/\/(dist|backend|e2e|scripts|\.local|android|ios)\/(?!.*node_modules).*/].map(
  pattern => new RegExp(`^${__dirname.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')}${pattern.source}`),
);

/**
 * Modules of libraries that the browser build leaves out or replaces, because they contain code that the app doesn't
 * use.
 */
const replacedModules = [
  // this module imports all of `react-native`, and with it every component, only for `InteractionManager`
  {
    from: /@react-navigation\/stack\/.*\/Card\.js$/,
    name: /^\.\.\/InteractionManager$/,
    instead: {type: 'sourceFile', filePath: join(__dirname, 'app/platform/interactions.ts')},
  },
  // `Animated.FlatList` and `Animated.SectionList`, which the app doesn't use
  {
    from: /react-native-web\/.*\/Animated\.js$/,
    name: /^\.\/components\/Animated(Flat|Section)List$/,
    instead: {type: 'empty'},
  },
  // the library's headers, badges and buttons: pages and tabs have bars of their own
  {
    from: /@react-navigation\/elements\/.*\/index\.js$/,
    name: /^\.\/(Header\/Header|Badge|Button)\.js$/,
    instead: {type: 'empty'},
  },
  // screen recordings and a feedback form, which crash reports don't need
  {
    from: /@sentry\/browser\/.*\/index\.js$/,
    name: /^(\.\/feedback(Async|Sync)\.js|@sentry-internal\/(feedback|replay|replay-canvas))$/,
    instead: {type: 'empty'},
  },
];
config.resolver.resolveRequest = (context, name, platform) => {
  const rule =
    platform === 'web' &&
    replacedModules.find(({from, name: replaced}) => from.test(context.originModulePath) && replaced.test(name));
  return rule ? rule.instead : context.resolveRequest(context, name, platform);
};

module.exports = config;
