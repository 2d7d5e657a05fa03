import {readableUrl, storeFile} from './mediaFiles.web';

const mockFiles = new Map<string, unknown>();
jest.mock('./browserStorage', () => ({
  browserStorage: async () => ({
    files: {
      async set(address: string, value: unknown) {
        if (value instanceof Blob) throw new Error('BlobURLs are not yet supported');
        mockFiles.set(address, value);
      },
      get: async (address: string) => mockFiles.get(address),
    },
  }),
}));

async function read(address: string) {
  const open = jest.spyOn(URL, 'createObjectURL').mockReturnValue('blob:');
  await readableUrl(address);
  const [file] = open.mock.lastCall as [Blob];
  return [file.type, await file.text()];
}

test('files are stored without blobs, and blobs that earlier versions stored still open', async () => {
  const picture = new Blob(['picture'], {type: 'image/png'});
  jest.spyOn(globalThis, 'fetch').mockResolvedValue({blob: async () => picture} as Response);
  expect(await read(await storeFile('blob:', '/wexa/images/', 'new.png'))).toEqual(['image/png', 'picture']);

  mockFiles.set('/wexa/images/old.png', picture);
  expect(await read('/wexa/images/old.png')).toEqual(['image/png', 'picture']);
});
