import type {UploadForm} from './backend';

const HEAD_END = '\r\n\r\n';

/** Reads the fields of a multipart form; a file becomes `{name, data}`. */
export function readForm(body: Buffer, contentType: string): UploadForm {
  const boundary = `--${/boundary="?([^";]+)/.exec(contentType)?.[1]}`;
  const form: UploadForm = {};
  let start = body.indexOf(boundary);
  while (start >= 0) {
    const end = body.indexOf(`\r\n${boundary}`, start);
    const headEnd = body.indexOf(HEAD_END, start);
    if (end < 0 || headEnd < 0 || headEnd > end) break;
    const head = body.toString('utf8', start, headEnd);
    const data = body.subarray(headEnd + HEAD_END.length, end);
    const name = /[; ]name="([^"]*)"/.exec(head)?.[1] ?? '';
    const fileName = /filename="([^"]*)"/.exec(head)?.[1];
    form[name] = fileName === undefined ? data.toString() : {name: fileName, data};
    start = end + 2;
  }
  return form;
}
