// `lib` in tsconfig.json is the year of the oldest browsers that we serve: Safari 15.4, Chrome 97. These two they know already.
interface Searched<T> {
  findLast(is: (value: T, index: number) => unknown): T | undefined;
  findLastIndex(is: (value: T, index: number) => unknown): number;
}
interface Array<T> extends Searched<T> {}
interface ReadonlyArray<T> extends Searched<T> {}
