import {action, batchActions, type Thunk} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {invokeSuccessCallback} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import type {RawUserDetail, UserWithDetail} from '@/packages/common/contract/shapes';
import type {ActionParams} from '@/packages/common/params';
import {getAddUserListActions} from '@/packages/user/actions/users';
import * as api from '../api/groupPeople';
import type {GroupMember} from '../model/records/group/GroupMember';

type MembersParams = ParamsOf<'wexaGetGroupMembers'>;
type Members = ReturnType<typeof api.parseIncomingGroupMembers>;

interface UserEntry {
  user: UserWithDetail;
  detail: RawUserDetail;
}

interface MembersPage {
  length: number;
  totalCnt?: number;
  userList?: UserEntry[];
  membList?: Members['membList'];
}

export const fetchGroupMembers = asyncAction(
  'fetchGroupMembers',
  {reportsBy: 'callbacks', fallback: {length: 0}},
  async ({dispatch, readCached, params}: ActionContext<MembersParams>): Promise<MembersPage> => {
    const answer = api.parseIncomingGroupMembers(await readCached(api.fetchGroupMembers, params));
    dispatch(onGroupMembers(answer, params));
    const {members, totalCnt, userList, membList} = answer;
    return {length: members.length, totalCnt, userList, membList};
  },
);

export function onGroupMembers({userList, membList: _rows, ...answer}: Members, params: ActionParams<MembersParams>) {
  const {groupId, adminOnly, editorOnly, pagingMode} = params;
  return batchActions([
    ...getAddUserListActions({userList}),
    action('ADD_GROUP_MEMBERS', {groupInfos: [{...answer, groupId}], adminOnly, editorOnly, pagingMode}),
  ]);
}

export const searchGroupUsers = asyncAction(
  'searchGroupUsers',
  {reportsBy: 'callbacks'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaSearchGroupUsers'>>) => {
    const answer = await read(api.searchGroupUsers, params);
    const groupInfos = [{groupId: params.groupId, members: answer.newMembers}];
    dispatch(batchActions([action('ADD_GROUP_MEMBERS', {groupInfos})]));
    return answer;
  },
);

type SpecialParams = ParamsOf<'wexaFetchGroupSpecialMember'>;

const entriesOf = (users: (UserWithDetail | undefined)[]): UserEntry[] =>
  users.flatMap(user => (user ? {user, detail: user.detail} : []));

interface SpecialPeople {
  users: (UserWithDetail | undefined)[];
  userIds: string[];
  totalCnt: number;
  /** Only for columns. */
  groupMembers?: GroupMember[];
  contributeCnts?: {[userId: string]: number};
  /** Only for schools: each user's points of this month. */
  rankValue?: {[userId: string]: number};
}

const fetchSpecial = (name: string, call: (params: SpecialParams) => Promise<SpecialPeople>) =>
  asyncAction(name, {reportsBy: 'ownCallbacks'}, async ({dispatch, read, params}: ActionContext<SpecialParams>) => {
    const {groupId, pagingMode} = params;
    const answer = await read(call, params);
    const {users, groupMembers: members, ...listed} = answer;
    const {totalCnt} = listed;
    const datas = entriesOf(users);
    dispatch(
      batchActions([
        ...getAddUserListActions({userList: datas}),
        action('ADD_GROUP_SPECIAL_USERS', {...listed, groupId, pagingMode}),
        ...(members ? [action('ADD_GROUP_MEMBERS', {groupInfos: [{groupId, members}]})] : []),
      ]),
    );
    invokeSuccessCallback(params, answer);
    return {totalCnt, length: datas.length, datas};
  });
const fetchColumnPeople = fetchSpecial('fetchGroupSpecialMembers', api.fetchGroupSpecialMembers);
const fetchSchoolfellows = fetchSpecial('fetchCampusSpecialMembers', api.fetchSchoolfellow);

type SpecialPage = {totalCnt: number; length: number; datas: UserEntry[]} | undefined;

/** Fetches the members and followers of a column, or the users of a school. For other groups nothing is fetched. */
export function fetchGroupSpecialMembers(params: ActionParams<SpecialParams>): Thunk<Promise<SpecialPage>> {
  if (params.groupType === 'interest') return fetchColumnPeople(params);
  return params.groupType === 'campus' ? fetchSchoolfellows(params) : async () => undefined;
}

export const fetchGroupPublishUserList = asyncAction(
  'fetchGroupPublishUserList',
  {reportsBy: 'callbacks'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchGroupPublishUserList'>>) => {
    const {groupId, period = 'All', pagingMode = 'pullLoad'} = params;
    const answer = await read(api.fetchGroupPublishUserList, params);
    const {userIdAndCounts, users, totalCnt} = answer;
    dispatch(
      batchActions([
        ...getAddUserListActions({userList: entriesOf(users)}),
        action('ADD_GROUP_PUBLISH_COUNT_USERS', {userIdAndCounts, pagingMode, totalCnt, groupId, period}),
      ]),
    );
    return {...answer, length: userIdAndCounts.length};
  },
);
