const TEXTS = new Set(['Text', 'TextInput']);

/**
 * Tells every text how large it may get, as `app/platform/textSize.ts` says. Here and not in a component around the
 * platform's own, which a file could forget and each text would have to pay for.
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
        // packages draw no text that we show, and don't know our paths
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
          // first, so that a text may say otherwise
          text.attributes.unshift(limit());
          limitLines(text);
        }
        program.unshiftContainer('body', rules());
        program.scope.crawl();
      },
    },
  };
};
