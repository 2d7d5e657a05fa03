module.exports = api => {
  const isJest = api.caller(caller => caller?.bundler === 'jest' || caller?.name === 'babel-jest');
  const isWeb = api.caller(caller => caller?.platform === 'web');
  return {
    presets: [['babel-preset-expo', {'react-compiler': false, reanimated: false, worklets: false}]],
    plugins: [
      // Jest runs without VM modules: import() becomes a promise around require there.
      isJest ? '@babel/plugin-transform-dynamic-import' : './scripts/babel/pictures.js',
      // browsers enlarge the whole page
      isWeb ? './scripts/babel/pictureSizes.js' : './scripts/babel/textSize.js',
    ],
  };
};
