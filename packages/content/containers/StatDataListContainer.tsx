import {
  bindActionCreator,
  Container,
  type ContainerProps,
  type ContainerSpec,
  type ProvidedProps,
} from '@/packages/common/Container';
import type {ParamsOf} from '@/packages/common/contract';
import {memoized} from '@/packages/common/memoized';
import {copyFailureSignal} from '@/packages/common/outcome';
import {pagingModeFor} from '@/packages/common/paging';
import type {ActionParams} from '@/packages/common/params';
import {plain} from '@/packages/common/plain';
import {fetchStatDataRankList} from '../actions/schoolPages';
import {type GroupInfo, getGroupById} from '../model/group/selectors/groups';
import {getStatDataRankList} from '../model/group/selectors/schools';

export type StatDataListProps = Pick<
  ParamsOf<'wexaFetchGroupStatRankList'>,
  'groupType' | 'statType' | 'period' | 'areaCode'
>;

const rankingOf = ({groupType, statType, period, areaCode}: StatDataListProps) => ({
  groupType,
  statType,
  period,
  areaCode,
});

const rowsOf = memoized((state, ranking: StatDataListProps) =>
  getStatDataRankList(state, ranking)
    .datas.map(row => ({...row, group: plain<GroupInfo>(getGroupById(state, row.groupId))}))
    .filter(({group}) => group.id),
);

const statDataList = {
  props: (state, own) => ({
    totalCnt: getStatDataRankList(state, rankingOf(own)).totalCnt,
    datas: rowsOf(state, rankingOf(own)),
  }),
  injectedActions: 'none',
  methods: (dispatch, own) => {
    const fetchPage = (params: ActionParams = {}) =>
      fetchStatDataRankList({...rankingOf(own()), ...params, pagingMode: pagingModeFor(params)});
    return {fetchDatas: bindActionCreator(copyFailureSignal(fetchStatDataRankList, fetchPage), dispatch)};
  },
} satisfies ContainerSpec<StatDataListProps>;
export type StatDataListProvidedProps = ProvidedProps<typeof statDataList>;

/** Provides a ranking of schools or classes. */
export const StatDataListContainer = <View,>(own: StatDataListProps & ContainerProps<View, typeof statDataList>) => (
  <Container spec={statDataList} {...own} />
);
