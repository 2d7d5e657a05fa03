import {
  bindActionCreator,
  Container,
  type ContainerProps,
  type ContainerSpec,
  type ProvidedProps,
} from '@/packages/common/Container';
import {memoized} from '@/packages/common/memoized';
import {copyFailureSignal} from '@/packages/common/outcome';
import {pagingModeFor} from '@/packages/common/paging';
import type {ActionParams} from '@/packages/common/params';
import {fetchStatDataRankList, fetchUserStatRankPosition} from '../actions/points';
import {getStatDataRankList, type RankingKey} from '../selectors/belongings';
import {activeUserId, activeUserInfo, userDetailById, userInfoById} from '../selectors/session';

export interface StatDataListProps extends RankingKey {}

const rowsOf = memoized((state, ranking: RankingKey) =>
  getStatDataRankList(state, ranking).datas.map(row => ({
    ...row,
    user: userInfoById(state, row.userId),
    detail: userDetailById(state, row.userId),
  })),
);

const rankingOf = ({userType, statType, period, areaCode}: RankingKey) => ({userType, statType, period, areaCode});

const statDataList = {
  props: (state, own) => ({
    totalCnt: getStatDataRankList(state, own).totalCnt,
    datas: rowsOf(state, rankingOf(own)),
    activeUserId: activeUserId(state),
    activeUserInfo: activeUserInfo(state),
  }),
  actions: {fetchUserStatRankPosition},
  injectedActions: 'last',
  methods: (dispatch, own) => {
    const fetchPage = (params: ActionParams = {}) =>
      fetchStatDataRankList({...rankingOf(own()), ...params, pagingMode: pagingModeFor(params)});
    return {fetchDatas: bindActionCreator(copyFailureSignal(fetchStatDataRankList, fetchPage), dispatch)};
  },
} satisfies ContainerSpec<StatDataListProps>;
export type StatDataListProvidedProps = ProvidedProps<typeof statDataList>;

/** Provides a ranking of users. */
export const StatDataListContainer = <View,>(own: StatDataListProps & ContainerProps<View, typeof statDataList>) => (
  <Container spec={statDataList} {...own} />
);
