const TEXTS = new Set(['Text', 'TextInput']);

/**
 * Limits how much the system's text size enlarges every `Text` and `TextInput`, by the rules in
 * `app/platform/textSize.ts`. A component of our own around them would make every text slower, and a file could forget
 * to use it.
 */
module.exports = ({types: t}) => {
  const imported = name => t.identifier(`_${name}`);
  const rules = () =>
    t.importDeclaration(
      ['LARGEST_TEXT', 'limitLines'].map(name => t.importSpecifier(imported(name), t.identifier(name))),
      t.stringLiteral('@/app/platform/textSize'),
    );
  const limit = () =>
    t.jsxAttribute(t.jsxIdentifier('maxFontSizeMultiplier'), t.jsxExpressionContainer(imported('LARGEST_TEXT')));

  function limitLines({attributes}) {
    const {value} = attributes.find(({name}) => name?.name === 'style') ?? {};
    if (value) value.expression = t.callExpression(imported('limitLines'), [value.expression]);
  }

  return {
    visitor: {
      Program(program, {filename = ''}) {
        // skip libraries: they render none of the app's texts, and can't resolve its import paths
        if (filename.includes('node_modules')) return;
        const texts = program
          .get('body')
          .filter(path => path.isImportDeclaration() && path.node.source.value === 'react-native')
          .flatMap(path => path.node.specifiers)
          .filter(node => t.isImportSpecifier(node) && TEXTS.has(node.imported.name))
          .flatMap(({local}) => program.scope.getBinding(local.name).referencePaths)
          .map(({parent}) => parent)
          .filter(parent => t.isJSXOpeningElement(parent));
        if (!texts.length) return;
        for (const text of texts) {
          // first, so that the text's own attributes override it
          text.attributes.unshift(limit());
          limitLines(text);
        }
        program.unshiftContainer('body', rules());
        program.scope.crawl();
      },
    },
  };
};
