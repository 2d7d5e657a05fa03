import {Container, type ContainerSpec, type GivenBy, type Shows} from '@/packages/common/Container';
import type {ActionParams} from '@/packages/common/params';
import {fetchWeeklyCorpusFeedDatas, fetchWeeklyCorpusStatDatas} from '../actions/corpusActions';
import {getGroupById} from '../model/group/selectors/groups';
import {getFeedMarkups} from '../model/utils/configSelectors';
import {getPassPropValue} from '../model/utils/contentUtils';
import {corpusPageActions} from './corpusPageActions';
import {raisedGroupRoles} from './groupRoles';

export interface WeeklyCorpusProps {
  groupId: string;
  needGroupInfo?: boolean;
  year: number;
  month: number;
}

const weeklyCorpus = {
  props: (state, own) => ({
    ...raisedGroupRoles(state, getPassPropValue(own, 'groupId')),
    feedMarkups: getFeedMarkups(state),
    ...(own.needGroupInfo && {groupInfo: getGroupById(state, own.groupId)}),
  }),
  injectedProps: 'none',
  actions: {...corpusPageActions, fetchWeeklyCorpusStatDatas, fetchWeeklyCorpusFeedDatas},
  methods: (dispatch, own) => ({
    fetchDatas: (params: ActionParams = {}) => {
      const {groupId, year, month} = own();
      return dispatch(fetchWeeklyCorpusStatDatas({groupId, year, month, ...params}));
    },
  }),
} satisfies ContainerSpec<WeeklyCorpusProps>;
export type WeeklyCorpusGiven = GivenBy<typeof weeklyCorpus>;

/** The homework of a class, week by week. */
export const WeeklyCorpusContainer = <View,>(own: WeeklyCorpusProps & Shows<View, typeof weeklyCorpus>) => (
  <Container spec={weeklyCorpus} {...own} />
);
