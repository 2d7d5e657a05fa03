/** A drawing's own text. */
declare module '*.svg' {
  const drawing: string;
  export default drawing;
}
