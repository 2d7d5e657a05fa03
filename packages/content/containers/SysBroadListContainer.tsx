import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import {memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {userInfoById} from '@/packages/user/selectors/session';
import {delSysBroad, fetchSysBroadList, postSysBroad} from '../actions/sysBroad';
import {getMsgById, getMsgIds} from '../model/sysBroad/selectors';

/** The messages, newest first, each with its sender. */
const broadcasts = memoized(state =>
  getMsgIds(state)
    .toArray()
    .flatMap(id => getMsgById(state, id) ?? [])
    .sort((one, other) => (other.msgCreatedAt ?? 0) - (one.msgCreatedAt ?? 0))
    .map(msg => ({msg: plain(msg), userInfo: plain<UserInfoFields>(userInfoById(state, msg.msgFrom))})),
);

const sysBroadList = {
  props: state => ({msgList: broadcasts(state)}),
  injectedProps: 'none',
  injectedActions: 'none',
  actions: {postSysBroad, delSysBroad, fetchSysBroadList},
} satisfies ContainerSpec;

/** Provides the messages from the platform to all users. */
export const SysBroadListContainer = <View,>(own: ContainerProps<View, typeof sysBroadList>) => (
  <Container spec={sysBroadList} {...own} />
);
