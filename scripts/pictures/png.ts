import {crc32, deflateSync} from 'node:zlib';

/** Writes a PNG that is as small as it gets without visible loss: with a palette where 256 colours do. */
export function encodePng(pixels: Buffer, width: number, height: number): Buffer {
  const indexed = withPalette(pixels);
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width, 0);
  header.writeUInt32BE(height, 4);
  header[8] = 8;
  header[9] = indexed ? 3 : 6;
  const body = indexed
    ? [
        chunk('PLTE', Buffer.from(indexed.colours.flatMap(colour => colour.slice(0, 3)))),
        chunk('tRNS', Buffer.from(indexed.colours.map(colour => colour[3]))),
        chunk('IDAT', smallest([packed(indexed.indices, width, 1, [0])])),
      ]
    : [chunk('IDAT', smallest([packed(pixels, width, 4, [1, 2, 4]), packed(pixels, width, 4, [2])]))];
  return Buffer.concat([
    Buffer.from('89504e470d0a1a0a', 'hex'),
    chunk('IHDR', header),
    ...body,
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

function chunk(type: string, data: Buffer): Buffer {
  const named = Buffer.concat([Buffer.from(type, 'latin1'), data]);
  const size = Buffer.alloc(4);
  const check = Buffer.alloc(4);
  size.writeUInt32BE(data.length);
  check.writeUInt32BE(crc32(named));
  return Buffer.concat([size, named, check]);
}

const smallest = (candidates: Buffer[]) =>
  candidates.map(data => deflateSync(data, {level: 9})).sort((a, b) => a.length - b.length)[0];

/** Colours that differ by a step count as one; pictures with long gradients keep all of theirs. */
function withPalette(pixels: Buffer): {colours: number[][]; indices: Buffer} | undefined {
  const values = new Uint32Array(pixels.buffer, pixels.byteOffset, pixels.length / 4);
  for (const mask of [0xffffffff, 0xfefefefe, 0xfcfcfcfc]) {
    const places = new Map<number, number>();
    const colours: number[][] = [];
    const indices = Buffer.alloc(values.length);
    for (let n = 0; n < values.length && colours.length <= 256; n++) {
      const key = values[n] & mask;
      let place = places.get(key);
      if (place === undefined) {
        place = colours.push([...pixels.subarray(n * 4, n * 4 + 4)]) - 1;
        places.set(key, place);
      }
      indices[n] = place;
    }
    if (colours.length <= 256) return {colours, indices};
  }
  return undefined;
}

/** The rows, each behind the filter that leaves the smallest differences. */
function packed(data: Buffer, width: number, depth: number, filters: number[]): Buffer {
  const length = width * depth;
  const rows: Buffer[] = [];
  let above = Buffer.alloc(length);
  for (let start = 0; start < data.length; start += length) {
    const row = data.subarray(start, start + length) as Buffer<ArrayBuffer>;
    const tries = filters.map(filter => filtered(row, above, depth, filter));
    rows.push(
      tries.length === 1 ? tries[0] : tries.reduce((best, next) => (weight(next) < weight(best) ? next : best)),
    );
    above = row;
  }
  return Buffer.concat(rows);
}

function filtered(row: Buffer, above: Buffer, depth: number, filter: number): Buffer {
  const result = Buffer.alloc(row.length + 1);
  result[0] = filter;
  for (let n = 0; n < row.length; n++) {
    const left = n < depth ? 0 : row[n - depth];
    if (filter === 0) result[n + 1] = row[n];
    else if (filter === 1) result[n + 1] = row[n] - left;
    else if (filter === 2) result[n + 1] = row[n] - above[n];
    else result[n + 1] = row[n] - nearest(left, above[n], n < depth ? 0 : above[n - depth]);
  }
  return result;
}

function nearest(left: number, up: number, corner: number): number {
  const toLeft = Math.abs(up - corner);
  const toUp = Math.abs(left - corner);
  const toCorner = Math.abs(left + up - 2 * corner);
  if (toLeft <= toUp && toLeft <= toCorner) return left;
  return toUp <= toCorner ? up : corner;
}

const weight = (row: Buffer) => {
  let sum = 0;
  for (const value of row) sum += value < 128 ? value : 256 - value;
  return sum;
};
