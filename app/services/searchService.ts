import {batchActions} from '@/packages/common/actions';
import type {AnswerOf} from '@/packages/common/contract';
import type {FeedHit, Search} from '@/packages/common/contract/feedLists';
import type {GroupHit} from '@/packages/common/contract/groupShapes';
import type {FoundUser} from '@/packages/common/contract/profiles';
import {array, isObject, type Kind, type Kinds, maybe, need, number, object, take, text} from '@/packages/common/kinds';
import {getAddUserListActions} from '@/packages/user/actions/users';
import {foundUser, rawUser} from '@/packages/user/api/rawUsers';
import {runCloudFunc} from './cloud';
import {getStore} from './currentStore';

/** What can be searched. A campus search finds schools and classes. */
export const searchTypes = {
  searchArticles: 0,
  searchUsers: 1,
  searchColumns: 2,
  searchCampus: 3,
  searchClasses: 4,
} as const;

const subTypes: Record<number, Search['subType']> = {
  [searchTypes.searchColumns]: 'interest',
  [searchTypes.searchCampus]: 'campus',
  [searchTypes.searchClasses]: 'classSite',
};

/** `subType` is set here. */
export interface SearchParams extends Search {
  pageIndex: number;
  pageSize: number;
  searchType: number;
}

type Found<P extends SearchParams> = P['searchType'] extends typeof searchTypes.searchArticles
  ? FeedHit[]
  : P['searchType'] extends typeof searchTypes.searchUsers
    ? P['fetchType'] extends 'basic'
      ? {userList?: FoundUser[]}
      : FoundUser[]
    : GroupHit[];

/** Finds articles, people or groups by a key; rejects with the error of the backend. */
export async function searchService<const P extends SearchParams>(params: P): Promise<Found<P>> {
  const subType = subTypes[params.searchType];
  if (subType) params.subType = subType;
  return (await search(params)) as Found<P>;
}

async function search(params: SearchParams) {
  switch (params.searchType) {
    case searchTypes.searchArticles:
      return withAuthors(need(articles, await runCloudFunc('wexaSearchArticles', params)));
    case searchTypes.searchUsers:
      return usersOf(await runCloudFunc('wexaSearchUsers', params));
    case searchTypes.searchCampus:
      return groupsOf(await runCloudFunc('wexaSearchGroups', params));
    default:
      return need(groups, await runCloudFunc('wexaSearchGroups', params));
  }
}

/** A hit as it came, but for what the rows show of it: that is as they need it, or absent. */
function hit<T extends object>(fields: {[field in keyof T]?: Kind<any>}): Kind<T | undefined> {
  const shown = object<object>(fields as Kinds<object>);
  const others = (value: object) => Object.entries(value).filter(([name]) => !(name in fields));
  const read = (value: unknown) =>
    isObject(value) ? ({...Object.fromEntries(others(value)), ...shown.read(value)} as T) : undefined;
  return {read, none: undefined};
}

const articles = array(
  hit<FeedHit>({
    id: text,
    title: text,
    category: text,
    createdAt: text,
    creatorId: text,
    creatorName: text,
    creatorAvatar: text,
    creator: maybe(rawUser),
    readCount: number,
    likeDegree: number,
    totalCommentCount: number,
  }),
);
const groups = array(
  hit<GroupHit>({
    id: text,
    name: text,
    desc: text,
    campus: text,
    coverImage: text,
    status: text,
    subType: text,
    applyStatus: text,
    articleCnt: number,
    followCnt: number,
    memberCnt: number,
  }),
);

const usersOf = (answer: AnswerOf<'wexaSearchUsers'>) =>
  Array.isArray(answer)
    ? need(array(foundUser), answer)
    : {...answer, userList: take(array(foundUser), answer?.userList)};
const groupsOf = (answer?: AnswerOf<'wexaSearchGroups'>) =>
  take(groups, answer && 'groups' in answer ? answer.groups : undefined);

/** The rows of the articles find their authors in the store. */
function withAuthors(hits: FeedHit[]) {
  const userList = hits.map(({creator}) => ({user: creator ?? {}}));
  getStore()?.dispatch(batchActions(getAddUserListActions({userList})));
  return hits;
}
