/** @jest-environment node */
import {createContext, runInContext} from 'node:vm';
import {splitShared} from './sharedCode';

/** Runs a module as the bundler's runtime does, with only these files loaded. */
function run(id: number, ...files: string[]) {
  const defined = new Map<number, [(...given: any[]) => void, any]>();
  const define = (factory: any, number: number, named: any) => defined.set(number, [factory, named]);
  for (const file of files) runInContext(file, createContext({__d: define}));
  const need = (number: number): unknown => {
    if (!defined.has(number)) throw new Error(`unknown module ${number}`);
    const [factory, named] = defined.get(number)!;
    const module = {exports: undefined};
    factory(need, module, named);
    return module.exports;
  };
  return need(id);
}

const SHARED = `
__d(function(r,m,d){m.exports="row of "+r(d[0])},1,[2]);
__d(function(r,m,d){m.exports=\`a "name"
__d(function(){},9,[]);\`},2,[]);
__d((r,m,d)=>{m.exports=r(d[0])+r(d[1])},3,{"0":2,"1":4,"paths":{"8":"/editor.js"}});
__d(function(r,m,d){m.exports=" in the editor"},4,[]);
__d(function(r,m,d){m.exports="late"},5,[]);`;
const PAGE = `
__d(function(r,m,d){m.exports=r(d[0]);m.more=()=>r(d[1])(d[2],d.paths)},6,{"0":1,"1":0,"2":5,"paths":{}});`;

test('the first page needs only the modules in `first`, and other pages also need those in `rest`', () => {
  const {first, rest, ids} = splitShared(SHARED, [PAGE]);
  const name = 'a "name"\n__d(function(){},9,[]);';
  expect(ids.sort()).toEqual([1, 2]);
  expect(run(6, PAGE, first)).toBe(`row of ${name}`);
  expect(() => run(3, first)).toThrow('unknown module 3');
  expect(run(3, first, rest)).toBe(`${name} in the editor`);
  expect(run(5, rest)).toBe('late');
});

test('a file that does more than define modules can’t be split', () => {
  expect(() => splitShared(`${SHARED}\n__r(1);`, [PAGE])).toThrow('__r is not defined');
});
