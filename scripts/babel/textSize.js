/** Large system fonts enlarge texts so far; what holds a text has room to grow with it. */
const LARGEST = 1.3;

const TEXTS = new Set(['Text', 'TextInput']);

/**
 * Tells every text how large it may get. Here and not in a component around the platform's own, so that no file can
 * forget it and a text costs no more than before.
 */
module.exports = ({types: t}) => {
  const limit = () =>
    t.jsxAttribute(t.jsxIdentifier('maxFontSizeMultiplier'), t.jsxExpressionContainer(t.numericLiteral(LARGEST)));

  return {
    visitor: {
      Program(program) {
        for (const path of program.get('body')) {
          if (!path.isImportDeclaration() || path.node.source.value !== 'react-native') continue;
          for (const {node} of path.get('specifiers')) {
            if (!t.isImportSpecifier(node) || !TEXTS.has(node.imported.name)) continue;
            for (const {parent} of program.scope.getBinding(node.local.name).referencePaths) {
              // first, so that a text may say otherwise
              if (t.isJSXOpeningElement(parent)) parent.attributes.unshift(limit());
            }
          }
        }
      },
    },
  };
};
