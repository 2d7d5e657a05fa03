import {transformFileSync} from '@babel/core';

test('a picture of the browser is measured only for who uses it', () => {
  const file = require.resolve('react-native-web/dist/exports/Image');
  const plugins = [require.resolve('./pictureSizes')];
  const {code} = transformFileSync(file, {configFile: false, babelrc: false, plugins})!;
  expect(code).toMatch(/onLayout: onLayout \|\| resizeMode === .* \? handleLayout : undefined/);
});
