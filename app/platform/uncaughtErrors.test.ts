import {onUncaughtError} from './uncaughtErrors';

// stands in for Hermes, the JavaScript engine on phones, which tracks rejections like this package
const {enable} = jest.requireActual('promise/setimmediate/rejection-tracking');
const EnginePromise = jest.requireActual('promise/setimmediate/es6-extensions');

test('uncaught errors and unhandled rejections reach the listener', () => {
  jest.useFakeTimers();
  const listener = jest.fn();
  Object.assign(globalThis, {HermesInternal: {enablePromiseRejectionTracker: enable}});
  onUncaughtError(listener);
  const [thrown, refused] = [new Error('thrown'), new Error('refused')];
  (globalThis as any).ErrorUtils.reportFatalError(thrown);
  EnginePromise.reject(refused);
  EnginePromise.reject(new Error('expected')).catch(() => undefined);
  jest.runAllTimers();
  expect(listener.mock.calls).toEqual([
    [thrown, true],
    [refused, false],
  ]);
});
