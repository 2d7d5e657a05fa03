// `lib` in tsconfig.json is the year of the oldest supported browsers, Safari 15.4 and Chrome 97, which already have
// these two methods.
interface Searched<T> {
  findLast(is: (value: T, index: number) => unknown): T | undefined;
  findLastIndex(is: (value: T, index: number) => unknown): number;
}
interface Array<T> extends Searched<T> {}
interface ReadonlyArray<T> extends Searched<T> {}
