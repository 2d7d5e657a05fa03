import {servedPage} from './servedPage.web';

const NAME = `index-${'0a'.repeat(16)}.js`;

test.each<[string, () => Promise<string>, boolean]>([
  ['another build', async () => `<script src="/${NAME}"></script>`, true],
  ['a page to log in', async () => '<script src="/login.js"></script>', false],
  ['half an answer', () => Promise.reject(new TypeError('network error')), false],
])('%s where the page was', async (_what, text, isAnother) => {
  Object.assign(globalThis, {document: {scripts: []}, location: {href: '/'}, fetch: async () => ({text})});
  expect(await servedPage.isAnother()).toBe(isAnother);
});
