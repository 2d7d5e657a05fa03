const PICTURE = /react-native-web\/dist\/exports\/Image\/index\.js$/;

/**
 * In the browser every picture has its place measured whenever it changes, though only some use the answer. Here and
 * not in a component around the platform's own, which each picture would have to pay for.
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
