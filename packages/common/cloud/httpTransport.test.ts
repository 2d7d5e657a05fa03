import {settle} from '@/backend/testBackend.fixture';
import {httpTransport} from './httpTransport';

const {default: PhoneRequest} = jest.requireActual('react-native/Libraries/Network/XMLHttpRequest');

/** For a stalled connection, React Native fires `timeout` on iOS and nothing on Android; for a broken one, `error`. */
test.each([
  ['stalls', true],
  ['stalls without an event', undefined],
  ['breaks', false],
])('an upload whose connection %s fails', async (_, isTimeout) => {
  const isSilent = isTimeout === undefined;
  class Broken extends PhoneRequest {
    send() {
      if (!isSilent) this.__didCompleteResponse(this._requestId, 'no answer', isTimeout);
    }
  }
  const usual = globalThis.XMLHttpRequest;
  globalThis.XMLHttpRequest = Broken as unknown as typeof XMLHttpRequest;
  jest.useFakeTimers();
  try {
    const end = httpTransport
      .upload('https://files.invalid', {field: 'file', data: new Blob(['text']), name: 'a.txt'})
      .then(
        () => 'sent',
        ({message}) => message,
      );
    if (isSilent) jest.advanceTimersByTime(200_000);
    jest.useRealTimers();
    expect(await Promise.race([end, settle().then(() => 'no end')])).toBe('network error');
  } finally {
    globalThis.XMLHttpRequest = usual;
  }
});

test('an aborted request has no error code, so that it does not count as refused', async () => {
  const usual = globalThis.fetch;
  globalThis.fetch = () => Promise.reject(Object.assign(new Error('aborted'), {name: 'AbortError', code: 20}));
  const error = await httpTransport.request('https://calls.invalid').catch(failure => failure);
  globalThis.fetch = usual;
  expect([error.message, error.code]).toEqual(['aborted', undefined]);
});

const JSON_TYPE = 'application/json; charset=utf-8';

test.each([
  ['a truncated response', 200, JSON_TYPE, '{"result":{"rows":[{"id":"a', 'network error'],
  ['a response without its body', 200, JSON_TYPE, '', 'network error'],
  ['a truncated error response', 502, JSON_TYPE, '{"code":', '{"code":'],
  ['the HTML page of a proxy', 200, 'text/html', '<html>', 'network error'],
  ['an empty response with status 204', 204, '', '', ''],
])('%s gives the right data or a network error', async (_, status, type, body, expected) => {
  const usual = globalThis.fetch;
  globalThis.fetch = async () =>
    ({status, ok: status < 300, headers: new Headers({'Content-Type': type}), text: async () => body}) as Response;
  try {
    const answer = httpTransport.request('https://backend.invalid').then(
      ({data}) => data,
      ({message}) => message,
    );
    expect(await answer).toBe(expected);
  } finally {
    globalThis.fetch = usual;
  }
});

test.each([
  ['', 200],
  ['{"key":', 'network error'],
])('an upload with the response "%s" ends with: %s', async (body, expected) => {
  class Answered extends PhoneRequest {
    send() {
      this.__didReceiveResponse(this._requestId, 200, {'Content-Type': JSON_TYPE}, 'https://files.invalid');
      this.__didReceiveData(this._requestId, body);
      this.__didCompleteResponse(this._requestId, null, false);
    }
  }
  const usual = globalThis.XMLHttpRequest;
  globalThis.XMLHttpRequest = Answered as unknown as typeof XMLHttpRequest;
  try {
    const file = {field: 'file', data: new Blob(['text']), name: 'a.txt'};
    const answer = httpTransport.upload('https://files.invalid', file).then(
      ({status}) => status,
      ({message}) => message,
    );
    expect(await answer).toBe(expected);
  } finally {
    globalThis.XMLHttpRequest = usual;
  }
});
