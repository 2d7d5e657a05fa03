import {applyMiddleware, legacy_createStore as createStore} from 'redux';
import {thunk} from 'redux-thunk';
import {getPosition} from '@/app/platform/position';
import {getLocationInfo, locationInfo, locationReducer} from './location';

jest.mock('@/app/platform/position', () => ({getPosition: jest.fn()}));
const position = getPosition as jest.Mock;
const answer = jest.fn();
global.fetch = jest.fn(async url => ({json: async () => answer(url)})) as never;

const create = () => {
  const store = createStore(
    ((state: any, action: any) => ({locationInfo: locationReducer(state?.locationInfo, action)})) as any,
    applyMiddleware(thunk),
  );
  return {
    find: () => store.dispatch(getLocationInfo() as any) as any,
    known: () => locationInfo(store.getState() as any),
  };
};

const place = (addressComponent?: object, status: unknown = '1') => ({
  status,
  regeocode: {formatted_address: '某路 1 号', addressComponent},
});

beforeEach(() => position.mockResolvedValue({latitude: 31, longitude: 121}));

test('a position becomes an address, and a city that is its own province is named in both fields', async () => {
  const {find, known} = create();
  answer.mockReturnValue(place({country: '中国', province: '浙江省', city: '杭州市', district: '西湖区'}));
  expect(await find()).toMatchObject({lat: 31, lon: 121, province: '浙江省', city: '杭州市'});
  expect(answer.mock.lastCall[0]).toContain('location=121,31&');
  answer.mockReturnValue(place({province: '上海市', city: [], district: '徐汇区'}));
  expect(await find()).toMatchObject({province: '上海', city: '上海市', district: '徐汇区'});
  expect(known()?.city).toBe('上海市');
  answer.mockReturnValue(place({}, 0));
  expect(await find()).toBeUndefined();
  expect(known()).toBeUndefined();
});

test('if the position is refused or its address can’t be fetched, the call rejects and the known location stays', async () => {
  const {find, known} = create();
  answer.mockReturnValue(place());
  await find();
  position.mockRejectedValueOnce({code: 1});
  await expect(find()).rejects.toEqual({code: 1});
  answer.mockImplementationOnce(() => {
    throw new Error('offline');
  });
  await expect(find()).rejects.toThrow('offline');
  expect(known()?.address).toBe('某路 1 号');
});
