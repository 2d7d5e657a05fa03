import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {shareablePageScript} from './pageScript';

jest.mock('@/app/platform/os', () => ({osName: 'android', isBrowser: false}));

test('messages that a page posts to its own window also reach the app, and the page sends its description', () => {
  const told: string[] = [];
  const posted: unknown[][] = [];
  const metas: Record<string, {content: string}> = {viewport: {content: ''}, description: {content: '春天'}};
  const page = {
    ReactNativeWebView: {postMessage: (text: string) => told.push(text)},
    postMessage: (...message: unknown[]) => void posted.push(message),
  };
  const document = {querySelector: (tag: string) => metas[/name="(\w+)"/.exec(tag)?.[1] ?? '']};
  const run = () => new Function('window', 'document', shareablePageScript)(page, document);
  run();
  run();
  const about = JSON.stringify({type: 'share_text', text: '春天'});
  expect(told.splice(0)).toEqual([about, about]);
  expect(metas.viewport.content).toBe(`width=${PAGE_WIDTH}, user-scalable=0`);

  page.postMessage('hello', '*');
  page.postMessage({not: 'a text'}, '*');
  expect(told).toEqual(['hello']);
  expect(posted).toEqual([
    ['hello', '*'],
    [{not: 'a text'}, '*'],
  ]);
  expect(String(page.postMessage)).toMatch(/^function postMessage\(\) \{\s*\[native code\]/);
});
