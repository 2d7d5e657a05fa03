/** An imported SVG file is its source text. */
declare module '*.svg' {
  const drawing: string;
  export default drawing;
}
