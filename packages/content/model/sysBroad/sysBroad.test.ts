import {testState} from '../lists/testState';
import {SysBroad} from '../records/sysBroad';
import {getMsgById, getMsgIds} from './selectors';

test('broadcasts are listed, posted and deleted', () => {
  const {dispatch, state} = testState();
  const item = {msgId: 'm1', from: 'u1', timestamp: 1000, data: '明天停课'};
  dispatch('ADD_SYS_BROAD_LIST', [SysBroad.fromCloundFunResultForList(item), undefined as any]);
  dispatch(
    'ADD_SYS_BROAD',
    SysBroad.fromCloundFuncResult({msgId: 'm2', timestamp: 2000}, {userId: 'u1', content: '照常上课'}),
  );
  expect(getMsgIds(state()).toArray()).toEqual(['m1', 'm2']);
  expect(getMsgById(state(), 'm2')?.toObject()).toEqual({
    msgId: 'm2',
    msgFrom: 'u1',
    msgContent: '照常上课',
    msgCreatedAt: 2000,
  });
  dispatch('DEL_SYS_BROAD', 'm1');
  expect(getMsgIds(state()).toArray()).toEqual(['m2']);
  expect(getMsgById(state(), 'm1')?.msgContent).toBe('明天停课');
});
