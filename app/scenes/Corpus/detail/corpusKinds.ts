import type {ListPropsOf, PageConfig} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import type {Attribution} from '@/app/constants/attribution';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors} from '@/app/constants/Theme';
import type {CorpusFeedsContainer, CorpusFeedsProps} from '@/packages/content/containers/CorpusFeedsContainer';
import type {CorpusDetailProps} from '../corpusProps';

/** The selected mark and order. */
export interface MarkAndOrder {
  rankValue: number;
  sortValue: string;
}

interface CorpusKind {
  /** The container's props, which say what articles to load. */
  listOf: (page: CorpusDetailProps) => CorpusFeedsProps & {showScore?: boolean; showMark?: boolean; authType?: string};
  /** The React key of the list: a new filter or order mounts a new list. */
  keyOf: (page: CorpusDetailProps, choice: MarkAndOrder) => string;
  location: string;
  emptyText: string;
  /** The list's name in the statistics. */
  subSource: string;
  /** Returns the id of the class, for the statistics. */
  objectIdOf: (page: CorpusDetailProps) => string | undefined;
}

const groupIdOf = ({groupId}: CorpusDetailProps) => groupId;

const weekly: CorpusKind = {
  listOf: ({data, site}) => ({
    corpusType: 'weekly',
    year: data?.year,
    month: data?.month,
    week: data?.week,
    groupId: site?.id,
    groupUserId: site?.abstUser,
  }),
  keyOf: ({data}, {sortValue, rankValue}) => `${sortValue}_BySort_${rankValue}_ByRank_${data?.from}-${data?.to}`,
  location: ListViewLocations.CORPUS_DETAIL_ARTICLE,
  emptyText: '很奇怪，这周没人发文',
  subSource: 'weeklyCorpus',
  objectIdOf: ({site}) => site?.id,
};

const corpusTopic: CorpusKind = {
  listOf: ({corpusId, groupId}) => ({corpusType: 'topic', corpusId, groupId}),
  keyOf: ({corpusId}, {rankValue, sortValue}) => `topic${corpusId}${rankValue}${sortValue}`,
  location: ListViewLocations.CORPUS_DETAIL_ARTICLE,
  emptyText: '这个命题还没人发文',
  subSource: 'topicCorpus',
  objectIdOf: groupIdOf,
};

const assignment: CorpusKind = {
  listOf: ({groupId}) => ({groupId, showScore: true, showMark: true, authType: 'useCreator'}),
  keyOf: ({groupId}, {rankValue, sortValue}) => `assignment${groupId}${rankValue}${sortValue}`,
  location: ListViewLocations.CLASS_WORK_ARTICLE_CELL,
  emptyText: '暂时还没有该标记的作业',
  subSource: 'homeworkApproval',
  objectIdOf: groupIdOf,
};

export const kindOf = ({corpusType}: CorpusDetailProps): CorpusKind =>
  corpusType === 'weeklyCorpus' ? weekly : corpusType === 'corpusTopic' ? corpusTopic : assignment;

/** Tells analytics from which page of a class a reader opened an article. */
export function getFeedStatFrom(page: CorpusDetailProps): Attribution {
  const {subSource, objectIdOf} = kindOf(page);
  return {source: 'classSiteDetail', subSource, objectId: objectIdOf(page)};
}

export type CorpusArticlesProps = ListPropsOf<typeof CorpusFeedsContainer, 'from' | 'authType' | 'showMark'>;

export const articleListConfig = ({location, emptyText}: CorpusKind): PageConfig<CorpusArticlesProps> => ({
  location,
  listPropName: 'datas',
  hideSeperator: true,
  disableRefreshControl: true,
  footerStyle: {backgroundColor: Colors.bgColor},
  loadingStyle: {height: 200},
  empty: {emptyType: 'DEFAULT_NO_CONTENT', desc: emptyText},
  listCellProps: passThrough('from', 'isGroupAdmin', 'isSysAdmin', 'isGroupOwner', 'authType', 'showMark'),
});
