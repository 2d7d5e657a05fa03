import type {PlainAction, RestoredState} from '@/packages/common/actions';
import {isPlainObject} from '@/packages/common/reuseEqual';
import type {Permissions, UserState} from '../records/UserState';
import {serviceProvider} from '../serviceProvider';
import {setDetail, setInfo} from './profiles';

const entriesOf = (value: unknown): [string, any][] =>
  isPlainObject(value) ? Object.entries(value).filter(([key, item]) => key && isPlainObject(item)) : [];

export function onRehydate(state: UserState, action: PlainAction): UserState {
  const saved = (action.payload as RestoredState | undefined)?.user;
  if (!isPlainObject(saved)) return state;
  const {activeUser, token} = saved as {activeUser?: string; token?: string};
  const session = state.merge({
    activeUser,
    token,
    isAutoLogin: Boolean(activeUser),
    permission: state.permission.merge(entriesOf(saved.permission) as [string, Permissions][]),
  });
  return entriesOf(saved.profiles).reduce((result, [userId, {userInfo, userDetail}]) => {
    const withInfo = setInfo(result, userId, serviceProvider.UserInfo(isPlainObject(userInfo) ? userInfo : {}));
    return setDetail(withInfo, userId, serviceProvider.UserDetail(isPlainObject(userDetail) ? userDetail : {}));
  }, session);
}
