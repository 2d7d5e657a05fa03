const MOST_COLOURS = 256;

interface Colour {
  parts: number[];
  order: number;
  /** How many pixels have this colour, or one that it replaces. */
  weight: number;
  /** The colour that replaces this one. */
  by?: Colour;
}

type Neighbour = {other: Colour; loss: number};

/**
 * Reduces a picture to at most 256 colours. Rare colours with a similar neighbour are replaced first, so that large
 * gradients stay smooth. `places` has the index in `colours` for each pixel.
 */
export function reduceColours(pixels: Buffer): {colours: number[][]; places: Buffer} {
  const values = new Uint32Array(pixels.buffer, pixels.byteOffset, pixels.length / 4);
  const found = new Map<number, Colour>();
  const colourAt = values.map((value, n) => {
    const colour = found.get(value) ?? {parts: [...pixels.subarray(n * 4, n * 4 + 4)], weight: 0, order: found.size};
    if (!colour.weight++) found.set(value, colour);
    return colour.order;
  });
  const all = [...found.values()];
  const kept = thinOut(all);
  const places = all.map(colour => kept.indexOf(standIn(colour)));
  return {colours: kept.map(({parts}) => parts), places: Buffer.from(colourAt.map(order => places[order]))};
}

const standIn = (colour: Colour): Colour => (colour.by ? standIn(colour.by) : colour);

function thinOut(colours: Colour[]): Colour[] {
  if (colours.length <= MOST_COLOURS) return colours;
  const left = new Set(colours);
  const neighbours = new Map(colours.map(colour => [colour, neighbourOf(colour, left)]));
  while (left.size > MOST_COLOURS) {
    const [gone, {other}] = [...neighbours].reduce((least, next) => (next[1].loss < least[1].loss ? next : least));
    gone.by = other;
    other.weight += gone.weight;
    left.delete(gone);
    neighbours.delete(gone);
    for (const [colour, neighbour] of neighbours) {
      if (neighbour.other === gone || colour === other) neighbours.set(colour, neighbourOf(colour, left));
    }
  }
  return [...left];
}

function neighbourOf(colour: Colour, among: Set<Colour>): Neighbour {
  let best: Neighbour = {other: colour, loss: Number.POSITIVE_INFINITY};
  for (const other of among) {
    const loss = colour.weight * distance(colour.parts, other.parts);
    if (other !== colour && loss < best.loss) best = {other, loss};
  }
  return best;
}

/** How different two colours are. The more transparent both are, the less red, green and blue count. */
function distance([red, green, blue, alpha]: number[], other: number[]): number {
  const seen = (Math.max(alpha, other[3]) / 255) ** 2;
  return (
    ((red - other[0]) ** 2 + (green - other[1]) ** 2 + (blue - other[2]) ** 2) * seen + 3 * (alpha - other[3]) ** 2
  );
}
