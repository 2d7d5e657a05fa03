import {join} from 'node:path';
import type {Type, TypeReference} from 'typescript';
import type {Shape} from './shapes';

export type Shapes = {[name: string]: Shape};

export const PROJECT_ROOT = join(__dirname, '../..');

/**
 * Returns the members of an exported type as shapes, so that values can be checked against them at run time. `others`
 * are files whose imports add members to the type (`declare module`).
 */
export function readTypes(file: string, typeName: string, others: string[] = []): Shapes {
  // loaded here, not imported: `typescript` is large, and rarely needed because `validateRequest` caches the result
  const ts = require('typescript') as typeof import('typescript');
  const program = ts.createProgram([file, ...others], {
    strict: true,
    lib: ['lib.es2022.d.ts'],
    types: [],
    moduleResolution: ts.ModuleResolutionKind.Bundler,
    module: ts.ModuleKind.ESNext,
    paths: {'@/*': [join(PROJECT_ROOT, '*')]},
  });
  const checker = program.getTypeChecker();
  const is = (type: Type, flags: number) => (type.flags & flags) !== 0;

  function shapeOf(type: Type): Shape {
    if (is(type, ts.TypeFlags.Any | ts.TypeFlags.Unknown)) return 'any';
    if (is(type, ts.TypeFlags.NonPrimitive)) return 'object';
    if (is(type, ts.TypeFlags.String | ts.TypeFlags.TemplateLiteral)) return 'text';
    if (is(type, ts.TypeFlags.Number)) return 'number';
    if (is(type, ts.TypeFlags.Null)) return {is: [null]};
    if (is(type, ts.TypeFlags.BooleanLiteral)) return {is: [checker.typeToString(type) === 'true']};
    if (type.symbol?.name === 'Date') return 'time';
    if (type.isLiteral()) return {is: [type.value]};
    if (type.isUnion()) return unionOf(type.types.filter(one => !is(one, ts.TypeFlags.Undefined)));
    if (checker.isArrayType(type)) return {list: shapeOf(checker.getTypeArguments(type as TypeReference)[0])};
    if (checker.isTupleType(type)) return {tuple: checker.getTypeArguments(type as TypeReference).map(shapeOf)};
    return fieldsOf(type);
  }

  /** A union with `Date` becomes "time", which also accepts an ISO text and milliseconds. */
  function unionOf(types: Type[]): Shape {
    const shapes = types.map(shapeOf);
    if (shapes.includes('time')) return 'time';
    const values = shapes.flatMap(one => (typeof one === 'object' && 'is' in one ? one.is : []));
    const others = shapes.filter(one => typeof one === 'string' || !('is' in one));
    const all: Shape[] = values.length ? [{is: values}, ...others] : others;
    return all.length === 1 ? all[0] : {oneOf: all};
  }

  const enclosingTypes = new Set<Type>();

  function fieldsOf(type: Type): Shape {
    // a type that contains itself would cause an endless recursion
    if (enclosingTypes.has(type)) return 'any';
    enclosingTypes.add(type);
    const members = type.getProperties();
    const [index] = checker.getIndexInfosOfType(type);
    const shape: Shape = {
      fields: Object.fromEntries(members.map(member => [member.name, shapeOf(checker.getTypeOfSymbol(member))])),
      optional: members.filter(member => member.flags & ts.SymbolFlags.Optional).map(({name}) => name),
      ...(index && {others: shapeOf(index.type)}),
    };
    enclosingTypes.delete(type);
    return shape;
  }

  const source = program.getSourceFile(file);
  const module = source && checker.getSymbolAtLocation(source);
  const found = module && checker.getExportsOfModule(module).find(({name}) => name === typeName);
  if (!found) throw new Error(`${file} exports no ${typeName}`);
  const members = checker.getDeclaredTypeOfSymbol(found).getProperties();
  return Object.fromEntries(members.map(member => [member.name, shapeOf(checker.getTypeOfSymbol(member))]));
}
