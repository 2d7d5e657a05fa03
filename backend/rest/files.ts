import {extname} from 'node:path';
import {contentTypeOf} from '../contentTypes';
import type {Database} from '../database';
import {fail} from '../errors';
import {newId} from '../ids';
import {ORIGIN_PLACEHOLDER} from './addresses';
import {type Call, NonJsonResponse, type Routes, type ServiceRoutes} from './routes';

declare module '../database' {
  interface Tables {
    _File: {
      name: string;
      key: string;
      url: string;
      mimeType: string;
      /** Allows the client to upload the file; missing once the upload is done. */
      token?: string;
    };
  }
}

export const fileRoutes = {
  'POST /fileTokens'({db, body}) {
    const {objectId, token, url, key, mimeType} = newFile(db, body.name, body.mime_type, newId());
    return {
      objectId,
      url,
      upload_url: `${ORIGIN_PLACEHOLDER}/upload`,
      provider: 'qiniu',
      key,
      token,
      bucket: 'local',
      mime_type: mimeType,
    };
  },

  'POST /fileCallback'({db, body}) {
    const file = db.first('_File', {token: body.token});
    if (file && body.result) db.update('_File', file.objectId, {token: undefined});
    else if (file) db.remove('_File', file.objectId);
    return {};
  },

  /** Registers a file that is stored elsewhere. */
  'POST /files'({db, body: {name = '', url, mime_type: mimeType = ''}}) {
    if (!url) fail(403);
    const {objectId} = db.create('_File', {name, url, mimeType, key: ''});
    return {objectId, name, url};
  },

  /** Error reports. Each becomes a new file, even with the same name. */
  'POST /files/:name'({db, params: {name}, body, files}) {
    const {objectId, url} = newFile(db, name, 'text/plain');
    files.put(objectId, Buffer.from(typeof body === 'string' ? body : JSON.stringify(body)));
    return {objectId, name, url};
  },
} satisfies ServiceRoutes;

/** Uploads and downloads of files. These URLs aren't part of the service's interface. */
export const storageRoutes: Routes = {
  'POST /upload'({db, body: {token, key, file}, files}) {
    const stored = db.first('_File', {token}) ?? fail(403);
    if (stored.key !== key || !file) fail(403);
    files.put(stored.objectId, file.data);
    return {key, name: stored.name};
  },

  'GET /files/:key': ({db, params, files}: Call) => {
    const file = db.first('_File', {key: params.key});
    return new NonJsonResponse(file?.mimeType ?? '', (file && files.get(file.objectId)) ?? fail(101));
  },
};

function newFile(db: Database, name = '', mimeType = contentTypeOf(name), token?: string) {
  const objectId = newId();
  const key = `${objectId}${/^\.\w{1,8}$/.exec(extname(name))?.[0] ?? ''}`;
  return db.create('_File', {objectId, name, key, mimeType, token, url: `${ORIGIN_PLACEHOLDER}/files/${key}`});
}
