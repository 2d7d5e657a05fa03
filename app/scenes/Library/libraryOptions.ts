import type {ParamsOf} from '@/packages/common/contract';

type Asked = ParamsOf<'wexaFetchBankCategoryFeeds'>;
export type SearchKind = NonNullable<Asked['searchType']>;
export type SortKind = NonNullable<Asked['sortBy']>;

interface Option<Type> {
  type: Type;
  name: string;
}

export const LibrarySearchKinds: Option<SearchKind>[] = [
  {type: 'title', name: '标题'},
  {type: 'author', name: '作者'},
];

export const LibrarySortOptions: Option<SortKind>[] = [
  {type: 'keyword', name: '关键字'},
  {type: 'pubTime', name: '发布时间'},
  {type: 'readCount', name: '阅读量'},
  {type: 'totalSocialCount', name: '评论数'},
  {type: 'wordCount', name: '字数'},
  {type: 'likeDegree', name: '喜欢数'},
];

/** Without a search text nothing can be sorted by it. */
export const sortOptionsFor = (searchKey: string) =>
  searchKey ? LibrarySortOptions : LibrarySortOptions.filter(({type}) => type !== 'keyword');

/** The backend searches with patterns: their signs get a backslash. */
export const transformSearchKey = (text: string) => text.replace(/[\\*$.+?^()[\]]/g, '\\$&');
