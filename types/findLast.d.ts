// ES2022, the `lib` in tsconfig.json, lacks these two methods, but the oldest supported browsers have them: Safari 15.4
// and Chrome 97.
interface Searched<T> {
  findLast(is: (value: T, index: number) => unknown): T | undefined;
  findLastIndex(is: (value: T, index: number) => unknown): number;
}
interface Array<T> extends Searched<T> {}
interface ReadonlyArray<T> extends Searched<T> {}
