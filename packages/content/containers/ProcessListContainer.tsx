import {Container, type ContainerProps, type ContainerSpec, type InjectionProps} from '@/packages/common/Container';
import type {ParamsOf} from '@/packages/common/contract';
import type {ApplyStatus} from '@/packages/common/contract/feedShapes';
import {dateFormat, toDate} from '@/packages/common/dateFormat';
import {memoized} from '@/packages/common/memoized';
import type {ActionParams} from '@/packages/common/params';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {activeUserId, userInfoById} from '@/packages/user/selectors/session';
import * as ApplyActions from '../actions/applies';
import * as GroupActions from '../actions/groupActions';
import {type GroupInfo, getGroupById, getUserProcesses, isGroupAdmin, isGroupOwner} from '../model/group/selectors';
import {getPassPropValue} from '../model/utils/contentUtils';
import {createLoadMoreDatas, type LoadedCountProps, useLoadedCount} from './useLoadedCount';

type Asked = ParamsOf<'wexaFetchUserProcessList'>;

export interface ProcessListProps {
  userId?: string;
  /** Provides the requests to this group, instead of a user's own requests. */
  groupId?: string;
  category?: ApplyStatus | 'all';
  processType?: Asked['processType'];
}

/** The parameters that select the requests. With a `groupId`, `userId` is the group's own account. */
function selectionOf(state: RootState, own: ProcessListProps) {
  const groupId: string = getPassPropValue(own, 'groupId') ?? '';
  const category: ProcessListProps['category'] = getPassPropValue(own, 'category');
  const processType: Asked['processType'] = getPassPropValue(own, 'processType');
  const userId: string = (groupId ? getGroupById(state, groupId).abstUser : getPassPropValue(own, 'userId')) ?? '';
  return {groupId, userId, category, processType, applyStatus: category === 'all' ? undefined : category};
}

const processesOf = (state: RootState, own: ProcessListProps) => {
  const {userId, category, processType} = selectionOf(state, own);
  return getUserProcesses(state, userId, category, processType);
};

const groupInfoOf = memoized((state, groupId: string): GroupInfo & {formatCreateTime: string} => {
  const group = getGroupById(state, groupId);
  return {...plain<GroupInfo>(group), formatCreateTime: dateFormat(group.createdAt, 'yyyy-MM-dd')};
});

type PageParams = ActionParams<Partial<Asked>>;

const COUNT = 10;

const processList = {
  props(state, own) {
    const {groupId} = selectionOf(state, own);
    const activeUser = activeUserId(state);
    const {processCounts} = getGroupById(state, groupId);
    return {
      datas: processesOf(state, own),
      groupInfo: groupInfoOf(state, groupId),
      // -1 means that the number was never loaded
      joinGroupAPCount: processCounts.get('approving_joinGroup', -1),
      contributeAPCount: processCounts.get('approving_contribute', -1),
      activeUserId: activeUser,
      activeUser: plain<UserInfoFields>(userInfoById(state, activeUser)),
      isGroupOwner: isGroupOwner(state, groupId, activeUser),
      isGroupAdmin: isGroupAdmin(state, groupId, activeUser),
    };
  },
  injectedProps: 'none',
  actions: {...GroupActions, ...ApplyActions},
  methods(dispatch, own, getState) {
    const fetchDatas = (params: PageParams = {}) => {
      const {processType, applyStatus, userId, groupId} = selectionOf(getState(), own());
      return dispatch(ApplyActions.fetchUserProcessList({processType, applyStatus, userId, groupId, ...params}));
    };
    /** Loads older requests. The new page may begin with the last request of the previous page. */
    const loadMoreDatasInternal = async ({loadedCount, ...params}: PageParams & {loadedCount: number}) => {
      const {processType, applyStatus: category, userId, groupId} = selectionOf(getState(), own());
      const oldest = processesOf(getState(), own())
        .slice(0, loadedCount - 1)
        .at(-1);
      const minTime = params.minTime ?? (oldest && toDate(oldest.createdAt));
      const asked = {processType, category, userId, groupId, ...params, minTime};
      const page = await dispatch(ApplyActions.fetchUserProcessList(asked));
      return page && {loadedCount: loadedCount + (params.count ?? COUNT), length: page.length};
    };
    return {fetchDatas, loadMoreDatasInternal, loadMoreDatas: createLoadMoreDatas(own, loadMoreDatasInternal)};
  },
} satisfies ContainerSpec<ProcessListProps & LoadedCountProps & InjectionProps>;

/** Provides the requests to a group, or a user's own requests. */
export const ProcessListContainer = <View,>(own: ProcessListProps & ContainerProps<View, typeof processList>) => (
  <Container spec={processList} {...own} {...useLoadedCount()} />
);
