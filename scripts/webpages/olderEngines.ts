// Adds methods that our pages and their libraries call, but web views before Chrome 92 and Safari 15.4 lack
type Add = (type: {prototype: object}, name: string, value: (...given: any[]) => unknown) => void;

// not enumerable, like the browser's own methods
const add: Add = ({prototype}, name, value) =>
  name in prototype || Object.defineProperty(prototype, name, {value, writable: true, configurable: true});

function at(this: ArrayLike<unknown>, index = 0) {
  const place = Math.trunc(index) || 0;
  return this[place < 0 ? this.length + place : place];
}
add(Array, 'at', at);
add(String, 'at', at);

add(String, 'replaceAll', function (this: string, wanted: string | RegExp, given: any) {
  const isText = typeof wanted === 'string';
  return this.replace(isText ? new RegExp(wanted.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&'), 'g') : wanted, given);
});
