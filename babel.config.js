module.exports = api => {
  const isJest = api.caller(caller => caller?.bundler === 'jest' || caller?.name === 'babel-jest');
  const isWeb = api.caller(caller => caller?.platform === 'web');
  return {
    presets: [
      [
        'babel-preset-expo',
        {
          'react-compiler': false,
          reanimated: false,
          worklets: false,
          // tests run the same code as phones do; by itself Jest gets that of much older engines, which is slow
          ...(isJest && {unstable_transformProfile: 'hermes-stable'}),
        },
      ],
    ],
    plugins: [
      // Jest runs without VM modules: import() becomes a promise around require there.
      isJest ? '@babel/plugin-transform-dynamic-import' : './scripts/babel/pictures.js',
      // browsers enlarge the whole page
      isWeb ? './scripts/babel/pictureSizes.js' : './scripts/babel/textSize.js',
    ],
  };
};
