import {Linking} from 'react-native';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {createTestBackend} from '@/backend/testBackend.fixture';
import {updateVersion} from './updateVersion';

jest.mock('@/app/components/overlays/DialogManager', () => ({showDialog: jest.fn()}));
const shown = () => jest.mocked(showDialog).mock.lastCall?.[0];

const answer = {forceUpdate: false, canUpdate: false, updateDesc: '', url: 'https://wexa.invalid/app'};
const optional = '有新的版本更新，是否下载？';
const forced = '有新版本发布了哟\n必须下载最新版本才能继续使用';

test.each<[object, boolean | undefined, string | undefined]>([
  [{}, true, undefined],
  [{}, undefined, '当前已是最新版本'],
  [{canUpdate: true}, true, optional],
  [{canUpdate: true, forceUpdate: true}, true, forced],
  [{forceUpdate: true, updateDesc: '修好了聊天'}, undefined, '修好了聊天'],
])('a response with %j (silent: %s) shows the dialog %j', async (fields, silent, text) => {
  jest.mocked(showDialog).mockClear();
  const {control} = await createTestBackend();
  control.answer({func: 'wexaIsHaveNewVersion', answer: {...answer, ...fields}});
  await updateVersion(silent);
  expect(shown()?.bodyText).toBe(text);
  expect(Boolean(shown()?.disabledClose)).toBe('forceUpdate' in fields);
});

test('confirming opens the download; a failed check shows no dialog', async () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  const {control} = await createTestBackend();
  control.answer({func: 'wexaIsHaveNewVersion', answer: {...answer, canUpdate: true}});
  await updateVersion();
  shown()?.onConfirm?.();
  expect(openURL).toHaveBeenCalledWith(answer.url);
  // `openURL` throws like this for an empty URL
  openURL.mockImplementationOnce(() => {
    throw new Error('Invalid URL');
  });
  await shown()?.onConfirm?.();

  jest.mocked(showDialog).mockClear();
  control.answer({func: 'wexaIsHaveNewVersion', error: {code: 1, message: 'offline'}});
  await updateVersion();
  expect(showDialog).not.toHaveBeenCalled();
});
