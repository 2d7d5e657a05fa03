import type {ParamsOf} from '@/packages/common/contract';

type Asked = ParamsOf<'wexaFetchBankCategoryFeeds'>;
export type SearchKind = NonNullable<Asked['searchType']>;
export type SortKind = NonNullable<Asked['sortBy']>;

interface Option<Type> {
  type: Type;
  name: string;
}

/** The order of `names` is the order in the menu. */
const optionsOf = <Type extends string>(names: Record<Type, string>) =>
  Object.entries(names).map(([type, name]) => ({type, name})) as Option<Type>[];

export const LibrarySearchKinds = optionsOf<SearchKind>({title: '标题', author: '作者'});

export const LibrarySortOptions = optionsOf<SortKind>({
  keyword: '关键字',
  pubTime: '发布时间',
  readCount: '阅读量',
  totalSocialCount: '评论数',
  wordCount: '字数',
  likeDegree: '喜欢数',
});

/** Without a search text, "keyword" is left out, because it sorts by that text. */
export const sortOptionsFor = (searchKey: string) =>
  searchKey ? LibrarySortOptions : LibrarySortOptions.filter(({type}) => type !== 'keyword');

/** Escapes special characters, because the backend searches with regular expressions. */
export const transformSearchKey = (text: string) => text.replace(/[\\*$.+?^()[\]]/g, '\\$&');
