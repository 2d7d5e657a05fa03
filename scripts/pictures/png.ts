import {crc32, deflateSync} from 'node:zlib';
import {reduceColours} from './reduceColours';

/** Encodes a PNG with a palette: one byte for each pixel keeps the file small. */
export function encodePng(pixels: Buffer, width: number, height: number): Buffer {
  const {colours, places} = reduceColours(pixels);
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width, 0);
  header.writeUInt32BE(height, 4);
  header[8] = 8;
  header[9] = 3;
  return Buffer.concat([
    Buffer.from('89504e470d0a1a0a', 'hex'),
    chunk('IHDR', header),
    chunk('PLTE', Buffer.from(colours.flatMap(colour => colour.slice(0, 3)))),
    chunk('tRNS', Buffer.from(colours.map(colour => colour[3]))),
    chunk('IDAT', deflateSync(rowsOf(places, width), {level: 9})),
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

/** Puts PNG's filter type 0 (none) in front of each row. */
function rowsOf(places: Buffer, width: number): Buffer {
  const rows: Buffer[] = [];
  for (let start = 0; start < places.length; start += width) {
    rows.push(Buffer.from([0]), places.subarray(start, start + width));
  }
  return Buffer.concat(rows);
}
