import {reduceColours} from './reduceColours';

it('a picture with too many colours keeps those of large areas, and replaces rare ones by similar ones', () => {
  const row = 50;
  const gradient = Array.from({length: 200}, (_, step) => Array(row).fill([step, 100, 255, 255])).flat();
  const edge = Array.from({length: 200}, (_, step) => [step, 101, 255, 255]);
  const pixels = Buffer.from([...gradient, ...edge].flat());

  const {colours, places} = reduceColours(pixels);

  expect(colours).toHaveLength(256);
  const shown = [...places].map(place => colours[place]);
  expect(shown.slice(0, gradient.length)).toEqual(gradient);
  // a removed shade is replaced by a neighbour that is at most one step away
  for (const [n, [red, green]] of shown.slice(gradient.length).entries()) {
    expect(Math.abs(red - n) + Math.abs(green - 101)).toBeLessThanOrEqual(1);
  }
});
