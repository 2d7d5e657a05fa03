import {batchActions} from '@/packages/common/actions';
import type {AnswerOf} from '@/packages/common/contract';
import type {FoundArticle, SearchRequest} from '@/packages/common/contract/feedLists';
import type {FoundGroup} from '@/packages/common/contract/groupShapes';
import type {FoundUser} from '@/packages/common/contract/profiles';
import {
  array,
  isObject,
  number,
  object,
  optional,
  parse,
  parseRequired,
  type Schema,
  type Schemas,
  text,
} from '@/packages/common/schemas';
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

const subTypes: Record<number, SearchRequest['subType']> = {
  [searchTypes.searchColumns]: 'interest',
  [searchTypes.searchCampus]: 'campus',
  [searchTypes.searchClasses]: 'classSite',
};

/** `searchService` sets `subType` itself. */
export interface SearchParams extends SearchRequest {
  pageIndex: number;
  pageSize: number;
  searchType: number;
}

type Found<P extends SearchParams> = P['searchType'] extends typeof searchTypes.searchArticles
  ? FoundArticle[]
  : P['searchType'] extends typeof searchTypes.searchUsers
    ? P['fetchType'] extends 'basic'
      ? {userList?: FoundUser[]}
      : FoundUser[]
    : FoundGroup[];

/** Finds articles, people or groups by a key; rejects with the error of the backend. */
export async function searchService<const P extends SearchParams>(params: P): Promise<Found<P>> {
  const subType = subTypes[params.searchType];
  if (subType) params.subType = subType;
  return (await search(params)) as Found<P>;
}

async function search(params: SearchParams) {
  switch (params.searchType) {
    case searchTypes.searchArticles:
      return withAuthors(parseRequired(articles, await runCloudFunc('wexaSearchArticles', params)));
    case searchTypes.searchUsers:
      return usersOf(await runCloudFunc('wexaSearchUsers', params));
    case searchTypes.searchCampus:
      return groupsOf(await runCloudFunc('wexaSearchGroups', params));
    default:
      return parseRequired(groups, await runCloudFunc('wexaSearchGroups', params));
  }
}

/**
 * The schema of a search result. `fields` are the ones that the rows show: values of a wrong type are removed. All
 * other fields are passed on unchecked.
 */
function hit<T extends object>(fields: {[field in keyof T]?: Schema<any>}): Schema<T | undefined> {
  const shown = object<object>(fields as Schemas<object>);
  const others = (value: object) => Object.entries(value).filter(([name]) => !(name in fields));
  const read = (value: unknown) =>
    isObject(value) ? ({...Object.fromEntries(others(value)), ...shown.read(value)} as T) : undefined;
  return {read, defaultValue: undefined};
}

const articles = array(
  hit<FoundArticle>({
    id: text,
    title: text,
    category: text,
    createdAt: text,
    creatorId: text,
    creatorName: text,
    creatorAvatar: text,
    creator: optional(rawUser),
    readCount: number,
    likeDegree: number,
    totalCommentCount: number,
  }),
);
const groups = array(
  hit<FoundGroup>({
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
    ? parseRequired(array(foundUser), answer)
    : {...answer, userList: parse(array(foundUser), answer?.userList)};
const groupsOf = (answer?: AnswerOf<'wexaSearchGroups'>) =>
  parse(groups, answer && 'groups' in answer ? answer.groups : undefined);

/** Puts the authors into the store, where the articles' rows look for them. */
function withAuthors(hits: FoundArticle[]) {
  const userList = hits.map(({creator}) => ({user: creator ?? {}}));
  getStore()?.dispatch(batchActions(getAddUserListActions({userList})));
  return hits;
}
