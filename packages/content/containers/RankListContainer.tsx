import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import type {CommonParams} from '@/packages/common/contract';
import * as ContentActions from '../actions';
import {getRankDatas} from '../model/lists/contentList/selectors';
import {getRankParams, type RankListType} from '../model/lists/keys/rankKeys';
import {type GroupContextProps, viewerProps} from './viewerProps';

export interface RankListProps extends GroupContextProps {
  type: RankListType;
  rule?: string;
  period?: string;
  category?: string;
  rankIndex?: string;
  skipResort?: boolean;
}

type Fetched = Parameters<typeof ContentActions.fetchRankDatas>[0];

const rankList = {
  props: (state, own) => ({
    datas: getRankDatas(state, getRankParams(own, {skipResort: own.skipResort ?? false})),
    ...viewerProps(state, own),
  }),
  injectedProps: 'none',
  injectedActions: 'none',
  actions: ContentActions,
  methods: (dispatch, own) => ({
    fetchDatas: (params: CommonParams & {limit?: number} = {}) =>
      dispatch(ContentActions.fetchRankDatas(getRankParams(own(), params) as Fetched)),
  }),
} satisfies ContainerSpec<RankListProps>;
export type RankListProvidedProps = ProvidedProps<typeof rankList>;

/** Provides a ranking of users, groups, articles, reviews or comments. */
export const RankListContainer = <View,>(own: RankListProps & ContainerProps<View, typeof rankList>) => (
  <Container spec={rankList} {...own} />
);
