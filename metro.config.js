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

/** What libraries bring into the browser though nobody uses it. */
const spared = [
  // imports every view there is, for one thing
  {
    from: /@react-navigation\/stack\/.*\/Card\.js$/,
    name: /^\.\.\/InteractionManager$/,
    instead: {type: 'sourceFile', filePath: join(__dirname, 'app/platform/interactions.ts')},
  },
  // `Animated.FlatList` and `Animated.SectionList`
  {
    from: /react-native-web\/.*\/Animated\.js$/,
    name: /^\.\/components\/Animated(Flat|Section)List$/,
    instead: {type: 'empty'},
  },
  // every page has a bar of its own, and so have the tabs
  {
    from: /@react-navigation\/elements\/.*\/index\.js$/,
    name: /^\.\/(Header\/Header|Badge|Button)\.js$/,
    instead: {type: 'empty'},
  },
  // recordings of the screen, and a form: crash reports go without
  {
    from: /@sentry\/browser\/.*\/index\.js$/,
    name: /^(\.\/feedback(Async|Sync)\.js|@sentry-internal\/(feedback|replay|replay-canvas))$/,
    instead: {type: 'empty'},
  },
];
config.resolver.resolveRequest = (context, name, platform) => {
  const rule =
    platform === 'web' && spared.find(({from, name: spare}) => from.test(context.originModulePath) && spare.test(name));
  return rule ? rule.instead : context.resolveRequest(context, name, platform);
};

module.exports = config;
