import {transformFileSync} from '@babel/core';

test('react-native-web measures only pictures whose size is used', () => {
  const file = require.resolve('react-native-web/dist/exports/Image');
  const plugins = [require.resolve('./pictureSizes')];
  const {code} = transformFileSync(file, {configFile: false, babelrc: false, plugins})!;
  expect(code).toMatch(/onLayout: onLayout \|\| resizeMode === .* \? handleLayout : undefined/);
});
