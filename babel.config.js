module.exports = api => {
  const isJest = api.caller(caller => caller?.bundler === 'jest' || caller?.name === 'babel-jest');
  return {
    presets: [['babel-preset-expo', {'react-compiler': false, reanimated: false, worklets: false}]],
    // Jest runs without VM modules: import() becomes a promise around require there.
    plugins: [isJest ? '@babel/plugin-transform-dynamic-import' : './scripts/babel/pictures.js'],
  };
};
