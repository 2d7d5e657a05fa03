const {readFileSync} = require('node:fs');
const {join} = require('node:path');

const TABLE = '@/app/img';
const source = readFileSync(join(__dirname, '../../app/img/index.ts'), 'utf8');
const files = new Map(
  [...source.matchAll(/export const (\w+) = picture\(require\('\.\/(.+?)'\)\)/g)].map(([, ...pair]) => pair),
);

/**
 * Replaces pictures imported from `@/app/img` by `require`s of their files, so that a page loads only its own pictures.
 * Code that looks up pictures by name at run time still loads the table of all pictures.
 */
module.exports = ({types: t}) => {
  const isMember = ({parent, key}) => t.isMemberExpression(parent, {computed: false}) && key === 'object';

  return {
    visitor: {
      Program(program) {
        for (const path of program.get('body')) {
          if (!path.isImportDeclaration() || path.node.source.value !== TABLE || path.node.importKind === 'type')
            continue;
          const wanted = new Map();
          const constant = name => {
            if (!wanted.has(name)) wanted.set(name, program.scope.generateUidIdentifier(name));
            return t.cloneNode(wanted.get(name));
          };
          for (const specifier of path.get('specifiers')) {
            const {referencePaths} = program.scope.getBinding(specifier.node.local.name);
            if (specifier.isImportNamespaceSpecifier()) {
              if (!referencePaths.every(use => isMember(use) && files.has(use.parent.property.name))) continue;
              for (const use of referencePaths) use.parentPath.replaceWith(constant(use.parent.property.name));
            } else {
              if (!files.has(specifier.node.imported.name)) continue;
              for (const use of referencePaths) use.replaceWith(constant(specifier.node.imported.name));
            }
            specifier.remove();
          }
          if (!wanted.size) continue;
          const picture = program.scope.generateUidIdentifier('picture');
          path.insertBefore(
            t.importDeclaration(
              [t.importSpecifier(picture, t.identifier('picture'))],
              t.stringLiteral(`${TABLE}/picture`),
            ),
          );
          const load = name =>
            t.callExpression(t.identifier('require'), [t.stringLiteral(`${TABLE}/${files.get(name)}`)]);
          path.insertAfter(
            [...wanted].map(([name, id]) =>
              t.variableDeclaration('const', [
                t.variableDeclarator(id, t.callExpression(t.cloneNode(picture), [load(name)])),
              ]),
            ),
          );
          if (!path.node.specifiers.length) path.remove();
        }
        program.scope.crawl();
      },
    },
  };
};
