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
          // compile tests for the phones' engine: by default, Jest's code is compiled for much older engines, which is
          // slow
          ...(isJest && {unstable_transformProfile: 'hermes-stable'}),
        },
      ],
    ],
    plugins: [
      // Jest runs without VM modules, so `import()` becomes a promise around `require`
      isJest ? '@babel/plugin-transform-dynamic-import' : './scripts/babel/pictures.js',
      // browsers enlarge the whole page instead of its texts, so they don't need `textSize.js`
      isWeb ? './scripts/babel/pictureSizes.js' : './scripts/babel/textSize.js',
    ],
  };
};
