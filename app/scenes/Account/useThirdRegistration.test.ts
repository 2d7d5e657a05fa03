import {renderHook} from '@testing-library/react-native';
import {createTestBackend} from '@/backend/testBackend.fixture';
import {runCloudFunc} from '@/packages/common/cloud/run';
import {useThirdRegistration} from './useThirdRegistration';

test('a new user has the gender that WeChat reports, and none if it reports none', async () => {
  const {db} = await createTestBackend();
  const registerThroughThird = (params: any) => runCloudFunc('wexaRegisterThroughThird', params);
  const reported = [1, '1', 'm', 0, '0', 'f', 'x', undefined];
  for (const [index, gender] of reported.entries()) {
    const thirdData = {platform: 'weixin', openid: `o${index}`, access_token: `weixin:o${index}`, expires_at: 1};
    const props: any = {thirdData: {...thirdData, nickname: `来客${index}`, gender}, registerThroughThird};
    expect(await renderHook(() => useThirdRegistration(props)).result.current()).toMatchObject({ok: true});
  }
  const stored = reported.map((_, index) => db.first('_User', {nickname: `来客${index}`})?.gender);
  expect(stored).toEqual([1, 1, 1, 0, 0, 0, undefined, undefined]);
});
