import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import type {ActionParams} from '@/packages/common/params';
import {fetchWeeklyCorpusFeedDatas, fetchWeeklyCorpusStatDatas} from '../actions/corpusActions';
import {getGroupById} from '../model/group/selectors/groups';
import {getFeedMarkups} from '../model/utils/configSelectors';
import {getPassPropValue} from '../model/utils/contentUtils';
import {corpusPageActions} from './corpusPageActions';
import {effectiveGroupRoles} from './groupRoles';

export interface WeeklyCorpusProps {
  groupId: string;
  needGroupInfo?: boolean;
  year: number;
  month: number;
}

const weeklyCorpus = {
  props: (state, own) => ({
    ...effectiveGroupRoles(state, getPassPropValue(own, 'groupId')),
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

/** For the page of a class's homework. The weeks of a month aren't props: `fetchDatas` resolves with them. */
export const WeeklyCorpusContainer = <View,>(own: WeeklyCorpusProps & ContainerProps<View, typeof weeklyCorpus>) => (
  <Container spec={weeklyCorpus} {...own} />
);
