import {httpTransport} from './httpTransport';

const {default: PhoneRequest} = jest.requireActual('react-native/Libraries/Network/XMLHttpRequest');

/** Phones tell of a line that went silent by another event than of one that was cut. */
test.each([
  ['went silent', true],
  ['was cut', false],
])('an upload whose line %s fails', async (_, isTimeout) => {
  class Broken extends PhoneRequest {
    send() {
      this.__didCompleteResponse(this._requestId, 'no answer', isTimeout);
    }
  }
  const usual = globalThis.XMLHttpRequest;
  globalThis.XMLHttpRequest = Broken as unknown as typeof XMLHttpRequest;
  try {
    const end = httpTransport
      .upload('https://files.invalid', {field: 'file', data: new Blob(['text']), name: 'a.txt'})
      .then(
        () => 'sent',
        ({message}) => message,
      );
    const silence = new Promise(resolve => setTimeout(() => resolve('no end'), 100));
    expect(await Promise.race([end, silence])).toBe('network error');
  } finally {
    globalThis.XMLHttpRequest = usual;
  }
});

test('a call that was given up is no refusal', async () => {
  const usual = globalThis.fetch;
  globalThis.fetch = () => Promise.reject(Object.assign(new Error('aborted'), {name: 'AbortError', code: 20}));
  const error = await httpTransport.request('https://calls.invalid').catch(failure => failure);
  globalThis.fetch = usual;
  expect([error.message, error.code]).toEqual(['aborted', undefined]);
});
