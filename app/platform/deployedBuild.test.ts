import {deployedBuild} from './deployedBuild.web';

const NAME = `index-${'0a'.repeat(16)}.js`;

test.each<[string, () => Promise<string>, boolean]>([
  ['another build', async () => `<script src="/${NAME}"></script>`, true],
  ['a login page', async () => '<script src="/login.js"></script>', false],
  ['a response that breaks off', () => Promise.reject(new TypeError('network error')), false],
])('only a page with an unknown script of the app counts as another build: %s', async (_what, text, isAnother) => {
  Object.assign(globalThis, {document: {scripts: []}, location: {href: '/'}, fetch: async () => ({text})});
  expect(await deployedBuild.isNewer()).toBe(isAnother);
});
