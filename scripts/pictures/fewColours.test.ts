import {fewColours} from './fewColours';

it('keeps the steps of a gradient and gives up the shades along its edge', () => {
  const row = 50;
  const gradient = Array.from({length: 200}, (_, step) => Array(row).fill([step, 100, 255, 255])).flat();
  const edge = Array.from({length: 200}, (_, step) => [step, 101, 255, 255]);
  const pixels = Buffer.from([...gradient, ...edge].flat());

  const {colours, places} = fewColours(pixels);

  expect(colours).toHaveLength(256);
  const shown = [...places].map(place => colours[place]);
  expect(shown.slice(0, gradient.length)).toEqual(gradient);
  // a shade that went has become its neighbour
  for (const [n, [red, green]] of shown.slice(gradient.length).entries()) {
    expect(Math.abs(red - n) + Math.abs(green - 101)).toBeLessThanOrEqual(1);
  }
});
