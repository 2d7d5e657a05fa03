const PICTURE = /react-native-web\/dist\/exports\/Image\/index\.js$/;

/**
 * react-native-web measures every `Image` whenever its layout changes, though only some use the result. This plugin
 * stops the others from measuring. A component of our own around `Image` would make every picture slower.
 */
module.exports = ({template}) => {
  const ifUsed = template.expression(
    "onLayout || resizeMode === 'center' || resizeMode === 'repeat' ? handleLayout : undefined",
  );
  return {
    visitor: {
      ObjectProperty({node}, {filename}) {
        if (!PICTURE.test(filename?.replaceAll('\\', '/'))) return;
        if (node.key.name === 'onLayout' && node.value.name === 'handleLayout') node.value = ifUsed();
      },
    },
  };
};
