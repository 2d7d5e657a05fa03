/** @jest-environment node */

import {AppState} from 'react-native';
import {setStore} from '@/app/services/currentStore';
import {keepText, saveText} from '@/app/services/textWorker';
import {disturb} from '@/packages/content/actions/cutLine.fixture';
import {startContent} from '@/packages/content/actions/testing';
import {settled} from '@/packages/user/actions/testing';
import {OpenTextModel} from './OpenTextModel';

jest.mock('@/app/platform/network', () => ({onReconnected: () => () => undefined}));

test('a text whose save was refused goes out when its writer comes back to the application', async () => {
  const {backend, store} = await startContent('林小满');
  setStore(store as any);
  const listen = jest.spyOn(AppState, 'addEventListener');
  const model = new OpenTextModel(store as any);
  await settled();
  store.dispatch(
    keepText({
      ...({textId: 'one', feedId: 'one', platform: 'android', feedType: 'article', operType: 'create'} as const),
      ...({title: '桂花', content: '一', abstract: '一', wordCount: 1, images: []} as const),
      ...({category: '', tags: [], ctrbTags: [], privacy: false, isGlobal: false} as const),
    }),
  );
  disturb(backend, 'wexaPostFeedDraft', 'refused');
  expect(await store.dispatch(saveText('one'))).toBe(false);
  const isSaved = () => backend.db.find('Article').some(({content}) => content === '一');
  expect(isSaved()).toBe(false);

  listen.mock.calls[0][1]('active');
  for (let wait = 0; wait < 50 && !isSaved(); wait += 1) await settled();
  expect(isSaved()).toBe(true);
  model.removeModel();
});
